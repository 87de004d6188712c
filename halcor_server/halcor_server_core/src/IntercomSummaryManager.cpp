#include "IntercomSummaryManager.h"

#include "ConnectionSelector.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "user_intercom/UserIntercomSummaryChangedEvent.h"

using client_server_protocol::UserIntercomSummaryChangedEvent;

IntercomSummaryManager::IntercomSummaryManager(HalcorServer* server) : QObject(server), m_server(server) {
    connect(server->userSessionPool(), &UserSessionPool::userSessionIsAboutToBeDestroyed, this,
            &IntercomSummaryManager::onUserSessionIsAboutToBeDestroyed);
    connect(server->userSessionPool(), &UserSessionPool::userSessionUserIntercomSummaryChanged, this,
            &IntercomSummaryManager::onUserSessionUserIntercomSummaryChanged);
}

UserIntercomSummary IntercomSummaryManager::userIntercomSummaryByUserId(qint64 userId) const {
    const QList<UserSession*> userSessions = m_server->userSessionPool()->userSessionsByUserId(userId);
    const auto united = [&userSessions](auto roomIds) {
        FlatSet<qint64> result;
        for (const UserSession* userSession : userSessions)
            result.unite((userSession->userIntercomSummary().*roomIds)());
        return result;
    };
    return UserIntercomSummary(userId, united(&UserIntercomSummary::roomIdsToReceiveAudioFrom),
                               united(&UserIntercomSummary::roomIdsToStreamAudioTo),
                               united(&UserIntercomSummary::roomIdsToReceiveCameraFrom),
                               united(&UserIntercomSummary::roomIdsToStreamCameraTo));
}

// Leaves the intercom while the session can still be found, so that others hear of it.
void IntercomSummaryManager::onUserSessionIsAboutToBeDestroyed(UserSession* userSession) {
    userSession->setUserIntercomSummary(UserIntercomSummary(userSession->userId(), {}, {}, {}, {}));
}

// Also while a session or its connection is being destroyed, when a disk that fails must stop nothing.
void IntercomSummaryManager::onUserSessionUserIntercomSummaryChanged(UserSession* userSession) {
    ExecutionMonitor::execute([this, userId = userSession->userId()] {
        ConnectionSelector(m_server).connectionsByMutualRooms(userId).sendToAll(
            UserIntercomSummaryChangedEvent(userIntercomSummaryByUserId(userId)));
    });
}
