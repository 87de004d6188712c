#pragma once

#include "FlatSet.h"

#include <QMap>
#include <QObject>

class EngineEvent;
class HalcorServer;
class UserSession;

// Who may control the screen that a user session shares, and in which room. It tells the users when that
// changes. A permission ends when either side leaves the room.
class RemoteControlAccessKeeper : public QObject {
    Q_OBJECT

public:
    explicit RemoteControlAccessKeeper(UserSession* userSession);

    // Replaces the room's users.
    void setRemoteControlEnabled(qint64 roomId, const FlatSet<qint64>& userIds);
    bool isRemoteControlEnabledForUserInRoom(qint64 userId, qint64 roomId) const;
    void disableRemoteControlForRoom(qint64 roomId) { setRemoteControlEnabled(roomId, {}); }
    void disableRemoteControlForAllUsers();

private:
    // Without telling anybody.
    void store(qint64 roomId, const FlatSet<qint64>& userIds);
    void watchSessionsAndMemberships(bool isWanted);
    void onEngineEvent(const EngineEvent& event);
    void withdrawFrom(qint64 userId, qint64 roomId);
    void onUserSessionCreated(const UserSession* userSession);
    void onUserSessionIsAboutToBeDestroyed(const UserSession* userSession);
    void tellNewSession(const QByteArray& userSessionId) const;
    void tell(const FlatSet<qint64>& receiverUserIds, qint64 roomId, const FlatSet<qint64>& userIds) const;

    HalcorServer* const m_server;
    const QByteArray m_userSessionId;
    // The pool may have forgotten the session when its last permissions are withdrawn.
    const qint64 m_userId;
    QMap<qint64, FlatSet<qint64>> m_userIdsByRoomId; // without empty sets
};
