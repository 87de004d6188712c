#pragma once

#include "SettingsRecord.h"

// Whether people may create their own accounts, and whether they must first prove an e-mail address.
class UserSelfRegistrationOptions {
    SETTINGS_RECORD(UserSelfRegistrationOptions, (isUserSelfRegistrationEnabled, wire::Bool),
                    (isEmailVerificationRequired, wire::Bool))

public:
    static const UserSelfRegistrationOptions& defaultValue();
};
