/*
 * Gathers users over many calls and sends them one event when the timer fires. Users named
 * outright and users whose rooms changed wait in separate sets, and the latter are resolved to the
 * members of their rooms only in onService().
 */
#include "DataSyncRequiredEventSender.h"

#include "ConnectionSelector.h"
#include "DataSyncRequiredEvent.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "UserToRoomRelationEngine.h"

using client_server_protocol::DataSyncRequiredEvent;

namespace {

constexpr int DelayMillis = 100;
constexpr int RetryMillis = 1000;

} // namespace

DataSyncRequiredEventSender::DataSyncRequiredEventSender(HalcorServer* server, QObject* parent)
    : QObject(parent), m_server(server) {
    m_timer.setSingleShot(true);
    connect(&m_timer, &GreenTimer::timeout, this, &DataSyncRequiredEventSender::onService);
}

void DataSyncRequiredEventSender::sendToUsers(const FlatSet<qint64>& userIds) {
    if (userIds.isEmpty())
        return;
    // A repeated set can be skipped because it is already part of the pending ones; onService()
    // clears both together.
    if (userIds != m_latestUserIds) // the end of a large room names all its members for each of them
        m_pendingUserIds.unite(userIds);
    m_latestUserIds = userIds;
    m_timer.start(DelayMillis);
}

void DataSyncRequiredEventSender::sendToMembersOfMutualRooms(qint64 userId) {
    m_userIdsWithChangedRooms.insert(userId);
    m_timer.start(DelayMillis);
}

void DataSyncRequiredEventSender::onService() {
    // Armed before the lookups: should one of them throw, the lines below are not reached, the
    // sets keep their ids and the next attempt follows after 1000 ms.
    m_timer.start(RetryMillis); // as long as the members can't be read from a disk that fails
    FlatSet<qint64> userIds = m_pendingUserIds;
    for (const qint64 userId : m_userIdsWithChangedRooms)
        userIds.unite(m_server->engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId));
    m_timer.stop();
    m_pendingUserIds.clear();
    m_latestUserIds.clear();
    m_userIdsWithChangedRooms.clear();
    ConnectionSelector(m_server).connectionsByUserIds(userIds).sendToAll(DataSyncRequiredEvent(false));
}
