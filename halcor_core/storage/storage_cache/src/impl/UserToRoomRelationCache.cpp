/*
 * Answers who is in which room from memory, once all relations have been read through m_dao. A
 * write goes to m_dao first, then to m_relations, and last forgetUserIds() drops the lists of user
 * ids derived from them. Those lists come in two layers: one for a room, and one for a user, put
 * together from the lists of that user's rooms.
 */
#include "UserToRoomRelationCache.h"

#include "ToStringHelper.h"

namespace storage_cache_impl {

void UserToRoomRelationCache::insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) {
    m_dao->insertOrReplaceUserToRoomRelation(relation);
    m_relations->insert(relation);
    // Comes after the change to m_relations, because the lists are built from it again on their
    // next use.
    forgetUserIds(relation.roomId());
}

void UserToRoomRelationCache::deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    m_dao->deleteUserToRoomRelationByUserIdAndRoomId(userId, roomId);
    m_relations->removeByUserIdAndRoomId(userId, roomId);
    forgetUserIds(roomId);
}

UserToRoomRelationSet UserToRoomRelationCache::selectUserToRoomRelationsByUserId(qint64 userId) {
    return m_relations->selectByUserId(userId);
}

UserToRoomRelationSet UserToRoomRelationCache::selectUserToRoomRelationsByRoomId(qint64 roomId) {
    return m_relations->selectByRoomId(roomId);
}

UserToRoomRelationSet
UserToRoomRelationCache::selectUserToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) {
    return m_relations->selectByRoomIds(roomIds);
}

UserToRoomRelationSet UserToRoomRelationCache::selectAllUserToRoomRelations() {
    return m_relations->all();
}

UserToRoomRelation UserToRoomRelationCache::findUserToRoomRelationByUserIdAndRoomId(qint64 userId,
                                                                                    qint64 roomId) {
    return m_relations->all().findByUserIdAndRoomId(userId, roomId);
}

FlatSet<qint64> UserToRoomRelationCache::userIdsByMutualRooms(qint64 userId) {
    return m_userIdsByMutualRooms.get(userId);
}

// Most users know nobody outside their largest room. They share its list: with one for each user, an
// organisation of five thousand would take 200 MB.
FlatSet<qint64> UserToRoomRelationCache::findUserIdsByMutualRooms(qint64 userId) {
    QList<FlatSet<qint64>> rooms;
    for (const UserToRoomRelation& relation : m_relations->selectByUserId(userId))
        rooms.append(m_userIdsByRoomId.get(relation.roomId()));
    std::ranges::sort(rooms, std::ranges::greater(), &FlatSet<qint64>::size);

    FlatSet<qint64> userIds;
    // Largest first, so the small rooms tend to add nothing. Rooms {1,2,3,4}, {4,9} and {2,3}: the
    // first is taken as it is, the second makes it {1,2,3,4,9}, the third is skipped. Both sets
    // must be in ascending order for includes(). A user without rooms gets an empty set.
    for (const FlatSet<qint64>& room : rooms) {
        if (userIds.isEmpty())
            userIds = room;
        else if (!std::ranges::includes(userIds, room))
            userIds.unite(room);
    }
    return userIds;
}

void UserToRoomRelationCache::forgetUserIds(qint64 changedRoomId) {
    m_userIdsByRoomId.remove(changedRoomId);
    // One relation more or less changes the list of every member of the room, so none of these is
    // kept.
    m_userIdsByMutualRooms.clear();
}

void UserToRoomRelationCache::clear() {
    // With a dot, not an arrow: this drops the whole bundle, and the next use reads it again.
    m_relations.clear();
    m_userIdsByRoomId.clear();
    m_userIdsByMutualRooms.clear();
}

QString UserToRoomRelationCache::toString() const {
    ToStringHelper text = ToStringHelper::forMethod(Q_FUNC_INFO);
    // Looks at the relations only if they are there, so that logging doesn't read them.
    if (m_relations.loaded())
        text.append("m_bundlePtr->toString()", *m_relations.loaded());
    return text.toString();
}

} // namespace storage_cache_impl
