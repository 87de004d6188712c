#include "UserSelfRegistrationOptions.h"

DEFINE_SETTINGS_RECORD(UserSelfRegistrationOptions)

const UserSelfRegistrationOptions& UserSelfRegistrationOptions::defaultValue() {
    static const UserSelfRegistrationOptions options(false, false);
    return options;
}
