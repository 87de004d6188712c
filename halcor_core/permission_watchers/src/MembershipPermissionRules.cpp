/*
 * Decides who may join, leave and moderate public rooms and who may add or remove others. The
 * rules read the engine through the requester and change nothing. Adding falls back on the rule
 * for joining oneself, and removing combines moderation with the rule for leaving. Two rules keep
 * a room from losing its last moderator, by demotion or by removal, and both rely on the same
 * helper.
 */
#include "MembershipPermissionRules.h"

#include "Requester.h"
#include "Room.h"
#include "RuleRecords.h"
#include "UserToRoomRelationEngine.h"

using namespace Qt::StringLiterals;

namespace permission_rules {

namespace {

// An ordinary member is not the only moderator, whatever the count, and so is free to leave. With
// moderators 5 and 8 the count is 2 and either may go; once 8 is gone, 5 must stay.
bool isOnlyModerator(const UserToRoomRelation& membership, Engine* engine) {
    if (!membership.properties().isModerator())
        return false;
    return engine->userToRoomRelationEngine()->moderatorUserIdsByRoomId(membership.roomId()).size() <= 1;
}

} // namespace

Permission moderatePublicRoom(const Requester& requester, qint64 roomId) {
    const User user = requester.user();
    if (user.isNull())
        return userNotFound(requester.userId());
    if (user.status() != UserStatus::Active)
        return Permission::denied(u"UserStatus must be active."_s);
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    // Administrators need a membership as well, because this check comes before the one that
    // accepts their admin right.
    const UserToRoomRelation membership = requester.membership(roomId);
    if (membership.isNull())
        return membershipNotFound(requester.userId(), roomId);
    if (room.roomType() != RoomType::Public)
        return Permission::denied(u"The meeting room type expected."_s);
    if (membership.properties().isModerator() || user.isAdmin())
        return Permission::granted();
    return Permission::denied(u"Moderator or admin rights required"_s);
}

Permission setPublicRoomModerator(const Requester& requester, qint64 roomId, qint64 targetUserId,
                                  Flag isModerator) {
    // Note the argument order: the room stands before the target user here, the other way round in
    // the rules for adding and removing, and both are plain qint64.
    const UserToRoomRelation membership = requester.membership(roomId);
    if (membership.isNull())
        return membershipNotFound(requester.userId(), roomId);
    if (!requester.isActiveAdmin() && !membership.properties().isModerator())
        return Permission::denied(u"Room moderator or Admin privilege required"_s);
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    if (room.roomType() == RoomType::Private)
        return Permission::denied(u"Cannot set moderator for private room."_s);

    // The target's membership is read through a Requester for that user; no right of the target is
    // asked.
    const UserToRoomRelation target = Requester(targetUserId, requester.engine()).membership(roomId);
    if (target.isNull())
        return membershipNotFound(targetUserId, roomId);
    // Setting the value that is already there is denied, so past this point the call would be a
    // real change.
    if (target.properties().isModerator() == isModerator)
        return Permission::denied(isModerator ? u"The target user is already moderator"_s
                                              : u"The target user is already not moderator"_s);
    // Only taking the role away can leave a room without a moderator, so appointing skips the
    // count.
    if (!isModerator && isOnlyModerator(target, requester.engine()))
        return Permission::denied(u"Cannot disable the last moderator in this room."_s);
    return Permission::granted();
}

// Whoever may join a room may also bring others along. Both rights are for public rooms only.
Permission addUserToPublicRoom(const Requester& requester, qint64 targetUserId, qint64 roomId,
                               Flag skipUserCheck) {
    // An administrator outside the room fails the first rule for lack of membership but passes the
    // second. When both deny, their reasons are dropped.
    if (moderatePublicRoom(requester, roomId).isDenied() && selfAddToRoom(requester, roomId).isDenied())
        return Permission::denied();
    const Requester target(targetUserId, requester.engine());
    // With skipUserCheck the target need not exist yet, while the membership check below still
    // runs.
    if (!skipUserCheck && target.user().isNull())
        return Permission::denied(u"User is not exists"_s);
    if (!target.membership(roomId).isNull())
        return Permission::denied(u"User is already in Room"_s);
    return Permission::granted();
}

Permission addUserToPublicRooms(const Requester& requester, qint64 targetUserId,
                                const FlatSet<qint64>& roomIds, Flag skipUserCheck) {
    // The set is granted only as a whole, and an empty one is granted without asking any rule.
    for (const qint64 roomId : roomIds) {
        const Permission permission = addUserToPublicRoom(requester, targetUserId, roomId, skipUserCheck);
        if (permission.isDenied())
            return permission;
    }
    return Permission::granted();
}

Permission removeUserFromPublicRoom(const Requester& requester, qint64 targetUserId, qint64 roomId) {
    // Leaving needs no moderator right at first, but has to pass the rule for leaving at the end.
    const bool isLeaving = targetUserId == requester.userId();
    if (!isLeaving && moderatePublicRoom(requester, roomId).isDenied())
        return Permission::denied();
    const UserToRoomRelation target = Requester(targetUserId, requester.engine()).membership(roomId);
    if (target.isNull())
        return membershipNotFound(targetUserId, roomId);
    // This holds for leaving as well as for being removed, and for administrators too, so it comes
    // before the final grant.
    if (isOnlyModerator(target, requester.engine()))
        return Permission::denied(u"Removing last Moderator from Public Room is forbidden"_s);
    // For a removal by someone else the moderation rule has already decided. For leaving,
    // selfRemoveFromRoom also brings the check that the room is public.
    return Permission(!isLeaving || selfRemoveFromRoom(requester, roomId).isGranted());
}

Permission selfAddToRoom(const Requester& requester, qint64 roomId) {
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    if (room.roomType() != RoomType::Public)
        return Permission::denied(u"Only RoomType::Public is allowed"_s);
    // The administrator's right overrides the room's setting, and no membership is asked, as the
    // requester is about to gain one.
    return Permission(requester.isActiveAdmin() || room.properties().canUserSelfAddToThisRoom());
}

Permission selfRemoveFromRoom(const Requester& requester, qint64 roomId) {
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    if (room.roomType() != RoomType::Public)
        return Permission::denied(u"Only RoomType::Public is allowed"_s);
    return Permission(requester.isRoomModerator(roomId) || requester.isActiveAdmin() ||
                      room.properties().canUserSelfRemoveFromThisRoom());
}

} // namespace permission_rules
