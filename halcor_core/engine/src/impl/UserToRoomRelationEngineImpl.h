/*
 * Declares the part of the engine that stands between the relation interface and the storage.
 * Changes return nothing: a creation of an existing pair, or an update or single deletion of a
 * missing one, shows in the log only. Deletions by user or by room accept that there is nothing to
 * delete.
 */
#pragma once

#include "SubEngine.h"
#include "UserToRoomRelationEngine.h"

namespace engine_impl {

class UserToRoomRelationEngineImpl : public SubEngine<UserToRoomRelationEngine> {
public:
    using SubEngine::SubEngine;

    void createUserToRoomRelation(const UserToRoomRelation& userToRoomRelation) override;
    void updateUserToRoomRelation(const UserToRoomRelation& userToRoomRelation) override;
    void deleteUserToRoomRelationsByUserId(qint64 userId) override;
    void deleteUserToRoomRelationsByRoomId(qint64 roomId) override;
    void deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) override;

    FlatSet<qint64> roomIdsByUserId(qint64 userId) const override;
    FlatSet<qint64> userIdsByRoomId(qint64 roomId) const override;
    FlatSet<qint64> userIdsByMutualRooms(qint64 userId) const override;
    // Gives a null relation when the pair isn't there, so test isNull() before using it.
    UserToRoomRelation findUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) const override;
    UserToRoomRelationSet userToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) const override;
    UserToRoomRelationSet userToRoomRelationsByUserId(qint64 userId) const override;
    UserToRoomRelationSet userToRoomRelationsByRoomId(qint64 roomId) const override;
    FlatSet<qint64> moderatorUserIdsByRoomId(qint64 roomId) const override;
    UserToRoomRelationSet allUserToRoomRelations() const override;

private:
    // Call it with usersToNotify already worked out: the deletion removes the relations from which
    // that set is derived.
    void deleteUserToRoomRelations(const UserToRoomRelationSet& relations,
                                   const FlatSet<qint64>& usersToNotify);
};

} // namespace engine_impl
