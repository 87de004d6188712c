#pragma once

#include <QHash>
#include <QList>

namespace udp_datagram_processor_impl {

class UdpConnection;

// The sessions that the relay serves. A look-up that finds nothing gives null.
class UdpConnectionPool {
public:
    UdpConnectionPool() = default;
    ~UdpConnectionPool();
    UdpConnectionPool(const UdpConnectionPool&) = delete;
    UdpConnectionPool& operator=(const UdpConnectionPool&) = delete;

    void createUdpConnection(qint64 userId, const QByteArray& userSessionId,
                             const QByteArray& userSessionIdHash);
    void deleteUdpConnectionByUserSessionId(const QByteArray& userSessionId);

    // The most recently created first.
    QList<UdpConnection*> udpConnectionsByUserId(qint64 userId) const {
        return m_udpConnectionsByUserId.value(userId);
    }
    UdpConnection* findUdpConnectionByUserSessionId(const QByteArray& userSessionId) const {
        return m_udpConnectionsByUserSessionId.value(userSessionId);
    }
    UdpConnection* findUdpConnectionByUserSessionIdHash(const QByteArray& userSessionIdHash) const {
        return m_udpConnectionsByUserSessionIdHash.value(userSessionIdHash);
    }

private:
    // A list to each user: it is handed out for every member who may hear a frame.
    QHash<qint64, QList<UdpConnection*>> m_udpConnectionsByUserId;
    QHash<QByteArray, UdpConnection*> m_udpConnectionsByUserSessionId;
    QHash<QByteArray, UdpConnection*> m_udpConnectionsByUserSessionIdHash;
};

} // namespace udp_datagram_processor_impl
