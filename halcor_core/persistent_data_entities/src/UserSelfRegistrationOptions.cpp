#include "UserSelfRegistrationOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

UserSelfRegistrationOptions::UserSelfRegistrationOptions(bool isUserSelfRegistrationEnabled,
                                                         bool isEmailVerificationRequired)
    : m_isNull(false),
      m_isUserSelfRegistrationEnabled(isUserSelfRegistrationEnabled),
      m_isEmailVerificationRequired(isEmailVerificationRequired) {}

const UserSelfRegistrationOptions& UserSelfRegistrationOptions::defaultValue() {
    static const UserSelfRegistrationOptions options(false, false);
    return options;
}

QByteArray UserSelfRegistrationOptions::toByteArray() const {
    ArgList args;
    args.appendBool(m_isUserSelfRegistrationEnabled);
    args.appendBool(m_isEmailVerificationRequired);
    return args.data();
}

UserSelfRegistrationOptions UserSelfRegistrationOptions::fromByteArray(const QByteArray& bytes) {
    ArgReader reader(bytes);
    const UserSelfRegistrationOptions options{reader.nextBool(), reader.nextBool()};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString UserSelfRegistrationOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_isUserSelfRegistrationEnabled", m_isUserSelfRegistrationEnabled)
        .append("m_isEmailVerificationRequired", m_isEmailVerificationRequired)
        .toString();
}
