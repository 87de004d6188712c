#pragma once

#include <QByteArray>

// Whether people may create their own accounts, and whether they must first prove an e-mail address.
class UserSelfRegistrationOptions {
public:
    UserSelfRegistrationOptions() = default;
    UserSelfRegistrationOptions(bool isUserSelfRegistrationEnabled, bool isEmailVerificationRequired);
    static const UserSelfRegistrationOptions& defaultValue();

    bool isNull() const { return m_isNull; }
    bool isUserSelfRegistrationEnabled() const { return m_isUserSelfRegistrationEnabled; }
    bool isEmailVerificationRequired() const { return m_isEmailVerificationRequired; }

    QByteArray toByteArray() const;
    static UserSelfRegistrationOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isNull = true;
    bool m_isUserSelfRegistrationEnabled = false;
    bool m_isEmailVerificationRequired = false;
};
