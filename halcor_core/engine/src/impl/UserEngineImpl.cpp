/*
 * Stores users, announces changes to them and removes those marked with DeletionInProgress. A mark
 * found at the start or in an update leads through deleteLater into m_dueUserIds, from which
 * deleteDueUsersInTurns takes one user after another. Somebody with many messages loses a part of
 * them in each turn and is queued again, until few enough are left for deleteUserByUserId to
 * remove the rest together with the user. All of this runs on timers bound to this object, so it
 * needs a running event loop and stops when the engine is destroyed.
 */
#include "UserEngineImpl.h"

#include "EngineError.h"
#include "ExecutionMonitor.h"
#include "RoomEngine.h"
#include "RoomType.h"
#include "Storage.h"
#include "UserEngineEvents.h"
#include "UserPictureEngine.h"
#include "UserSessionSnapshot.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"

#include <QDateTime>
#include <QTimer>

using namespace std::chrono_literals;

namespace engine_impl {

// Reads all users at once, so the storage must be ready by now. The deletions themselves only
// start from timers, when the event loop runs.
UserEngineImpl::UserEngineImpl(Storage* storage, EngineImpl* engine) : SubEngine(storage, engine) {
    // The program may have ended in the second between their mark and their deletion.
    for (const User& user : allUsers())
        deleteIfMarked(user);
}

qint64 UserEngineImpl::nextUserId() {
    return m_storage->userDao()->nextUserId();
}

// The check matters because the DAO replaces: without it, a second user with the same id would
// overwrite the first. A refusal is logged and no event goes out.
void UserEngineImpl::createUser(const User& user) {
    if (!findUserByUserId(user.userId()).isNull()) {
        qCritical() << "User already exists with userId=" << user.userId();
        return;
    }
    m_storage->userDao()->insertOrReplaceUser(user);
    announce(UserCreatedEngineEvent(user.userId()));
}

User UserEngineImpl::createUser(const QString& userName, const QString& passwordHash,
                                const UserStatus& status, bool isAdmin, const UserProperties& properties) {
    const qint64 userId = nextUserId();
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    createUser(User(userId, userName, passwordHash, status, isAdmin, properties, now, now));
    // Read back from the storage, so the caller gets what is really stored there.
    return findUserByUserId(userId);
}

void UserEngineImpl::updateUser(const User& user) {
    // The event carries the old and the new user, so the old one has to be fetched before it is
    // replaced.
    const User oldUser = findUserByUserId(user.userId());
    if (oldUser.isNull()) {
        qCritical() << EngineError::msgUserNotFoundByUserId(user.userId());
        return;
    }
    m_storage->userDao()->insertOrReplaceUser(user);
    announce(UserUpdatedEngineEvent(user, oldUser));
    deleteIfMarked(user);
}

// Not at once: whoever hears of the mark still looks the user up, some after a short pause.
void UserEngineImpl::deleteIfMarked(const User& user) {
    if (Engine::isServerSide() && user.status() == UserStatus::DeletionInProgress)
        deleteLater(user.userId(), 1s);
}

// Only the id that finds the list empty starts the chain of turns. The user being deleted stays in
// front until he is done, so if 7 is in work and 9 becomes due, the size is 2 and no second chain
// starts beside the first.
void UserEngineImpl::deleteLater(qint64 userId, std::chrono::milliseconds delay) {
    QTimer::singleShot(delay, Qt::PreciseTimer, this, [this, userId] {
        m_dueUserIds.append(userId);
        if (m_dueUserIds.size() == 1)
            deleteDueUsersInTurns();
    });
}

// Each of them takes a while, and a whole department may leave at once.
void UserEngineImpl::deleteDueUsersInTurns() {
    // The short pause lets the event loop serve others between two users. The list must not be
    // empty here, since constFirst needs an element; both callers see to that. The id is copied,
    // as the list may change before it is used.
    QTimer::singleShot(10ms, this, [this] {
        const qint64 userId = m_dueUserIds.constFirst();
        ExecutionMonitor::insistOn(this, [this, userId] { deleteUserMarkedForDeletion(userId); });
        m_dueUserIds.removeFirst();
        if (!m_dueUserIds.isEmpty())
            deleteDueUsersInTurns();
    });
}

// Looks at the status again, because the mark may have been taken back during the pause. The same
// holds between turns, though messages deleted by then stay deleted. A user who is already gone
// doesn't count as spared, so messages left behind are still looked for.
void UserEngineImpl::deleteUserMarkedForDeletion(qint64 userId) {
    const User user = findUserByUserId(userId);
    const bool wasSpared = !user.isNull() && user.status() != UserStatus::DeletionInProgress;
    if (wasSpared)
        return;
    const FlatSet<qint64> textMessageIds = m_storage->textMessageDao()->selectTextMessageIdsByUserId(userId);
    if (textMessageIds.size() <= EngineImpl::DeletedAtOnce)
        return deleteUserByUserId(userId);
    // Takes the last DeletedInOneTurn ids. If that were 50 and DeletedAtOnce 100, then 230
    // messages would shrink to 180, 130 and 80, and the 80 would go along with the user.
    // DeletedInOneTurn must not exceed DeletedAtOnce, or the start could fall below zero.
    deleteTextMessages(userId, textMessageIds.mid(textMessageIds.size() - EngineImpl::DeletedInOneTurn, -1));
    deleteLater(userId, EngineImpl::PauseBetweenTurns);
}

// All that somebody has written in years would take seconds at once, in which everybody waits.
void UserEngineImpl::deleteTextMessages(qint64 userId, const FlatSet<qint64>& textMessageIds) {
    FlatSet<qint64> attachmentIds;
    m_engine->storeTogether([&] { attachmentIds = m_engine->deleteTextMessages(textMessageIds); });
    // Names the attachments removed in this turn, but nobody to notify, as the user himself still
    // exists. The event with the users to notify comes from deleteUserByUserId.
    announce(UserDeletedEngineEvent(userId, attachmentIds, {}));
}

void UserEngineImpl::deleteUserByUserId(qint64 userId) {
    const User user = findUserByUserId(userId);
    if (user.isNull()) {
        qCritical() << EngineError::msgUserNotFoundByUserId(userId);
        return;
    }
    qDebug() << "Starting to delete a user:" << user.toString();
    // Both sets must be read before the deletion: afterwards the shared rooms and the attachments
    // that they are drawn from are gone.
    const FlatSet<qint64> usersToNotify = usersToNotifyAboutUserEvent(userId);
    const FlatSet<qint64> attachmentIds = m_storage->attachmentDao()->attachmentIdsByUserId(userId);
    m_engine->storeTogether([&] { deleteUserWithContent(userId, attachmentIds); });

    // Asks the storage whether the user is really gone, so that a failed deletion is logged and
    // not announced.
    if (!m_storage->userDao()->findUserByUserId(userId).isNull()) {
        qCritical() << "Cannot delete user:" << user.toString();
        return;
    }
    qDebug() << "User deleted successfully:" << user.toString();
    announce(UserDeletedEngineEvent(userId, attachmentIds, usersToNotify));
}

// The database refuses to delete what something else still refers to, hence the order.
void UserEngineImpl::deleteUserWithContent(qint64 userId, const FlatSet<qint64>& attachmentIds) {
    m_engine->deleteAttachmentTasks(attachmentIds);
    m_storage->attachmentDao()->deleteAttachmentsByUserId(userId);
    m_storage->textMessageDao()->deleteTextMessagesByUserId(userId);

    // Private rooms are deleted as a whole, for the other member too. From rooms of other types
    // only the user's relation is removed.
    RoomEngine* roomEngine = m_engine->roomEngine();
    for (const qint64 roomId : roomEngine->roomIdsByUserIdAndRoomType(userId, RoomType::Private))
        roomEngine->deleteRoomByRoomId(roomId);
    m_engine->userToRoomRelationEngine()->deleteUserToRoomRelationsByUserId(userId);
    m_engine->userPictureEngine()->deleteUserPictureByUserId(userId);
    deleteUserSessionSnapshots(userId);
    m_storage->userDao()->deleteUserByUserId(userId);
}

// One user can have several sessions, so the loop goes on after the first match. Snapshots are
// deleted by session id, hence the search through those of all users.
void UserEngineImpl::deleteUserSessionSnapshots(qint64 userId) {
    UserSessionSnapshotDao* dao = m_storage->userSessionSnapshotDao();
    for (const UserSessionSnapshot& snapshot : dao->allUserSessionSnapshots()) {
        if (snapshot.userId() == userId)
            dao->deleteUserSessionSnapshotByUserSessionId(snapshot.userSessionId());
    }
}

UserSet UserEngineImpl::allUsers() const {
    return m_storage->userDao()->selectAllUsers();
}

User UserEngineImpl::findUserByUserId(qint64 userId) const {
    return m_storage->userDao()->findUserByUserId(userId);
}

User UserEngineImpl::findUserByUserName(const QString& userName) const {
    return m_storage->userDao()->findUserByUserName(userName);
}

// The index is given the present users with each call, so creating, updating or deleting a user
// doesn't have to tell it anything.
User UserEngineImpl::findUserByEmailAddress(const QString& emailAddress) const {
    return m_emailAddressIndex.find(allUsers(), emailAddress);
}

UserSet UserEngineImpl::usersByUserIds(const FlatSet<qint64>& userIds) const {
    return allUsers().usersByUserIds(userIds);
}

UserSet UserEngineImpl::usersByRoomId(qint64 roomId) const {
    return usersByUserIds(userIdsByRoomId(roomId));
}

FlatSet<qint64> UserEngineImpl::userIdsByRoomId(qint64 roomId) const {
    return m_storage->userToRoomRelationDao()->selectUserToRoomRelationsByRoomId(roomId).userIds();
}

// Administrators and everybody who shares a room with the user, each once: administrators 1 and 2
// and room mates 2 and 5 give 1, 2 and 5. Once the user's room relations are deleted, the second
// part can't be found any more.
FlatSet<qint64> UserEngineImpl::usersToNotifyAboutUserEvent(qint64 userId) const {
    FlatSet<qint64> userIds = m_storage->userDao()->selectUsersByAdminRole(true).userIds();
    return userIds.unite(m_storage->userToRoomRelationDao()->userIdsByMutualRooms(userId));
}

} // namespace engine_impl
