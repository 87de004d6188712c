#include "CustomPushOptionsForIOS.h"

#include "ToStringHelper.h"

QString CustomPushOptionsForIOS::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).toString();
}
