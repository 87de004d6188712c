/*
 * Reads server-wide permissions from either of two stored formats and prints their states. The old
 * format is tried first, and bytes that do not fit it go to PermissionRecord.
 */
#include "GlobalPermissions.h"

#include "ToStringHelper.h"

using namespace Qt::StringLiterals;

bool GlobalPermissions::fromByteArray(const QByteArray& bytes, GlobalPermissions* permissions) {
    return tryFromOldByteArrayFormat(bytes, permissions) ||
           PermissionRecord::fromByteArray(bytes, permissions);
}

bool GlobalPermissions::tryFromOldByteArrayFormat(const QByteArray& bytes, GlobalPermissions* permissions) {
    ArgList args;
    bool canCreatePrivateRoom = false;
    bool canCreatePublicRoom = false;
    // Nothing is written to the result until both flags are read, so a failed try leaves it
    // untouched for the other format.
    if (!ArgList::fromByteArray(bytes, &args) || !args.getBool(0, &canCreatePrivateRoom) ||
        !args.getBool(1, &canCreatePublicRoom))
        return false;

    *permissions = allGranted();
    // Permissions that the old format does not know stay granted. Stored flags true and false deny
    // CanCreatePublicRoom alone.
    if (!canCreatePrivateRoom)
        permissions->setState(GlobalPermission::CanCreatePrivateRoom, PermissionState::Denied);
    if (!canCreatePublicRoom)
        permissions->setState(GlobalPermission::CanCreatePublicRoom, PermissionState::Denied);
    return true;
}

QString GlobalPermissions::toString() const {
    ToStringHelper helper = ToStringHelper::forMethod(Q_FUNC_INFO);
    // This relies on the enum running from 1 to count without gaps.
    for (int number = 1; number <= GlobalPermission::count; ++number) {
        const auto permission = GlobalPermission::Value(number);
        helper.append(QString(memberName(permission) + ".name()"_L1), state(permission));
    }
    return helper.toString();
}
