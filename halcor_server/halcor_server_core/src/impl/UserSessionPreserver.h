/*
 * Saves sessions as snapshots in the engine, singly when they change and all together by a timer,
 * and creates them again from there once the server has started.
 */
#pragma once

#include "GreenTimer.h"

#include <functional>

class HalcorServer;
class UserSession;
class UserSessionSnapshot;
class UserSessionSnapshotEngine;

namespace halcor_server_core_impl {

// Keeps the log-ins of phones and of the web interface over a restart of the server.
class UserSessionPreserver : public QObject {
    Q_OBJECT

public:
    explicit UserSessionPreserver(HalcorServer* server);

private:
    void startPreserving();
    void preserveUserSessionIfPreservable(UserSession* userSession);
    void forgetUserSession(UserSession* userSession);
    void preserveAllPreservableSessions();
    void write(const std::function<void(UserSessionSnapshotEngine*)>& change) const;
    void restoreUserSessionsFromSnapshots();
    void restoreUserSession(const UserSessionSnapshot& snapshot);
    bool isRestorable(const UserSessionSnapshot& snapshot) const;
    bool isUserSessionSnapshotExpired(const UserSessionSnapshot& snapshot) const;

    HalcorServer* const m_server;
    // Idle until startPreserving() starts it after the restore, so that no synchronisation can run
    // before the stored sessions are back.
    GreenTimer m_timer;
};

} // namespace halcor_server_core_impl
