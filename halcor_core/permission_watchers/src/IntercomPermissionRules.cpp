/*
 * Answers what a user may do live in a room, mostly by reading one room permission for each
 * question. Calls are the exception: they need listening and talking together, and outside public
 * rooms they also depend on the rights of the other members.
 */
#include "IntercomPermissionRules.h"

#include "Requester.h"
#include "Room.h"
#include "RuleRecords.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"

namespace permission_rules {

namespace {

Permission inRoom(RoomPermission::Value permission, const Requester& requester, qint64 roomId) {
    return Permission(requester.roomPermissions(roomId).isGranted(permission));
}

bool canListenAndTalk(const Requester& requester, qint64 roomId) {
    const RoomPermissions permissions = requester.roomPermissions(roomId);
    return permissions.isGranted(RoomPermission::CanIntercomListen) &&
           permissions.isGranted(RoomPermission::CanIntercomTalk);
}

} // namespace

// The requester is checked first, so the members are loaded only if the requester could take part
// and the room is not public.
Permission call(const Requester& requester, qint64 roomId) {
    if (!canListenAndTalk(requester, roomId))
        return Permission::denied();
    if (findRoom(requester, roomId).roomType() == RoomType::Public)
        return Permission::granted();
    const UserToRoomRelationSet members =
        requester.engine()->userToRoomRelationEngine()->userToRoomRelationsByRoomId(roomId);
    // In a private room of users 5 and 8, a call by 5 skips 5, who has passed already, and is
    // granted only if 8 may both listen and talk. Each other member needs a Requester of its own,
    // since rights differ by user.
    return Permission(std::all_of(members.begin(), members.end(), [&](const UserToRoomRelation& member) {
        return member.userId() == requester.userId() ||
               canListenAndTalk(Requester(member.userId(), requester.engine()), roomId);
    }));
}

Permission shareScreen(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanShareScreen, requester, roomId);
}

Permission sendNudge(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanSendNudge, requester, roomId);
}

Permission intercomListen(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanIntercomListen, requester, roomId);
}

Permission intercomTalk(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanIntercomTalk, requester, roomId);
}

Permission intercomWatchVideo(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanIntercomWatchVideo, requester, roomId);
}

Permission intercomStreamVideo(const Requester& requester, qint64 roomId) {
    return inRoom(RoomPermission::CanIntercomStreamVideo, requester, roomId);
}

} // namespace permission_rules
