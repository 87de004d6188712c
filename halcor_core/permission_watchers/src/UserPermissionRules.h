/*
 * Declares the rules on accounts, which take the requester first and, where there is one, the
 * target user next; their watchers take over that order.
 */
#pragma once

#include "Flag.h"
#include "Permission.h"

#include <QList>

class Requester;
class UserStatus;

// What a user may do with accounts, and what only administrators may do.
namespace permission_rules {

Permission adminAction(const Requester& requester);
Permission setUserAdminRole(const Requester& requester, qint64 targetUserId, Flag isAdmin);
Permission setUserPassword(const Requester& requester, qint64 targetUserId);
// Granted only if the target's current status is in the list and may also change to newStatus.
Permission setUserStatus(const Requester& requester, qint64 targetUserId,
                         const QList<UserStatus>& acceptedCurrentStatuses, const UserStatus& newStatus);
Permission updateUserProfile(const Requester& requester, qint64 targetUserId);
Permission searchUser(const Requester& requester);
Permission seeOtherUsersPropertiesPersonalDetails(const Requester& requester);
Permission renewWebApiAccessToken(const Requester& requester, qint64 targetUserId);

} // namespace permission_rules
