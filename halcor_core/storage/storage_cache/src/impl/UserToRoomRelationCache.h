/*
 * Puts a cache in front of another UserToRoomRelationDao and has the same interface, so that
 * callers can use either. Three lazy members build on each other: the relations come from m_dao,
 * the user ids of a room from the relations, and the user ids of mutual rooms from those of the
 * rooms. A change must therefore reach them in this order.
 */
#pragma once

#include "Lazy.h"
#include "LazyHash.h"
#include "UserToRoomRelationBundle.h"
#include "UserToRoomRelationDao.h"

namespace storage_cache_impl {

class UserToRoomRelationCache : public UserToRoomRelationDao {
public:
    explicit UserToRoomRelationCache(UserToRoomRelationDao* dao) : m_dao(dao) {}

    void insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) override;
    void deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByUserId(qint64 userId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByRoomId(qint64 roomId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) override;
    UserToRoomRelationSet selectAllUserToRoomRelations() override;
    UserToRoomRelation findUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    FlatSet<qint64> userIdsByMutualRooms(qint64 userId) override;

    void clear();
    QString toString() const;

private:
    FlatSet<qint64> findUserIdsByMutualRooms(qint64 userId);
    void forgetUserIds(qint64 changedRoomId);

    // Not owned; it must outlive this object, as the relations can be read again after clear().
    UserToRoomRelationDao* m_dao;
    // The functions of these members capture this, so they belong to this one object and must not
    // be carried over to another.
    Lazy<UserToRoomRelationBundle> m_relations{
        [this] { return UserToRoomRelationBundle(m_dao->selectAllUserToRoomRelations()); }};
    LazyHash<qint64, FlatSet<qint64>> m_userIdsByRoomId{
        [this](qint64 roomId) { return m_relations->selectByRoomId(roomId).userIds(); }};
    LazyHash<qint64, FlatSet<qint64>> m_userIdsByMutualRooms{
        [this](qint64 userId) { return findUserIdsByMutualRooms(userId); }};
};

} // namespace storage_cache_impl
