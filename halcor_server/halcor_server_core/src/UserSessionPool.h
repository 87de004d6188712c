/*
 * Gives access to the sessions of logged-in clients and tells of their creation, changes and end.
 * Sessions come in through createUserSession(); there is no public way to take one out, because
 * they leave when they are destroyed or end with their last connection. The pool owns the pointers
 * it hands out, so nobody may use one after userSessionIsAboutToBeDestroyed.
 */
#pragma once

#include "FlatSet.h"

#include <QHash>
#include <QObject>

class ClientType;
class HalcorServer;
class TcpConnection;
class UserSession;

// All live user sessions, and their changes. A lookup that finds nothing gives null.
class UserSessionPool : public QObject {
    Q_OBJECT

public:
    // The server must have its TcpConnectionPool already, since the constructor connects to it.
    explicit UserSessionPool(HalcorServer* server);

    // The session it returns has been announced by userSessionCreated, but has no UDP key yet.
    UserSession* createUserSession(qint64 userId, const QByteArray& userSessionId,
                                   const ClientType& clientType, const QString& clientDeviceToken,
                                   const QString& voIpDeviceToken,
                                   const QByteArray& pushNotificationEncryptionKey,
                                   bool isClientSignedByProductionCertificate);

    int userSessionCount() const { return int(m_userSessionsById.size()); }
    // A copy of the list, so ending sessions while going through it does not disturb the loop.
    QList<UserSession*> allUserSessions() const { return m_userSessionsById.values(); }
    // The most recently created first.
    QList<UserSession*> userSessionsByUserId(qint64 userId) const;
    QList<UserSession*> userSessionsByUserIds(const FlatSet<qint64>& userIds) const;
    // The sessions of the rooms' members, each once.
    QList<UserSession*> userSessionsByRoomIds(const FlatSet<qint64>& roomIds) const;
    QList<UserSession*> userSessionsByClientType(const ClientType& clientType) const;
    // Condemned sessions are still found here; ask isCondemned() where that matters.
    UserSession* findUserSessionByUserSessionId(const QByteArray& userSessionId) const;
    UserSession* findUserSessionByUserSessionIdHash(const QByteArray& userSessionIdHash) const;

Q_SIGNALS:
    void userSessionCreated(UserSession* userSession);
    // Sent from the session's destructor, with its members still readable.
    void userSessionIsAboutToBeDestroyed(UserSession* userSession);
    void userSessionCondemned(UserSession* userSession);
    void userSessionIdleStateChanged(UserSession* userSession);
    void userSessionUserIntercomSummaryChanged(UserSession* userSession);
    void userSessionDiagnosticSettingsChanged(UserSession* userSession);
    void userSessionUdpCryptKeyChanged(UserSession* userSession);
    void userSessionClientDeviceTokenChanged(UserSession* userSession);
    void userSessionVoIpDeviceTokenChanged(UserSession* userSession);
    void userSessionPushNotificationEncryptionKeyChanged(UserSession* userSession);
    void userPushNotificationOptionsChanged(UserSession* userSession);
    // Sent before it is decided whether the session survives, so isEnding() is still false.
    void lastConnectionForUserSessionIsAboutToBeDestroyed(UserSession* userSession);

private:
    void addUserSession(UserSession* userSession);
    void removeUserSession(UserSession* userSession);
    void onUserSessionIsAboutToBeDestroyed(UserSession* userSession);
    void onConnectionIsAboutToBeDestroyed(TcpConnection* connection);

    HalcorServer* const m_server;
    QHash<QByteArray, UserSession*> m_userSessionsById;
    QHash<QByteArray, UserSession*> m_userSessionsByIdHash;
    QMultiHash<qint64, UserSession*> m_userSessionsByUserId;
};
