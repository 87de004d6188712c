#pragma once

#include "GlobalPermission.h"
#include "PermissionRecord.h"
#include "PermissionsChain.h"

// The states of a user's permissions on the server as a whole.
class GlobalPermissions : public PermissionRecord<GlobalPermissions, GlobalPermission> {
public:
    using PermissionRecord::fromByteArray;
    static bool fromByteArray(const QByteArray& bytes, GlobalPermissions* permissions);

    // Old databases hold two Bools, one for each kind of room that the user may create.
    static bool tryFromOldByteArrayFormat(const QByteArray& bytes, GlobalPermissions* permissions);

    QString toString() const;
};

using GlobalPermissionsChain = PermissionsChain<GlobalPermissions>;
