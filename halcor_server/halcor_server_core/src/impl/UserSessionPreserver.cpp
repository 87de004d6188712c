/*
 * Stores snapshots of sessions in the engine and creates the sessions again from them after a
 * start. The restore runs in the first turn of the event loop and ends with startPreserving(),
 * which connects to the pool and starts the timer. From then on a change of one session writes or
 * deletes its snapshot, and the timer synchronises the whole set. Both ways go through write(),
 * and isPreservable() decides for both what is stored.
 */
#include "UserSessionPreserver.h"

#include "Engine.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "UserSessionPool.h"
#include "UserSessionSnapshot.h"
#include "UserSessionSnapshotEngine.h"
#include "UserSessionUtil.h"

#include <QDateTime>
#include <QDebug>
#include <QTimer>

namespace halcor_server_core_impl {

namespace {

// A phone without a push token cannot be woken, so its session ends with its connection.
bool isPreservable(const UserSession* userSession) {
    // Without this, the timer's synchronisation could store a condemned session again after
    // forgetUserSession() has deleted its snapshot.
    if (userSession->isCondemned())
        return false;
    // An empty token rules out a phone but not a web client. Clients of other types are not stored
    // at all.
    return userSession->clientType() == ClientType::Web ||
           (userSession->clientType().isMobile() && !userSession->clientDeviceToken().isEmpty());
}

// Counterpart of restoreUserSession(): a property that is to outlast a restart has to be added to
// both.
UserSessionSnapshot toUserSessionSnapshot(const UserSession* userSession) {
    const UserSessionSnapshotProperties properties(
        userSession->clientType(), userSession->clientDeviceToken(), userSession->voIpDeviceToken(),
        userSession->pushNotificationEncryptionKey(), userSession->isClientSignedByProductionCertificate(),
        userSession->userPushNotificationOptions());
    return UserSessionSnapshot(userSession->userSessionId(), userSession->userId(), properties,
                               userSession->expirer()->lastAccessedByClientUtcMillis());
}

} // namespace

UserSessionPreserver::UserSessionPreserver(HalcorServer* server) : QObject(server), m_server(server) {
    // Only when the whole server is there to hear of them.
    QTimer::singleShot(0, this, &UserSessionPreserver::restoreUserSessionsFromSnapshots);
}

void UserSessionPreserver::startPreserving() {
    const UserSessionPool* pool = m_server->userSessionPool();
    // The list compiles because these signals share one type. A signal with other parameters needs
    // a connect() of its own.
    for (const auto changed :
         {&UserSessionPool::userSessionCreated, &UserSessionPool::userSessionClientDeviceTokenChanged,
          &UserSessionPool::userSessionVoIpDeviceTokenChanged,
          &UserSessionPool::userSessionPushNotificationEncryptionKeyChanged,
          &UserSessionPool::userPushNotificationOptionsChanged})
        connect(pool, changed, this, &UserSessionPreserver::preserveUserSessionIfPreservable);
    for (const auto ended :
         {&UserSessionPool::userSessionCondemned, &UserSessionPool::userSessionIsAboutToBeDestroyed})
        connect(pool, ended, this, &UserSessionPreserver::forgetUserSession);

    // Stores the times of the sessions' last use.
    connect(&m_timer, &GreenTimer::timeout, this, &UserSessionPreserver::preserveAllPreservableSessions);
    // None of the signals above tells of a session's use, so the stored time can be about a minute
    // old after a crash.
    m_timer.start(60000);
    preserveAllPreservableSessions();
}

// If a phone's token changes from "abc" to an empty one, the session is no longer preservable and
// its snapshot is deleted. Other clients need no such step: a web session stops being preservable
// only when condemned, which has its own signal.
void UserSessionPreserver::preserveUserSessionIfPreservable(UserSession* userSession) {
    if (isPreservable(userSession))
        write([userSession](auto* engine) {
            engine->setUserSessionSnapshot(toUserSessionSnapshot(userSession));
        });
    else if (userSession->clientType().isMobile())
        forgetUserSession(userSession); // its phone may have taken the push token back
}

void UserSessionPreserver::forgetUserSession(UserSession* userSession) {
    write([userSession](auto* engine) {
        engine->deleteUserSessionSnapshotByUserSessionId(userSession->userSessionId());
    });
}

void UserSessionPreserver::preserveAllPreservableSessions() {
    QList<UserSessionSnapshot> snapshots;
    for (const UserSession* userSession : m_server->userSessionPool()->allUserSessions()) {
        if (isPreservable(userSession))
            snapshots.append(toUserSessionSnapshot(userSession));
    }
    write([&snapshots](auto* engine) { engine->syncUserSessionSnapshots(snapshots); });
}

// A session begins and ends whatever the disk does: the next minute's synchronisation makes up for what
// fails here.
void UserSessionPreserver::write(const std::function<void(UserSessionSnapshotEngine*)>& change) const {
    // The changes capture local variables of their callers by reference, so they have to run
    // before write() returns and can't be put off to a later turn.
    ExecutionMonitor::execute([&] { change(m_server->engine()->userSessionSnapshotEngine()); });
}

// Nothing is written before all are back: what is stored must outlast a start on a full disk.
void UserSessionPreserver::restoreUserSessionsFromSnapshots() {
    int restoredCount = 0;
    const auto snapshots = m_server->engine()->userSessionSnapshotEngine()->allUserSessionSnapshots();
    for (const UserSessionSnapshot& snapshot : snapshots) {
        // Such a snapshot is just passed over, not deleted here. It is missing from the list that
        // startPreserving() hands over for synchronisation.
        if (!isRestorable(snapshot))
            continue;
        restoreUserSession(snapshot);
        ++restoredCount;
    }
    if (restoredCount > 0)
        qDebug() << restoredCount << "UserSession-s restored from UserSessionSnapshot-s.";
    startPreserving();
}

void UserSessionPreserver::restoreUserSession(const UserSessionSnapshot& snapshot) {
    const UserSessionSnapshotProperties& properties = snapshot.properties();
    // The session gets its old id again, the one that its client knows.
    UserSession* userSession = m_server->userSessionPool()->createUserSession(
        snapshot.userId(), snapshot.userSessionId(), properties.clientType(), properties.clientDeviceToken(),
        properties.voIpDeviceToken(), properties.pushNotificationEncryptionKey(),
        properties.isClientSignedByProductionCertificate());
    // Carries the stored time over, so that the time without a server counts towards the expiry,
    // too.
    userSession->expirer()->restoreLastAccess(snapshot.lastAccessedByClientUtcMillis());
    userSession->setUserPushNotificationOptions(properties.userPushNotificationOptions());
}

// The user may have been deleted or suspended while the server was down.
bool UserSessionPreserver::isRestorable(const UserSessionSnapshot& snapshot) const {
    if (isUserSessionSnapshotExpired(snapshot))
        return false;
    const User user = m_server->engine()->userEngine()->findUserByUserId(snapshot.userId());
    return !user.isNull() && user.status() == UserStatus::Active;
}

bool UserSessionPreserver::isUserSessionSnapshotExpired(const UserSessionSnapshot& snapshot) const {
    const qint64 timeout = UserSessionUtil::userSessionExpireTimeoutInMillis(
        snapshot.properties().clientType(), m_server->config());
    // No time-out is defined for this type of client, so there is nothing to measure the last use
    // against.
    if (timeout == -1) {
        qCritical() << "Timeout is not defined, consider the UserSessionSnapshot expired";
        return true;
    }
    // With a last access at 1,000,000 and a time-out of 600,000, the snapshot is still good at
    // 1,600,000 and expired from 1,600,001 on.
    return snapshot.lastAccessedByClientUtcMillis() + timeout < QDateTime::currentMSecsSinceEpoch();
}

} // namespace halcor_server_core_impl
