#pragma once

#include <QObject>

class GreenTimer;
class UserSession;

// Ends a session that its client has not used for too long. Sessions of desktop clients
// don't expire: they end with their last connection.
class UserSessionExpirer : public QObject {
    Q_OBJECT

public:
    explicit UserSessionExpirer(UserSession* userSession);

    // To be called for every message and every request that the session is used for.
    void onUserSessionAccessedByClient();
    // For a session that comes back after a restart of the server: its client has not used it since.
    void restoreLastAccess(qint64 utcMillis) { m_lastAccessedByClientUtcMillis = utcMillis; }
    qint64 lastAccessedByClientUtcMillis() const { return m_lastAccessedByClientUtcMillis; }

private:
    void onExpireTimeout();

    UserSession* const m_userSession;
    qint64 m_lastAccessedByClientUtcMillis;
    GreenTimer* m_timer = nullptr;
};
