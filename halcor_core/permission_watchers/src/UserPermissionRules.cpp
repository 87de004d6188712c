/*
 * Decides what a requester may do with accounts, their own and other people's. Depending on the
 * rule, being an active administrator is required, is enough, or plays no part; otherwise the
 * requester's global permissions or being the target decide. Rules that look up the target deny
 * when it isn't found.
 */
#include "UserPermissionRules.h"

#include "Requester.h"
#include "RuleRecords.h"

using namespace Qt::StringLiterals;

namespace permission_rules {

Permission adminAction(const Requester& requester) {
    if (requester.isActiveAdmin())
        return Permission::granted();
    return Permission::denied(u"Admin rights required"_s);
}

Permission setUserAdminRole(const Requester& requester, qint64 targetUserId, Flag isAdmin) {
    // Comes before the lookup, so other users get the same answer whether or not the target
    // exists.
    if (!requester.isActiveAdmin())
        return Permission::denied();
    // An administrator can't give up the role here; another one has to take it away.
    if (targetUserId == requester.userId())
        return Permission::denied(u"You can't enable or disable the admin role for yourself."_s);
    const User target = findUser(requester, targetUserId);
    if (target.isNull())
        return userNotFound(targetUserId);
    // Only a real change is granted: with isAdmin true, a target that already is an administrator
    // is denied.
    if (target.isAdmin() == isAdmin)
        return Permission::denied(u"The user already is %1 admin"_s.arg(isAdmin ? ""_L1 : "not"_L1));
    return Permission::granted();
}

Permission setUserPassword(const Requester& requester, qint64 targetUserId) {
    if (requester.isActiveAdmin())
        return Permission::granted();
    if (targetUserId != requester.userId())
        return Permission::denied();
    // A user who is forced to change the password may do so even without CanChangePassword, or
    // they couldn't comply.
    const bool isForced = requester.user().properties().isUserForcedToChangeItsPassword();
    return Permission(isForced ||
                      requester.globalPermissions().isGranted(GlobalPermission::CanChangePassword));
}

Permission setUserStatus(const Requester& requester, qint64 targetUserId,
                         const QList<UserStatus>& acceptedCurrentStatuses, const UserStatus& newStatus) {
    if (!requester.isActiveAdmin())
        return Permission::denied();
    if (targetUserId == requester.userId())
        return Permission::denied(u"You can't set user status for yourself."_s);
    const User target = findUser(requester, targetUserId);
    if (target.isNull())
        return userNotFound(targetUserId);
    const UserStatus& status = target.status();
    // The caller's list narrows the question first: if it holds Active alone, a Suspended target
    // is denied here, whatever newStatus is.
    if (!acceptedCurrentStatuses.contains(status))
        return Permission::denied("Wrong current UserStatus: "_L1 + status.name());
    // Being in the list isn't enough: the current status must also allow the step to newStatus.
    if (!status.isTransitionAllowed(UserStatus::Value(newStatus.value())))
        return Permission::denied(u"Wrong user status transition for user %1: from %2 to %3"_s.arg(
            target.displayName(), status.name(), newStatus.name()));
    return Permission::granted();
}

Permission updateUserProfile(const Requester& requester, qint64 targetUserId) {
    const User target = findUser(requester, targetUserId);
    if (target.isNull())
        return userNotFound(targetUserId);
    // Stops administrators and the user alike, as it is asked before either is considered.
    if (target.status() == UserStatus::DeletionInProgress)
        return Permission::denied(u"User deletion is in progress."_s);
    return Permission(targetUserId == requester.userId() || requester.isActiveAdmin());
}

Permission searchUser(const Requester& requester) {
    const GlobalPermissions permissions = requester.globalPermissions();
    // Searching has no right of its own here: either of the two for creating rooms is enough.
    return Permission(permissions.isGranted(GlobalPermission::CanCreatePrivateRoom) ||
                      permissions.isGranted(GlobalPermission::CanCreatePublicRoom));
}

Permission seeOtherUsersPropertiesPersonalDetails(const Requester& requester) {
    return Permission(
        requester.globalPermissions().isGranted(GlobalPermission::CanSeeOtherUsersPropertiesPersonalDetails));
}

Permission renewWebApiAccessToken(const Requester& requester, qint64 targetUserId) {
    if (requester.isActiveAdmin())
        return Permission::granted();
    // Without administrator's rights, both conditions must hold: the token is the requester's own
    // and the permission is granted.
    return Permission(targetUserId == requester.userId() &&
                      requester.globalPermissions().isGranted(GlobalPermission::CanRenewWebApiAccessToken));
}

} // namespace permission_rules
