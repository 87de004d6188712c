/*
 * Keeps each session under its id, its hash and its user; the map by id owns the connection, and
 * creation and deletion change all three together.
 */
#include "UdpConnectionPool.h"

#include "UdpConnection.h"

#include <QDebug>

namespace udp_datagram_processor_impl {

UdpConnectionPool::~UdpConnectionPool() {
    qDeleteAll(m_udpConnectionsByUserSessionId);
}

void UdpConnectionPool::createUdpConnection(qint64 userId, const QByteArray& userSessionId,
                                            const QByteArray& userSessionIdHash) {
    // A second entry under the same id would replace the pointer that owns the first, which nobody
    // would then delete.
    if (m_udpConnectionsByUserSessionId.contains(userSessionId)) {
        qCritical("This UdpConnectionPool contains UdpConnection with given userSessionId");
        return;
    }
    auto* connection = new UdpConnection(userId, userSessionId, userSessionIdHash);
    m_udpConnectionsByUserId[userId].prepend(connection);
    m_udpConnectionsByUserSessionId.insert(userSessionId, connection);
    m_udpConnectionsByUserSessionIdHash.insert(userSessionIdHash, connection);
}

void UdpConnectionPool::deleteUdpConnectionByUserSessionId(const QByteArray& userSessionId) {
    // Takes over the ownership, so the connection lives until the return: its hash and user id are
    // still needed to clear the other maps.
    const std::unique_ptr<UdpConnection> connection(m_udpConnectionsByUserSessionId.take(userSessionId));
    if (!connection) {
        qCritical("UdpConnection not found by userSessionId");
        return;
    }
    m_udpConnectionsByUserSessionIdHash.remove(connection->userSessionIdHash());
    const auto ofUser = m_udpConnectionsByUserId.find(connection->userId());
    ofUser->removeOne(connection.get());
    if (ofUser->isEmpty())
        m_udpConnectionsByUserId.erase(ofUser);
}

} // namespace udp_datagram_processor_impl
