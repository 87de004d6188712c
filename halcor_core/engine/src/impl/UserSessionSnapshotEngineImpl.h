/*
 * Declares the overrides through which user session snapshots are read, taken, synchronised, set
 * and deleted by session id; construction is inherited from SubEngine, and taking is not const,
 * unlike plain reading.
 */
#pragma once

#include "SubEngine.h"
#include "UserSessionSnapshotEngine.h"

namespace engine_impl {

class UserSessionSnapshotEngineImpl : public SubEngine<UserSessionSnapshotEngine> {
public:
    using SubEngine::SubEngine;

    QList<UserSessionSnapshot> allUserSessionSnapshots() const override;
    QList<UserSessionSnapshot> takeAllUserSessionSnapshots() override;
    void syncUserSessionSnapshots(const QList<UserSessionSnapshot>& userSessionSnapshots) override;
    void setUserSessionSnapshot(const UserSessionSnapshot& userSessionSnapshot) override;
    void deleteUserSessionSnapshotByUserSessionId(const QByteArray& userSessionId) override;
};

} // namespace engine_impl
