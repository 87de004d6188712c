#pragma once

#include <QObject>

class EngineEvent;
class HalcorServer;
class UserSession;

namespace halcor_server_core_impl {

// Takes the intercom of a room away from sessions whose user may no longer use it there.
class UsersIntercomPermissionsChangeWatcher : public QObject {
    Q_OBJECT

public:
    explicit UsersIntercomPermissionsChangeWatcher(HalcorServer* server);

private:
    void onEngineEvent(const EngineEvent& event);
    void removeNonGrantedIntercomSummaries(const QList<UserSession*>& userSessions);

    HalcorServer* const m_server;
};

} // namespace halcor_server_core_impl
