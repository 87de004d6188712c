#include "SmtpServerOptions.h"

#include "ArgReader.h"
#include "EmailAddressInputValidator.h"
#include "HostNameInputValidator.h"
#include "PasswordInputValidator.h"
#include "PortNumberInputValidator.h"
#include "ToStringHelper.h"
#include "UserNameInputValidator.h"

#include <QDebug>

SmtpServerOptions::SmtpServerOptions(const QString& smtpServerHost, quint16 smtpServerPort,
                                     const QString& userName, const QString& password,
                                     const QString& senderEmail, const QString& senderDisplayName,
                                     bool useSmtpsProtocol, bool isUnencryptedSmtpConnectionAllowed)
    : m_isNull(false),
      m_smtpServerHost(smtpServerHost),
      m_smtpServerPort(smtpServerPort),
      m_userName(userName),
      m_password(password),
      m_senderEmail(senderEmail),
      m_senderDisplayName(senderDisplayName),
      m_useSmtpsProtocol(useSmtpsProtocol),
      m_isUnencryptedSmtpConnectionAllowed(isUnencryptedSmtpConnectionAllowed) {}

const SmtpServerOptions& SmtpServerOptions::defaultValue() {
    static const SmtpServerOptions options({}, 587, {}, {}, {}, {}, false, false);
    return options;
}

bool SmtpServerOptions::isValidForEmailing() const {
    // The password belongs to another system, so only its length can be judged.
    return HostNameInputValidator(nullptr).validate(m_smtpServerHost).isValid() &&
           PortNumberInputValidator(nullptr).validate(QString::number(m_smtpServerPort)).isValid() &&
           UserNameInputValidator(nullptr).validate(m_userName).isValid() &&
           PasswordInputValidator(PasswordInputValidator::LengthOnly, nullptr)
               .validate(m_password)
               .isValid() &&
           EmailAddressInputValidator(nullptr).validate(m_senderEmail).isValid();
}

QByteArray SmtpServerOptions::toByteArray() const {
    ArgList args;
    args.appendString(m_smtpServerHost);
    args.appendUInt16(m_smtpServerPort);
    args.appendString(m_userName);
    args.appendString(m_password);
    args.appendString(m_senderEmail);
    args.appendString(m_senderDisplayName);
    args.appendBool(m_useSmtpsProtocol);
    args.appendBool(m_isUnencryptedSmtpConnectionAllowed);
    return args.data();
}

SmtpServerOptions SmtpServerOptions::fromByteArray(const QByteArray& bytes) {
    ArgReader reader(bytes);
    const SmtpServerOptions options{reader.nextString(), reader.nextUInt16(), reader.nextString(),
                                    reader.nextString(), reader.nextString(), reader.nextString(),
                                    reader.nextBool(),   reader.nextBool()};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString SmtpServerOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_smtpServerHost", m_smtpServerHost)
        .append("m_smtpServerPort", m_smtpServerPort)
        .append("m_userName", m_userName)
        .append("m_password.size()", m_password.size())
        .append("m_senderEmail", m_senderEmail)
        .append("m_senderDisplayName", m_senderDisplayName)
        .append("m_useSmtpsProtocol", m_useSmtpsProtocol)
        .append("m_isUnencryptedSmtpConnectionAllowed", m_isUnencryptedSmtpConnectionAllowed)
        .toString();
}
