#include "UserSessionSnapshotEngineImpl.h"

#include "Storage.h"
#include "User.h"
#include "UserSessionSnapshot.h"
#include "UserSet.h"

namespace engine_impl {

QList<UserSessionSnapshot> UserSessionSnapshotEngineImpl::allUserSessionSnapshots() const {
    return m_storage->userSessionSnapshotDao()->allUserSessionSnapshots();
}

QList<UserSessionSnapshot> UserSessionSnapshotEngineImpl::takeAllUserSessionSnapshots() {
    const QList<UserSessionSnapshot> snapshots = allUserSessionSnapshots();
    m_storage->userSessionSnapshotDao()->deleteAllUserSessionSnapshots();
    return snapshots;
}

void UserSessionSnapshotEngineImpl::syncUserSessionSnapshots(
    const QList<UserSessionSnapshot>& userSessionSnapshots) {
    const FlatSet<qint64> userIds = m_storage->userDao()->selectAllUsers().userIds();
    QList<UserSessionSnapshot> snapshots = userSessionSnapshots;
    snapshots.removeIf(
        [&](const UserSessionSnapshot& snapshot) { return !userIds.contains(snapshot.userId()); });

    UserSessionSnapshotDao* dao = m_storage->userSessionSnapshotDao();
    QHash<QByteArray, UserSessionSnapshot> outdated; // by session id
    for (const UserSessionSnapshot& stored : dao->allUserSessionSnapshots())
        outdated.insert(stored.userSessionId(), stored);
    QList<UserSessionSnapshot> missing;
    for (const UserSessionSnapshot& snapshot : std::as_const(snapshots)) {
        const auto stored = outdated.constFind(snapshot.userSessionId());
        if (stored != outdated.cend() && *stored == snapshot)
            outdated.erase(stored);
        else
            missing.append(snapshot);
    }

    if (outdated.size() > snapshots.size() / 2) { // then it is quicker to replace all
        dao->deleteAllUserSessionSnapshots();
        missing = snapshots;
    } else {
        for (const UserSessionSnapshot& snapshot : std::as_const(outdated))
            dao->deleteUserSessionSnapshotByUserSessionId(snapshot.userSessionId());
    }
    for (const UserSessionSnapshot& snapshot : std::as_const(missing))
        dao->insertUserSessionSnapshot(snapshot);
}

void UserSessionSnapshotEngineImpl::setUserSessionSnapshot(const UserSessionSnapshot& userSessionSnapshot) {
    deleteUserSessionSnapshotByUserSessionId(userSessionSnapshot.userSessionId());
    if (!m_storage->userDao()->findUserByUserId(userSessionSnapshot.userId()).isNull())
        m_storage->userSessionSnapshotDao()->insertUserSessionSnapshot(userSessionSnapshot);
}

void UserSessionSnapshotEngineImpl::deleteUserSessionSnapshotByUserSessionId(
    const QByteArray& userSessionId) {
    m_storage->userSessionSnapshotDao()->deleteUserSessionSnapshotByUserSessionId(userSessionId);
}

} // namespace engine_impl
