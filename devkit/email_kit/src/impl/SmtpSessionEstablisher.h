#pragma once

#include "SmtpLine.h"
#include "SmtpSocketError.h"

#include <QMap>
#include <QObject>

namespace email_kit_impl {

class SmtpSocket;

// Takes a fresh connection from the server's greeting to where mails may be sent: encrypted, unless that is
// not asked for, and logged in.
class SmtpSessionEstablisher : public QObject {
    Q_OBJECT

public:
    explicit SmtpSessionEstablisher(SmtpSocket* socket);

Q_SIGNALS:
    // The receiver deletes this object.
    void finished(email_kit_impl::SmtpSocketError error);

private:
    enum class Step { Greeting, Ehlo, StartTls, Encryption, AuthLoginPrompt, AuthResult };

    void onLineReceived(const SmtpLine& line);
    void onEhloReply();
    void onAuthLoginPrompt(const QString& prompt);
    void sendEhlo();
    void startEncryption();
    void authenticate();
    void send(const QByteArray& command, Step nextStep);
    void fail(const char* procedure, int code, SmtpSocketError error = SmtpSocketError::ServerFailed);

    SmtpSocket* const m_socket;
    Step m_step = Step::Greeting;
    QMap<QString, QString> m_extensions;
};

} // namespace email_kit_impl
