#include "PingTimes.h"

#include "ToStringHelper.h"

QString PingTimes::toString() const {
    auto helper = ToStringHelper::forMethod(Q_FUNC_INFO);
    for (auto it = cbegin(); it != cend(); ++it)
        helper.append(QString::number(it.key()), it.value());
    return helper.toString();
}
