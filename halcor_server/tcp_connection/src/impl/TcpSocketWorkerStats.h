#pragma once

#include <QHostAddress>

namespace tcp_connection_impl {

// What one socket has transferred, for the log line at its end.
class TcpSocketWorkerStats {
public:
    explicit TcpSocketWorkerStats(const QHostAddress& peerAddress);

    const QHostAddress& peerAddress() const { return m_peerAddress; }
    void onDataSent(qint64 bytes) { m_bytesSent += bytes; }
    void onDataReceived(qint64 bytes) { m_bytesReceived += bytes; }
    void onSocketDestroyed();

    QString toStringForLog() const;

private:
    QHostAddress m_peerAddress;
    qint64 m_createdUtcMillis;
    qint64 m_bytesSent = 0;
    qint64 m_bytesReceived = 0;
    qint64 m_socketDestroyedUtcMillis = 0;
};

} // namespace tcp_connection_impl
