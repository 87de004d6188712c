#pragma once

#include <QByteArray>
#include <QString>

// Which of its own media frames a user session wants to get back, to test its devices.
class UserSessionDiagnosticSettings {
public:
    UserSessionDiagnosticSettings() = default;
    UserSessionDiagnosticSettings(bool isVoiceEchoEnabled, bool isScreenSharingEchoEnabled,
                                  bool isVideoEchoEnabled);

    // Malformed bytes are logged and give the null settings, with every echo off.
    static UserSessionDiagnosticSettings fromByteArray(const QByteArray& bytes);
    QByteArray toByteArray() const;

    bool isNull() const { return m_isNull; }
    bool isVoiceEchoEnabled() const { return m_isVoiceEchoEnabled; }
    bool isScreenSharingEchoEnabled() const { return m_isScreenSharingEchoEnabled; }
    bool isVideoEchoEnabled() const { return m_isVideoEchoEnabled; }

    bool operator==(const UserSessionDiagnosticSettings& other) const = default;

    QString toString() const;

private:
    bool m_isNull = true;
    bool m_isVoiceEchoEnabled = false;
    bool m_isScreenSharingEchoEnabled = false;
    bool m_isVideoEchoEnabled = false;
};
