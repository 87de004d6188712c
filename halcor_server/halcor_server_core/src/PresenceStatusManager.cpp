#include "PresenceStatusManager.h"

#include "ConnectionSelector.h"
#include "HalcorServer.h"
#include "IntercomSummaryManager.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "presence_status/PresenceStatusChangedEvent.h"

#include <QDeadlineTimer>

using client_server_protocol::NetworkMessage;
using client_server_protocol::PresenceStatusChangedEvent;
using namespace std::chrono_literals;

namespace {

constexpr auto TurnLength = 3ms;

} // namespace

PresenceStatusManager::PresenceStatusManager(HalcorServer* server) : QObject(server), m_server(server) {
    for (const auto changed :
         {&UserSessionPool::userSessionCreated, &UserSessionPool::userSessionIsAboutToBeDestroyed,
          &UserSessionPool::lastConnectionForUserSessionIsAboutToBeDestroyed,
          &UserSessionPool::userSessionIdleStateChanged,
          &UserSessionPool::userSessionUserIntercomSummaryChanged})
        connect(server->userSessionPool(), changed, this, &PresenceStatusManager::scheduleRefresh);
    connect(server->tcpConnectionPool(), &TcpConnectionPool::userSessionIdSet, this,
            &PresenceStatusManager::onUserSessionIdSet);
    connect(&m_refreshTimer, &QTimer::timeout, this, &PresenceStatusManager::refreshForAWhile);
}

PresenceStatus PresenceStatusManager::finalPresenceStatusByUserId(qint64 userId) const {
    const auto announced = m_announcedStatuses.constFind(userId);
    return announced == m_announcedStatuses.cend() ? calculateFinalPresenceStatus(userId) : *announced;
}

void PresenceStatusManager::setUserDefinedPresenceStatus(qint64 userId, const PresenceStatus& status) {
    m_userDefinedStatuses.insert(userId, status);
    scheduleRefreshByUserId(userId);
}

void PresenceStatusManager::onUserSessionIdSet(TcpConnection* connection) {
    const QByteArray& userSessionId = connection->userSessionId();
    if (UserSession* userSession = m_server->userSessionPool()->findUserSessionByUserSessionId(userSessionId))
        scheduleRefresh(userSession);
    else
        qCritical() << "UserSession not found by userSessionIdHash="
                    << NetworkMessage::userSessionIdHash(userSessionId).toHex();
}

void PresenceStatusManager::scheduleRefresh(UserSession* userSession) {
    scheduleRefreshByUserId(userSession->userId());
}

// What has triggered it is still under way: a session that ends can still be found, and
// one that begins has no connection yet.
void PresenceStatusManager::scheduleRefreshByUserId(qint64 userId) {
    m_userIdsToRefresh.enqueue(userId);
    if (m_userIdsToRefresh.size() == 1)
        QTimer::singleShot(0, this, &PresenceStatusManager::refreshForAWhile);
}

// Thousands go idle together at noon, and each of them is announced to all the others.
void PresenceStatusManager::refreshForAWhile() {
    m_refreshTimer.start(0ms); // for the rest, also when the storage throws
    const QDeadlineTimer end(TurnLength);
    while (!m_userIdsToRefresh.isEmpty() && !end.hasExpired())
        refreshFinalPresenceStatus(m_userIdsToRefresh.dequeue());
    if (m_userIdsToRefresh.isEmpty())
        m_refreshTimer.stop();
}

void PresenceStatusManager::refreshFinalPresenceStatus(qint64 userId) {
    const PresenceStatus status = calculateFinalPresenceStatus(userId);
    if (status == m_announcedStatuses.value(userId, PresenceStatus::Offline))
        return;
    m_announcedStatuses.insert(userId, status);
    // After a restart thousands of stored log-ins come back before anybody is there to hear of it.
    if (m_server->tcpConnectionPool()->connectionCount() == 0)
        return;
    ConnectionSelector(m_server).connectionsOfObservingUsers(userId).sendToAll(
        PresenceStatusChangedEvent({{userId, status}}));
}

PresenceStatus PresenceStatusManager::calculateFinalPresenceStatus(qint64 userId) const {
    const QList<UserSession*> userSessions = m_server->userSessionPool()->userSessionsByUserId(userId);
    if (userSessions.isEmpty())
        return PresenceStatus::Offline;
    const PresenceStatus userDefined = m_userDefinedStatuses.value(userId, PresenceStatus::Available);
    if (userDefined != PresenceStatus::Available)
        return userDefined;
    if (std::ranges::none_of(userSessions, [this](const UserSession* session) { return isInUse(session); }))
        return PresenceStatus::Away;
    const UserIntercomSummary summary =
        m_server->intercomSummaryManager()->userIntercomSummaryByUserId(userId);
    const bool isInMeeting =
        !summary.roomIdsToReceiveAudioFrom().isEmpty() || !summary.roomIdsToStreamAudioTo().isEmpty();
    return isInMeeting ? PresenceStatus::BusyMeeting : PresenceStatus::Available;
}

// Web sessions have no connection of their own and don't tell when they are idle.
bool PresenceStatusManager::isInUse(const UserSession* userSession) const {
    return userSession->clientType() == ClientType::Web ||
           (!userSession->isIdle() &&
            m_server->tcpConnectionPool()->findConnectionByUserSessionId(userSession->userSessionId()));
}
