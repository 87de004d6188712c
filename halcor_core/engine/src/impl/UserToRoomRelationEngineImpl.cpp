/*
 * Reads and changes the user-to-room relations held by the storage's DAO and announces each change
 * as an event. Creation and update look for the pair of user and room first, because both write
 * with the same insert-or-replace call. The three deletions differ in how they gather the
 * relations and the users to notify, then share one loop that deletes and announces. Queries pass
 * on to the DAO, some of them reduced to ids.
 */
#include "UserToRoomRelationEngineImpl.h"

#include "EngineError.h"
#include "Storage.h"
#include "UserToRoomRelationEngineEvents.h"
#include "UserToRoomRelationSet.h"

namespace engine_impl {

void UserToRoomRelationEngineImpl::createUserToRoomRelation(const UserToRoomRelation& relation) {
    UserToRoomRelationDao* dao = m_storage->userToRoomRelationDao();
    // Without this check the write below would replace the relation that is there, and the change
    // would be announced as a creation. The refusal is only logged; the caller gets no sign of it.
    if (!dao->findUserToRoomRelationByUserIdAndRoomId(relation.userId(), relation.roomId()).isNull()) {
        qCritical() << "UserToRoomRelation already exists";
        return;
    }
    dao->insertOrReplaceUserToRoomRelation(relation);
    // Announced after the write, so that a listener who looks the relation up finds the new state.
    announce(UserToRoomRelationCreatedEngineEvent(relation.userId(), relation.roomId()));
}

void UserToRoomRelationEngineImpl::updateUserToRoomRelation(const UserToRoomRelation& relation) {
    UserToRoomRelationDao* dao = m_storage->userToRoomRelationDao();
    // An update never creates: for an unknown pair nothing is written or announced.
    if (dao->findUserToRoomRelationByUserIdAndRoomId(relation.userId(), relation.roomId()).isNull()) {
        qCritical() << EngineError::msgUserToRoomRelationNotFound(relation.userId(), relation.roomId());
        return;
    }
    dao->insertOrReplaceUserToRoomRelation(relation);
    announce(UserToRoomRelationUpdatedEngineEvent(relation.userId(), relation.roomId()));
}

// In all deletions those to notify are found first, so that a member who goes is among them.

void UserToRoomRelationEngineImpl::deleteUserToRoomRelationsByUserId(qint64 userId) {
    // The set covers all rooms of the user. If user 1 shares room 10 with user 2 and room 11 with
    // user 3, the events for both rooms name 2 and 3.
    const FlatSet<qint64> usersToNotify = userIdsByMutualRooms(userId);
    deleteUserToRoomRelations(userToRoomRelationsByUserId(userId), usersToNotify);
}

void UserToRoomRelationEngineImpl::deleteUserToRoomRelationsByRoomId(qint64 roomId) {
    // Read once and used twice, so the relations deleted and the users notified belong to the same
    // state of the room.
    const UserToRoomRelationSet relations = userToRoomRelationsByRoomId(roomId);
    deleteUserToRoomRelations(relations, relations.userIds());
}

void UserToRoomRelationEngineImpl::deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    const UserToRoomRelation relation = findUserToRoomRelationByUserIdAndRoomId(userId, roomId);
    if (relation.isNull()) {
        qCritical() << EngineError::msgUserToRoomRelationNotFound(userId, roomId);
        return;
    }
    // Those notified come from all the user's rooms, not just from this one, as in the deletion by
    // user.
    deleteUserToRoomRelations(UserToRoomRelationSet({relation}), userIdsByMutualRooms(userId));
}

// Every event carries the same usersToNotify, worked out by the caller, since relations deleted in
// earlier turns could no longer be found here. With no relations, nothing is deleted or announced.
void UserToRoomRelationEngineImpl::deleteUserToRoomRelations(const UserToRoomRelationSet& relations,
                                                             const FlatSet<qint64>& usersToNotify) {
    for (const UserToRoomRelation& relation : relations) {
        m_storage->userToRoomRelationDao()->deleteUserToRoomRelationByUserIdAndRoomId(relation.userId(),
                                                                                      relation.roomId());
        announce(UserToRoomRelationDeletedEngineEvent(relation.userId(), relation.roomId(), usersToNotify));
    }
}

FlatSet<qint64> UserToRoomRelationEngineImpl::roomIdsByUserId(qint64 userId) const {
    return userToRoomRelationsByUserId(userId).roomIds();
}

FlatSet<qint64> UserToRoomRelationEngineImpl::userIdsByRoomId(qint64 roomId) const {
    return userToRoomRelationsByRoomId(roomId).userIds();
}

FlatSet<qint64> UserToRoomRelationEngineImpl::userIdsByMutualRooms(qint64 userId) const {
    return m_storage->userToRoomRelationDao()->userIdsByMutualRooms(userId);
}

UserToRoomRelation
UserToRoomRelationEngineImpl::findUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) const {
    return m_storage->userToRoomRelationDao()->findUserToRoomRelationByUserIdAndRoomId(userId, roomId);
}

UserToRoomRelationSet
UserToRoomRelationEngineImpl::userToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) const {
    return m_storage->userToRoomRelationDao()->selectUserToRoomRelationsByRoomIds(roomIds);
}

UserToRoomRelationSet UserToRoomRelationEngineImpl::userToRoomRelationsByUserId(qint64 userId) const {
    return m_storage->userToRoomRelationDao()->selectUserToRoomRelationsByUserId(userId);
}

UserToRoomRelationSet UserToRoomRelationEngineImpl::userToRoomRelationsByRoomId(qint64 roomId) const {
    return m_storage->userToRoomRelationDao()->selectUserToRoomRelationsByRoomId(roomId);
}

// Reads all relations of the room and filters them here, so the cost grows with the number of
// members. The result is empty when none of them is a moderator.
FlatSet<qint64> UserToRoomRelationEngineImpl::moderatorUserIdsByRoomId(qint64 roomId) const {
    FlatSet<qint64> userIds;
    for (const UserToRoomRelation& relation : userToRoomRelationsByRoomId(roomId)) {
        if (relation.properties().isModerator())
            userIds.insert(relation.userId());
    }
    return userIds;
}

UserToRoomRelationSet UserToRoomRelationEngineImpl::allUserToRoomRelations() const {
    return m_storage->userToRoomRelationDao()->selectAllUserToRoomRelations();
}

} // namespace engine_impl
