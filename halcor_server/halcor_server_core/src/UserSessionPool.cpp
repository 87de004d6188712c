/*
 * Owns the sessions and finds them by id, by the hash of the id and by user, through three indexes
 * that are always changed together. It passes the signals of each session on as its own, so a
 * listener connects once to the pool and not to every session. A session leaves the indexes in its
 * destructor, or earlier if it does not survive the loss of its last connection.
 */
#include "UserSessionPool.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserEngine.h"
#include "UserSession.h"

#include <QSet>

UserSessionPool::UserSessionPool(HalcorServer* server) : QObject(server), m_server(server) {
    connect(server->tcpConnectionPool(), &TcpConnectionPool::connectionIsAboutToBeDestroyed, this,
            &UserSessionPool::onConnectionIsAboutToBeDestroyed);
}

UserSession* UserSessionPool::createUserSession(qint64 userId, const QByteArray& userSessionId,
                                                const ClientType& clientType,
                                                const QString& clientDeviceToken,
                                                const QString& voIpDeviceToken,
                                                const QByteArray& pushNotificationEncryptionKey,
                                                bool isClientSignedByProductionCertificate) {
    auto* userSession =
        new UserSession(userId, userSessionId, clientType, clientDeviceToken, voIpDeviceToken,
                        pushNotificationEncryptionKey, isClientSignedByProductionCertificate, m_server, this);
    // Runs before control returns to the event loop, so the relays are connected when the
    // session's zero timer makes its first key.
    addUserSession(userSession);
    return userSession;
}

QList<UserSession*> UserSessionPool::userSessionsByUserId(qint64 userId) const {
    return m_userSessionsByUserId.values(userId);
}

QList<UserSession*> UserSessionPool::userSessionsByUserIds(const FlatSet<qint64>& userIds) const {
    QList<UserSession*> result;
    // Room for one session per user; the list grows when users have more.
    result.reserve(userIds.size());
    for (const qint64 userId : userIds) {
        // Walks the user's entries in place, which spares a temporary list for each user.
        const auto [begin, end] = m_userSessionsByUserId.equal_range(userId);
        std::copy(begin, end, std::back_inserter(result));
    }
    return result;
}

QList<UserSession*> UserSessionPool::userSessionsByRoomIds(const FlatSet<qint64>& roomIds) const {
    QList<UserSession*> result;
    // Users can share several rooms. If room 1 has users 5 and 6 and room 2 has 6 and 7, the
    // second meeting with 6 is skipped and the result holds the sessions of 5, 6 and 7 once each.
    QSet<qint64> seenUserIds;
    for (const qint64 roomId : roomIds) {
        for (const qint64 userId : m_server->engine()->userEngine()->userIdsByRoomId(roomId)) {
            if (seenUserIds.contains(userId))
                continue;
            seenUserIds.insert(userId);
            result += userSessionsByUserId(userId);
        }
    }
    return result;
}

QList<UserSession*> UserSessionPool::userSessionsByClientType(const ClientType& clientType) const {
    QList<UserSession*> result;
    // There is no index by client type, so this goes through all sessions.
    for (UserSession* userSession : m_userSessionsById) {
        if (userSession->clientType() == clientType)
            result.append(userSession);
    }
    return result;
}

UserSession* UserSessionPool::findUserSessionByUserSessionId(const QByteArray& userSessionId) const {
    return m_userSessionsById.value(userSessionId);
}

UserSession* UserSessionPool::findUserSessionByUserSessionIdHash(const QByteArray& userSessionIdHash) const {
    return m_userSessionsByIdHash.value(userSessionIdHash);
}

// The id must not be in use already: insert() would replace the entry of the older session in the
// first two indexes, while the index by user would keep both.
void UserSessionPool::addUserSession(UserSession* userSession) {
    m_userSessionsById.insert(userSession->userSessionId(), userSession);
    m_userSessionsByIdHash.insert(userSession->userSessionIdHash(), userSession);
    m_userSessionsByUserId.insert(userSession->userId(), userSession);

    const auto relay = [this, userSession](auto sessionSignal, auto poolSignal) {
        connect(userSession, sessionSignal, this, poolSignal);
    };
    // This one goes to a method and not straight to a signal, because the session must also leave
    // the indexes.
    relay(&UserSession::isAboutToBeDestroyed, &UserSessionPool::onUserSessionIsAboutToBeDestroyed);
    relay(&UserSession::condemned, &UserSessionPool::userSessionCondemned);
    relay(&UserSession::idleStateChanged, &UserSessionPool::userSessionIdleStateChanged);
    relay(&UserSession::userIntercomSummaryChanged, &UserSessionPool::userSessionUserIntercomSummaryChanged);
    relay(&UserSession::userSessionDiagnosticSettingsChanged,
          &UserSessionPool::userSessionDiagnosticSettingsChanged);
    relay(&UserSession::udpCryptKeyChanged, &UserSessionPool::userSessionUdpCryptKeyChanged);
    relay(&UserSession::clientDeviceTokenChanged, &UserSessionPool::userSessionClientDeviceTokenChanged);
    relay(&UserSession::voIpDeviceTokenChanged, &UserSessionPool::userSessionVoIpDeviceTokenChanged);
    relay(&UserSession::pushNotificationEncryptionKeyChanged,
          &UserSessionPool::userSessionPushNotificationEncryptionKeyChanged);
    relay(&UserSession::userPushNotificationOptionsChanged,
          &UserSessionPool::userPushNotificationOptionsChanged);

    // Comes last, so that listeners can already look the session up and get its later changes
    // through the pool.
    Q_EMIT userSessionCreated(userSession);
}

// Runs twice for a session that ended with its last connection: then, and again from its
// destructor, when there is nothing left to remove.
void UserSessionPool::removeUserSession(UserSession* userSession) {
    m_userSessionsById.remove(userSession->userSessionId());
    m_userSessionsByIdHash.remove(userSession->userSessionIdHash());
    // Key and value together take out this session only; the user's other sessions stay.
    m_userSessionsByUserId.remove(userSession->userId(), userSession);
}

void UserSessionPool::onUserSessionIsAboutToBeDestroyed(UserSession* userSession) {
    // Listeners are told first, so they can still find a session that was in the indexes until
    // now.
    Q_EMIT userSessionIsAboutToBeDestroyed(userSession);
    removeUserSession(userSession);
}

void UserSessionPool::onConnectionIsAboutToBeDestroyed(TcpConnection* connection) {
    const QByteArray& userSessionId = connection->userSessionId();
    // The ending connection is still in the connection pool and counts itself, so 1 means that it
    // is the last and 2 that another one still carries the session.
    if (m_server->tcpConnectionPool()->connectionsByUserSessionId(userSessionId).size() != 1)
        return;
    UserSession* userSession = findUserSessionByUserSessionId(userSessionId);
    // Happens when the session's own destructor deletes its connections, for it has left the
    // indexes by then.
    if (!userSession)
        return;
    // Goes out before the session resets its intercom summary and diagnostic settings, so
    // listeners still see the old values.
    Q_EMIT lastConnectionForUserSessionIsAboutToBeDestroyed(userSession);
    userSession->onLastTcpConnectionForThisSessionIsAboutToBeDestroyed();
    // What was put off until now runs before the session's deferred delete and must not
    // take the user for present.
    if (userSession->isEnding())
        removeUserSession(userSession);
}
