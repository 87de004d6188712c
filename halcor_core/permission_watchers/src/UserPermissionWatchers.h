/*
 * Makes a watcher of each account rule. The aliases take the rule's arguments in its own order,
 * followed by the user id, the engine and the parent; where two user ids come in a row, the target
 * is the first.
 */
#pragma once

#include "RuleWatcher.h"
#include "UserPermissionRules.h"
#include "UserStatus.h"

using AdminActionPermissionWatcher = RuleWatcher<&permission_rules::adminAction>;
using SetUserPasswordPermissionWatcher = RuleWatcher<&permission_rules::setUserPassword>;
using SetUserStatusPermissionWatcher = RuleWatcher<&permission_rules::setUserStatus>;
using UpdateUserProfilePermissionWatcher = RuleWatcher<&permission_rules::updateUserProfile>;
using SearchUserPermissionWatcher = RuleWatcher<&permission_rules::searchUser>;
using CanSeeOtherUsersPropertiesPersonalDetailsPermissionWatcher =
    RuleWatcher<&permission_rules::seeOtherUsersPropertiesPersonalDetails>;
using CanRenewWebApiAccessTokenPermissionWatcher = RuleWatcher<&permission_rules::renewWebApiAccessToken>;

/* Takes the user id before isAdmin and swaps them for the base class, which expects the rule's
   arguments together. The base constructor isn't inherited, so this order is the only one. */
class SetUserAdminRolePermissionWatcher : public RuleWatcher<&permission_rules::setUserAdminRole> {
public:
    SetUserAdminRolePermissionWatcher(qint64 targetUserId, qint64 userId, Flag isAdmin, Engine* engine,
                                      QObject* parent = nullptr)
        : RuleWatcher(targetUserId, isAdmin, userId, engine, parent) {}
};
