#include "UserToRoomRelationCache.h"

#include "ToStringHelper.h"

namespace storage_cache_impl {

void UserToRoomRelationCache::insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) {
    m_dao->insertOrReplaceUserToRoomRelation(relation);
    m_relations->insert(relation);
    m_userIdsByMutualRooms.clear();
}

void UserToRoomRelationCache::deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    m_dao->deleteUserToRoomRelationByUserIdAndRoomId(userId, roomId);
    m_relations->removeByUserIdAndRoomId(userId, roomId);
    m_userIdsByMutualRooms.clear();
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

FlatSet<qint64> UserToRoomRelationCache::findUserIdsByMutualRooms(qint64 userId) {
    FlatSet<qint64> userIds;
    for (const UserToRoomRelation& relation : m_relations->selectByUserId(userId))
        userIds.unite(m_relations->selectByRoomId(relation.roomId()).userIds());
    return userIds;
}

void UserToRoomRelationCache::clear() {
    m_relations.clear();
    m_userIdsByMutualRooms.clear();
}

QString UserToRoomRelationCache::toString() const {
    ToStringHelper text = ToStringHelper::forMethod(Q_FUNC_INFO);
    if (m_relations.loaded())
        text.append("m_bundlePtr->toString()", *m_relations.loaded());
    return text.toString();
}

} // namespace storage_cache_impl
