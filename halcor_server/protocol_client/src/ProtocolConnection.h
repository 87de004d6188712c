#pragma once

#include "DataFrameReceiver.h"
#include "HostPort.h"

#include <QDeadlineTimer>
#include <QSslSocket>

namespace client_server_protocol {
class NetworkMessage;
}

// The client's end of a TLS connection that carries protocol messages. It accepts every certificate.
class ProtocolConnection : public QObject {
    Q_OBJECT

public:
    explicit ProtocolConnection(const HostPort& server, QObject* parent = nullptr);

    bool isConnected() const { return m_socket->state() == QAbstractSocket::ConnectedState; }
    void disconnectFromServer() { m_socket->disconnectFromHost(); }

    // Written by the event loop or the next waitForFrames().
    void send(const client_server_protocol::NetworkMessage& message);
    void send(const QByteArray& bytes) { m_socket->write(bytes); }
    // The server ends silent connections, so this one pings now and then. Needs an event loop.
    void keepAlive();
    // For threads without an event loop; false when the time is up or the connection has ended.
    bool waitForFrames(const QDeadlineTimer& deadline);

Q_SIGNALS:
    // The bytes of one message, undecoded: whoever only counts messages need not pay for reading them.
    void frameReceived(const QByteArray& data);
    // Also when it never began.
    void ended();

private:
    void onReadyRead();

    QSslSocket* const m_socket;
    DataFrameReceiver m_receiver;
};
