/*
 * Finds who gets a frame by going from rooms to their members and on to the members' sessions. New
 * memberships are sorted by room at the first question after a change.
 */
#include "UdpDatagramDispatcher.h"

#include "UdpConnection.h"
#include "UdpConnectionPool.h"

namespace udp_datagram_processor_impl {

bool UdpDatagramDispatcher::isMember(qint64 userId, qint64 roomId) {
    return userIdsByRoomId().value(roomId).contains(userId);
}

QList<UdpConnection*> UdpDatagramDispatcher::audioReceivers(const UdpConnection* sender,
                                                            const FlatSet<qint64>& roomIds) {
    // The first search has number 1, since 0 is what a new connection holds.
    ++m_selection;
    const auto hears = [&](const UdpConnection* connection) {
        return connection->isReachable() && (connection != sender || sender->isVoiceEchoEnabled()) &&
               connection->userIntercomSummary().roomIdsToReceiveAudioFrom().intersects(roomIds);
    };
    QList<UdpConnection*> receivers;
    for (const qint64 roomId : roomIds) {
        for (const qint64 userId : userIdsByRoomId().value(roomId)) {
            const QList<UdpConnection*> connections = m_pool->udpConnectionsByUserId(userId); // shared
            for (UdpConnection* connection : connections) {
                // One look at a session is enough, as hears() weighs all the rooms together: a
                // user in rooms 1 and 2 is passed over at the second.
                if (connection->join(m_selection) && hears(connection))
                    receivers.append(connection);
            }
        }
    }
    return receivers;
}

const QMap<qint64, FlatSet<qint64>>& UdpDatagramDispatcher::userIdsByRoomId() {
    if (m_newRelations) {
        m_userIdsByRoomId = m_newRelations->roomIdToUserIdsMap();
        m_newRelations.reset();
    }
    return m_userIdsByRoomId;
}

} // namespace udp_datagram_processor_impl
