/*
 * Decides what a requester may do with rooms by reading the engine's records at each call. The
 * rules return at the first condition that settles the answer, so the order of conditions decides
 * which reason a denial carries. Where a room or membership is looked up, a null record ends in a
 * denial.
 */
#include "RoomPermissionRules.h"

#include "EngineError.h"
#include "Requester.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RuleRecords.h"

using namespace Qt::StringLiterals;

namespace permission_rules {

Permission createPublicRoom(const Requester& requester) {
    return Permission(requester.globalPermissions().isGranted(GlobalPermission::CanCreatePublicRoom));
}

Permission clonePublicRoom(const Requester& requester, qint64 roomId) {
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    if (room.roomType() != RoomType::Public)
        return Permission::denied(u"Only Public room can be cloned"_s);
    if (requester.membership(roomId).isNull())
        return membershipNotFound(requester.userId(), roomId);
    return createPublicRoom(requester);
}

Permission createPrivateRoom(const Requester& requester, qint64 otherUserId) {
    if (otherUserId == requester.userId())
        return Permission::denied(u"Private chat with yourself"_s);
    if (!requester.globalPermissions().isGranted(GlobalPermission::CanCreatePrivateRoom))
        return Permission::denied();
    // With -1 there is no second user to look up, so the general right alone settles it.
    if (otherUserId == anyUserId)
        return Permission::granted();
    const RoomEngine* roomEngine = requester.engine()->roomEngine();
    // Granted only while the two users have no private room yet.
    return Permission(roomEngine->findPrivateRoomByUserIds(requester.userId(), otherUserId).isNull());
}

Permission deleteRoom(const Requester& requester, qint64 roomId) {
    const User user = requester.user();
    if (user.isNull())
        return userNotFound(requester.userId());
    // Applies to administrators as well, as it comes before their shortcut.
    if (user.status() != UserStatus::Active)
        return Permission::denied(u"UserStatus must be active."_s);
    const Room room = findRoom(requester, roomId);
    if (room.isNull())
        return roomNotFound(roomId);
    // Stands between the two lookups on purpose: an administrator needs no membership, but the
    // room must exist.
    if (user.isAdmin())
        return Permission::granted();
    const UserToRoomRelation membership = requester.membership(roomId);
    if (membership.isNull())
        return membershipNotFound(requester.userId(), roomId);
    // Any member may delete a private room; for other types it takes a moderator.
    return Permission(room.roomType() == RoomType::Private || membership.properties().isModerator());
}

Permission readRoomContent(const Requester& requester, qint64 roomId) {
    if (requester.membership(roomId).isNull())
        return membershipNotFound(requester.userId(), roomId);
    return Permission::granted();
}

Permission setRoomPinnedOrArchivedOrMuted(const Requester& requester, qint64 roomId) {
    if (findRoom(requester, roomId).isNull()) {
        // The text goes to the log and the denial carries no reason, unlike the one from
        // roomNotFound().
        qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
        return Permission::denied();
    }
    if (requester.membership(roomId).isNull()) {
        qCritical() << EngineError::msgUserToRoomRelationNotFound(requester.userId(), roomId);
        return Permission::denied();
    }
    return Permission::granted();
}

} // namespace permission_rules
