#pragma once

#include <QObject>

class HalcorServer;
class TcpConnection;
class UserSession;

namespace halcor_server_core_impl {

// Keeps the list of a user's sessions current on all of the user's clients.
class UserSessionInfoWatcher : public QObject {
    Q_OBJECT

public:
    explicit UserSessionInfoWatcher(HalcorServer* server);

private:
    void onUserSessionCreated(UserSession* userSession);
    void onUserSessionIdSet(TcpConnection* connection);
    void onUserSessionIsAboutToBeDestroyed(UserSession* userSession);
    void onLastConnectionForUserSessionIsAboutToBeDestroyed(UserSession* userSession);

    // Later, when the connection of a new session is known and that of an old one gone.
    // Nothing is sent of a session that has ended by then.
    template <class Event>
    void scheduleInfoEvent(const QByteArray& userSessionId);

    HalcorServer* const m_server;
};

} // namespace halcor_server_core_impl
