/*
 * Keeps snapshots of user sessions in the storage, to be read, taken out as a whole, replaced one
 * at a time or matched to a given list. Both ways of storing one first make sure that its user
 * exists.
 */
#include "UserSessionSnapshotEngineImpl.h"

#include "Storage.h"
#include "User.h"
#include "UserSessionSnapshot.h"
#include "UserSet.h"

namespace engine_impl {

QList<UserSessionSnapshot> UserSessionSnapshotEngineImpl::allUserSessionSnapshots() const {
    return m_storage->userSessionSnapshotDao()->allUserSessionSnapshots();
}

// Reading has to come before deleting. The caller then holds the only copy, and a second call
// finds nothing.
QList<UserSessionSnapshot> UserSessionSnapshotEngineImpl::takeAllUserSessionSnapshots() {
    const QList<UserSessionSnapshot> snapshots = allUserSessionSnapshots();
    m_storage->userSessionSnapshotDao()->deleteAllUserSessionSnapshots();
    return snapshots;
}

void UserSessionSnapshotEngineImpl::syncUserSessionSnapshots(
    const QList<UserSessionSnapshot>& userSessionSnapshots) {
    UserSessionSnapshotDao* dao = m_storage->userSessionSnapshotDao();
    QHash<QByteArray, UserSessionSnapshot> outdated; // by session id
    for (const UserSessionSnapshot& stored : dao->allUserSessionSnapshots())
        outdated.insert(stored.userSessionId(), stored);
    const FlatSet<qint64> userIds = m_storage->userDao()->selectAllUsers().userIds();
    QList<UserSessionSnapshot> missing;
    for (const UserSessionSnapshot& snapshot : userSessionSnapshots) {
        const auto stored = outdated.constFind(snapshot.userSessionId());
        // Unchanged snapshots leave the hash and aren't written again. With A, B and C stored and
        // A, a changed B and D given, A stays as it is, B and C are deleted, and the new B and D
        // are inserted. Snapshots of unknown users are left out.
        if (stored != outdated.cend() && *stored == snapshot)
            outdated.erase(stored);
        else if (userIds.contains(snapshot.userId()))
            missing.append(snapshot);
    }

    // Deletion comes first because a changed snapshot has the same session id as its old version:
    // the other way round, the new one would be deleted as well.
    for (const UserSessionSnapshot& snapshot : std::as_const(outdated))
        dao->deleteUserSessionSnapshotByUserSessionId(snapshot.userSessionId());
    for (const UserSessionSnapshot& snapshot : std::as_const(missing))
        dao->insertUserSessionSnapshot(snapshot);
}

// The old snapshot of the session goes in any case, so for an unknown user none is left.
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
