/*
 * Ties the membership rules to RuleWatcher types, so that watching a permission evaluates the very
 * function that a direct check calls. The base takes the rule's arguments first, then user id,
 * engine and parent; the two classes for adding users offer a different order and rearrange it.
 */
#pragma once

#include "MembershipPermissionRules.h"
#include "RuleWatcher.h"

using ModeratePublicRoomPermissionWatcher = RuleWatcher<&permission_rules::moderatePublicRoom>;
using SetPublicRoomModeratorPermissionWatcher = RuleWatcher<&permission_rules::setPublicRoomModerator>;
using RemoveUserFromPublicRoomPermissionWatcher = RuleWatcher<&permission_rules::removeUserFromPublicRoom>;
using CanUserSelfAddToRoomPermissionWatcher = RuleWatcher<&permission_rules::selfAddToRoom>;
using CanUserSelfRemoveFromRoomPermissionWatcher = RuleWatcher<&permission_rules::selfRemoveFromRoom>;

class AddUserToPublicRoomPermissionWatcher : public RuleWatcher<&permission_rules::addUserToPublicRoom> {
public:
    /* Target, room and requesting user are three adjacent qint64, so a swap compiles. The flag
       comes after the engine here but is passed on in the rule's third place. */
    AddUserToPublicRoomPermissionWatcher(qint64 targetUserId, qint64 roomId, qint64 userId, Engine* engine,
                                         Flag skipUserCheck, QObject* parent = nullptr)
        : RuleWatcher(targetUserId, roomId, skipUserCheck, userId, engine, parent) {}
};

class AddUserToPublicRoomsPermissionWatcher : public RuleWatcher<&permission_rules::addUserToPublicRooms> {
public:
    AddUserToPublicRoomsPermissionWatcher(qint64 targetUserId, const FlatSet<qint64>& roomIds, qint64 userId,
                                          Engine* engine, Flag skipUserCheck, QObject* parent = nullptr)
        : RuleWatcher(targetUserId, roomIds, skipUserCheck, userId, engine, parent) {}
};
