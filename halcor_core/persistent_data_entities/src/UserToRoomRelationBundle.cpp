#include "UserToRoomRelationBundle.h"

#include "ToStringHelper.h"

UserToRoomRelationBundle::UserToRoomRelationBundle(const UserToRoomRelationSet& relations)
    : m_all(relations) {
    for (const UserToRoomRelation& relation : relations)
        insertIntoIndexes(relation);
}

void UserToRoomRelationBundle::insert(const UserToRoomRelation& relation) {
    m_all.insert(relation);
    insertIntoIndexes(relation);
}

void UserToRoomRelationBundle::insertIntoIndexes(const UserToRoomRelation& relation) {
    m_byUserId[relation.userId()].insert(relation);
    m_byRoomId[relation.roomId()].insert(relation);
}

void UserToRoomRelationBundle::removeByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    m_all.removeByUserIdAndRoomId(userId, roomId);
    removeFromIndex(&m_byUserId, userId, userId, roomId);
    removeFromIndex(&m_byRoomId, roomId, userId, roomId);
}

void UserToRoomRelationBundle::removeFromIndex(Index* index, qint64 id, qint64 userId, qint64 roomId) {
    const auto relations = index->find(id);
    if (relations == index->end())
        return;
    relations->removeByUserIdAndRoomId(userId, roomId);
    if (relations->isEmpty())
        index->erase(relations);
}

UserToRoomRelationSet UserToRoomRelationBundle::selectByRoomIds(const FlatSet<qint64>& roomIds) const {
    QList<UserToRoomRelation> relations;
    for (const qint64 roomId : roomIds)
        relations += selectByRoomId(roomId).list();
    return UserToRoomRelationSet(relations);
}

QString UserToRoomRelationBundle::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).append("m_all.size()", m_all.size()).toString();
}
