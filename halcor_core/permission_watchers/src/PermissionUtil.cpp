/*
 * Works out the final global and room permissions of one user from the server's basic settings and
 * those of the user, the room and the membership. Early exits come first: inactive or unknown
 * users get nothing, and administrators get everything that their membership allows. For the rest
 * the settings are merged in a chain, and the result passes through
 * consistentForPermissionWatchers, which settles open states and removes rights whose precondition
 * is denied.
 */
#include "PermissionUtil.h"

#include "Engine.h"
#include "Room.h"
#include "RoomEngine.h"
#include "ServerPropertyEngine.h"
#include "User.h"
#include "UserEngine.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"

namespace {

// Walks the enum by number, so its values must run from 1 to count without a gap; a permission
// outside that range would stay inherited.
template <class Permissions>
void denyInherited(Permissions* permissions) {
    for (int number = 1; number <= Permissions::count; ++number) {
        const auto permission = typename Permissions::Value(number);
        if (permissions->state(permission) == PermissionState::Inherited)
            permissions->setState(permission, PermissionState::Denied);
    }
}

// Overrides even an explicit grant of a dependent. It never grants anything: if the needed
// permission is granted, the dependents keep their own states.
template <class Permissions>
void denyWithout(typename Permissions::Value needed, Permissions* permissions,
                 std::initializer_list<typename Permissions::Value> dependents) {
    if (permissions->isGranted(needed))
        return;
    for (const auto dependent : dependents)
        permissions->setState(dependent, PermissionState::Denied);
}

RoomPermissions publicRoomPermissions(const Room& room, const UserToRoomRelation& membership,
                                      const ServerPropertyEngine* serverPropertyEngine) {
    RoomPermissionsChain chain;
    chain.append(serverPropertyEngine->basicPublicRoomPermissions(), false);
    // For a moderator the server's settings stand alone, so neither the restrictions of the room
    // nor personal ones in the membership reach them.
    if (!membership.properties().isModerator()) {
        chain.append(room.properties().specificRoomPermissions(), true);
        chain.append(membership.properties().personalRoomPermissions(), false);
    }
    return chain.derivative();
}

} // namespace

GlobalPermissions PermissionUtil::finalPersonalGlobalPermissions(qint64 userId, Engine* engine) {
    const User user = engine->userEngine()->findUserByUserId(userId);
    // The status is checked before the admin flag, so a deactivated administrator has no
    // permissions.
    if (user.isNull() || user.status() != UserStatus::Active)
        return GlobalPermissions::allDenied();
    if (user.isAdmin())
        return GlobalPermissions::allGranted();

    GlobalPermissionsChain chain;
    chain.append(engine->serverPropertyEngine()->basicGlobalPermissions());
    chain.append(user.properties().personalGlobalPermissions());
    return consistentForPermissionWatchers(chain.derivative());
}

RoomPermissions PermissionUtil::finalPersonalRoomPermissions(qint64 userId, qint64 roomId, Engine* engine) {
    const User user = engine->userEngine()->findUserByUserId(userId);
    if (user.isNull() || user.status() != UserStatus::Active)
        return RoomPermissions::allDenied();
    const Room room = engine->roomEngine()->findRoomByRoomId(roomId);
    if (room.isNull())
        return RoomPermissions::allDenied();
    const UserToRoomRelation membership =
        engine->userToRoomRelationEngine()->findUserToRoomRelationByUserIdAndRoomId(userId, roomId);
    // This has to stay ahead of the admin shortcut, which would otherwise grant administrators
    // everything in rooms they are not in.
    if (membership.isNull())
        return RoomPermissions::allDenied();
    if (user.isAdmin())
        return RoomPermissions::allGranted();

    const ServerPropertyEngine* serverPropertyEngine = engine->serverPropertyEngine();
    // A private room takes the server's settings for private rooms alone; settings of the room or
    // the membership are not read.
    return consistentForPermissionWatchers(room.roomType() == RoomType::Public
                                               ? publicRoomPermissions(room, membership, serverPropertyEngine)
                                               : serverPropertyEngine->basicPrivateRoomPermissions());
}

GlobalPermissions PermissionUtil::consistentForPermissionWatchers(GlobalPermissions permissions) {
    denyInherited(&permissions);
    // Whoever may not change the password may not renew the access token either, even if that was
    // granted by itself.
    denyWithout(GlobalPermission::CanChangePassword, &permissions,
                {GlobalPermission::CanRenewWebApiAccessToken});
    return permissions;
}

// In this order: some dependents have dependents of their own.
RoomPermissions PermissionUtil::consistentForPermissionWatchers(RoomPermissions permissions) {
    using P = RoomPermission;
    denyInherited(&permissions);
    // Without the right to write in the main thread, editing, files, issues and meetings go too.
    // The discussion rights are handled apart below and are not touched.
    denyWithout(P::CanSendTextMessagesInMainThread, &permissions,
                {P::CanEditOrDeleteOwnTextMessagesInMainThread,
                 P::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread, P::CanSendFilesIntoRoomInMainThread,
                 P::CanCreateIssues, P::CanCreateMeetings});
    // Matters when writing is granted but editing is not: attaching to own messages is then
    // denied, while sending files with a new message remains.
    denyWithout(P::CanEditOrDeleteOwnTextMessagesInMainThread, &permissions,
                {P::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread});
    denyWithout(P::CanSendTextMessagesInDiscussion, &permissions,
                {P::CanEditOrDeleteOwnTextMessagesInDiscussion,
                 P::CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion,
                 P::CanSendFilesIntoRoomInDiscussion});
    denyWithout(P::CanEditOrDeleteOwnTextMessagesInDiscussion, &permissions,
                {P::CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion});
    // The intercom right is a master switch, also for recording meetings. Screen sharing and
    // nudges are not in the list and keep their states.
    denyWithout(P::CanUseIntercom, &permissions,
                {P::CanIntercomListen, P::CanIntercomTalk, P::CanIntercomWatchVideo,
                 P::CanIntercomStreamVideo, P::CanRecordMeetings});
    return permissions;
}
