#pragma once

#include "SettingsRecord.h"

// Which of its own media frames a user session wants to get back, to test its devices. Older clients know no
// video echo.
class UserSessionDiagnosticSettings {
    SETTINGS_RECORD(UserSessionDiagnosticSettings, (isVoiceEchoEnabled, wire::Bool),
                    (isScreenSharingEchoEnabled, wire::Bool),
                    (isVideoEchoEnabled, wire::Optional<wire::Bool>))

public:
    bool operator==(const UserSessionDiagnosticSettings& other) const = default;
};
