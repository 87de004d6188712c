#pragma once

#include "UserToRoomRelationSet.h"

#include <optional>

namespace udp_datagram_processor_impl {

class UdpConnection;
class UdpConnectionPool;

// Decides who hears a voice frame.
class UdpDatagramDispatcher {
public:
    explicit UdpDatagramDispatcher(const UdpConnectionPool* pool) : m_pool(pool) {}

    void setUserToRoomRelations(const UserToRoomRelationSet& relations) { m_newRelations = relations; }
    bool isMember(qint64 userId, qint64 roomId);
    // The sessions of the rooms' members which listen to one of these rooms and can be reached. The sender is
    // among them for the echo alone.
    QList<UdpConnection*> audioReceivers(const UdpConnection* sender, const FlatSet<qint64>& roomIds);

private:
    const QMap<qint64, FlatSet<qint64>>& userIdsByRoomId();

    const UdpConnectionPool* const m_pool;
    // Put in order when the next frame needs them: memberships often change while nobody talks.
    std::optional<UserToRoomRelationSet> m_newRelations;
    QMap<qint64, FlatSet<qint64>> m_userIdsByRoomId;
    quint64 m_selection = 0;
};

} // namespace udp_datagram_processor_impl
