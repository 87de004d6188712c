#pragma once

#include <QString>

// The mail server that sends the server's e-mail, and the sender written into it.
class SmtpServerOptions {
public:
    SmtpServerOptions() = default;
    SmtpServerOptions(const QString& smtpServerHost, quint16 smtpServerPort, const QString& userName,
                      const QString& password, const QString& senderEmail, const QString& senderDisplayName,
                      bool useSmtpsProtocol, bool isUnencryptedSmtpConnectionAllowed);
    static const SmtpServerOptions& defaultValue();

    bool isNull() const { return m_isNull; }
    const QString& smtpServerHost() const { return m_smtpServerHost; }
    quint16 smtpServerPort() const { return m_smtpServerPort; }
    const QString& userName() const { return m_userName; }
    const QString& password() const { return m_password; }
    const QString& senderEmail() const { return m_senderEmail; }
    const QString& senderDisplayName() const { return m_senderDisplayName; }
    bool useSmtpsProtocol() const { return m_useSmtpsProtocol; }
    bool isUnencryptedSmtpConnectionAllowed() const { return m_isUnencryptedSmtpConnectionAllowed; }

    // Whether everything needed to send an e-mail is filled in and well-formed.
    bool isValidForEmailing() const;

    QByteArray toByteArray() const;
    static SmtpServerOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isNull = true;
    QString m_smtpServerHost;
    quint16 m_smtpServerPort = 0;
    QString m_userName;
    QString m_password;
    QString m_senderEmail;
    QString m_senderDisplayName;
    bool m_useSmtpsProtocol = false;
    bool m_isUnencryptedSmtpConnectionAllowed = false;
};
