#include "DataSyncRequiredEventSender.h"

#include "ConnectionSelector.h"
#include "DataSyncRequiredEvent.h"

using client_server_protocol::DataSyncRequiredEvent;

DataSyncRequiredEventSender::DataSyncRequiredEventSender(HalcorServer* server, QObject* parent)
    : QObject(parent), m_server(server) {
    m_timer.setSingleShot(true);
    connect(&m_timer, &GreenTimer::timeout, this, &DataSyncRequiredEventSender::onService);
}

void DataSyncRequiredEventSender::sendToUsers(const FlatSet<qint64>& userIds) {
    m_pendingUserIds.unite(userIds);
    if (!m_pendingUserIds.isEmpty())
        m_timer.start(100);
}

void DataSyncRequiredEventSender::onService() {
    const FlatSet<qint64> userIds = std::exchange(m_pendingUserIds, {});
    ConnectionSelector(m_server).connectionsByUserIds(userIds).sendToAll(DataSyncRequiredEvent(false));
}
