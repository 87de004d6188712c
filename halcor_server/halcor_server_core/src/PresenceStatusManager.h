#pragma once

#include "PresenceStatus.h"

#include <QHash>
#include <QObject>
#include <QQueue>
#include <QTimer>

class HalcorServer;
class TcpConnection;
class UserSession;

// Decides how present each user is to the others, and tells them when that changes.
// It knows nothing from before the server's start.
class PresenceStatusManager : public QObject {
    Q_OBJECT

public:
    explicit PresenceStatusManager(HalcorServer* server);

    PresenceStatus finalPresenceStatusByUserId(qint64 userId) const;
    // Shown in place of what the user's clients tell, for as long as one of them is logged in.
    // With Available that counts again.
    void setUserDefinedPresenceStatus(qint64 userId, const PresenceStatus& status);

private:
    void onUserSessionIdSet(TcpConnection* connection);
    void scheduleRefresh(UserSession* userSession);
    void scheduleRefreshByUserId(qint64 userId);
    void refreshForAWhile();
    void refreshFinalPresenceStatus(qint64 userId);

    PresenceStatus calculateFinalPresenceStatus(qint64 userId) const;
    bool isInUse(const UserSession* userSession) const;

    HalcorServer* const m_server;
    QHash<qint64, PresenceStatus> m_userDefinedStatuses;
    QHash<qint64, PresenceStatus> m_announcedStatuses;
    QQueue<qint64> m_userIdsToRefresh;
    QTimer m_refreshTimer;
};
