/*
 * Declares the SQLite implementation of UserToRoomRelationDao: memberships can be written, deleted
 * and looked up by user, by room, by both or as a whole. The work goes through a DaoImplNeeds
 * whose pointer the constructor stores; it is not owned here and must outlive this object.
 */
#pragma once

#include "UserToRoomRelationDao.h"

namespace storage_impl {

class DaoImplNeeds;

class UserToRoomRelationDaoImpl : public UserToRoomRelationDao {
public:
    explicit UserToRoomRelationDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) override;
    void deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByUserId(qint64 userId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByRoomId(qint64 roomId) override;
    UserToRoomRelationSet selectUserToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) override;
    UserToRoomRelationSet selectAllUserToRoomRelations() override;
    UserToRoomRelation findUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    FlatSet<qint64> userIdsByMutualRooms(qint64 userId) override;

private:
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
