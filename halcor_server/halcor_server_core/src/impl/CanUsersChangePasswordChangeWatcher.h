#pragma once

#include <QObject>

class EngineEvent;
class HalcorServer;

namespace halcor_server_core_impl {

// Nobody can be made to change a password while nobody may: when that permission is taken
// away from everybody, the demand on single users is dropped.
class CanUsersChangePasswordChangeWatcher : public QObject {
    Q_OBJECT

public:
    explicit CanUsersChangePasswordChangeWatcher(HalcorServer* server);

private:
    void onEngineEvent(const EngineEvent& event);
    void dropForcedPasswordChanges();

    HalcorServer* const m_server;
};

} // namespace halcor_server_core_impl
