#pragma once

#include "SmtpClientConfig.h"
#include "SmtpLine.h"
#include "SmtpSocketError.h"

#include <QSslError>

class QSslSocket;

namespace email_kit_impl {

class SmtpSessionEstablisher;

// The connection to the server, with a session that is ready for mails. It connects again by itself unless
// the server has refused it.
class SmtpSocket : public QObject {
    Q_OBJECT

public:
    enum State { Disconnected, Connecting, Connected, Ready };

    SmtpSocket(const SmtpClientConfig& config, QObject* parent);
    ~SmtpSocket() override;

    const SmtpClientConfig& config() const { return m_config; }
    State state() const { return m_state; }
    SmtpSocketError lastError() const { return m_lastError; }

    // While the session is not ready, only its establisher writes, to the socket itself.
    void write(const QByteArray& bytes);
    QSslSocket* sslSocket() const { return m_sslSocket; }

Q_SIGNALS:
    void stateChanged();
    void lineReceived(const email_kit_impl::SmtpLine& line);

private:
    void connectToServer();
    void establishSession();
    void closeConnection();
    void setState(State state);
    void onReadyRead();
    void onSocketError(QAbstractSocket::SocketError error);
    void end(SmtpSocketError error);
    QString server() const;

    const SmtpClientConfig m_config;
    State m_state = Disconnected;
    QSslSocket* m_sslSocket = nullptr;
    SmtpSessionEstablisher* m_sessionEstablisher = nullptr;
    SmtpSocketError m_lastError;
};

} // namespace email_kit_impl
