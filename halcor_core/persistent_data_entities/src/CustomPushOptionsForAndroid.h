#pragma once

#include "SettingsRecord.h"

// Credentials of the server's own account at the push service for Android devices.
class CustomPushOptionsForAndroid {
    SETTINGS_RECORD(CustomPushOptionsForAndroid, (projectId, wire::String), (applicationId, wire::String),
                    (apiKey, wire::String), (privateKeyId, wire::String),
                    (privateKey, wire::ShownBySize<wire::String>), (clientEmail, wire::String),
                    (tokenUri, wire::String))
    static constexpr bool NullIsEmpty = true;

public:
    bool operator==(const CustomPushOptionsForAndroid& other) const = default;
};
