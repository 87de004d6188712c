#pragma once

#include "HesitantClients.h"
#include "NetworkTurns.h"
#include "TcpSocketProtocolResolver.h"

#include <QPointer>
#include <QSslConfiguration>
#include <QTimer>

#include <functional>

namespace tcp_connection_impl {

// Finds out what new clients speak, and starts TLS where they ask for that: one handshake in each turn of the
// event loop, whether its client goes on with it or not. The clients' networks take turns.
class HandshakeWorker : public QObject {
    Q_OBJECT

public:
    using Protocol = TcpSocketProtocolResolver::Protocol;
    // Takes the socket over.
    using Receive = std::function<void(QSslSocket* socket, Protocol protocol)>;

    // Calls receive() on the receiver's thread, while the receiver lives, for each client that speaks frames
    // over TLS, HTTP or WebSocket.
    HandshakeWorker(const QSslConfiguration& configuration, QObject* receiver, const Receive& receive);

    void accept(qintptr socketDescriptor);

private:
    void resolveProtocol(std::unique_ptr<QSslSocket> socket);
    void onProtocolResolved(TcpSocketProtocolResolver* resolver);
    void startNextEncryption();
    void startEncryption(std::unique_ptr<QSslSocket> socket);
    void handOver(std::unique_ptr<QSslSocket> socket, Protocol protocol);

    const QSslConfiguration m_configuration;
    QObject* const m_receiver;
    const Receive m_receive;
    NetworkTurns<QPointer<TcpSocketProtocolResolver>> m_greetings;
    QTimer m_encryptionTimer;
    HesitantClients m_hesitantClients;
};

} // namespace tcp_connection_impl
