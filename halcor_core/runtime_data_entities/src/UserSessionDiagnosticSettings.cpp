#include "UserSessionDiagnosticSettings.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

UserSessionDiagnosticSettings::UserSessionDiagnosticSettings(bool isVoiceEchoEnabled,
                                                             bool isScreenSharingEchoEnabled,
                                                             bool isVideoEchoEnabled)
    : m_isNull(false),
      m_isVoiceEchoEnabled(isVoiceEchoEnabled),
      m_isScreenSharingEchoEnabled(isScreenSharingEchoEnabled),
      m_isVideoEchoEnabled(isVideoEchoEnabled) {}

UserSessionDiagnosticSettings UserSessionDiagnosticSettings::fromByteArray(const QByteArray& bytes) {
    ArgReader reader(bytes);
    const bool isVoiceEchoEnabled = reader.nextBool();
    const bool isScreenSharingEchoEnabled = reader.nextBool();
    // Older clients know no video echo.
    const bool isVideoEchoEnabled = reader.hasNext() && reader.nextBool();
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return UserSessionDiagnosticSettings();
    }
    return UserSessionDiagnosticSettings(isVoiceEchoEnabled, isScreenSharingEchoEnabled, isVideoEchoEnabled);
}

QByteArray UserSessionDiagnosticSettings::toByteArray() const {
    ArgList args;
    args.appendBool(m_isVoiceEchoEnabled);
    args.appendBool(m_isScreenSharingEchoEnabled);
    args.appendBool(m_isVideoEchoEnabled);
    return args.data();
}

QString UserSessionDiagnosticSettings::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_isVoiceEchoEnabled", m_isVoiceEchoEnabled)
        .append("m_isScreenSharingEchoEnabled", m_isScreenSharingEchoEnabled)
        .append("m_isVideoEchoEnabled", m_isVideoEchoEnabled)
        .toString();
}
