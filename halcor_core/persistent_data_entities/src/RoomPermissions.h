#pragma once

#include "PermissionRecord.h"
#include "PermissionsChain.h"
#include "RoomPermission.h"

// The states of a member's permissions in a room.
class RoomPermissions : public PermissionRecord<RoomPermissions, RoomPermission> {
public:
    PermissionState canSendTextMessages(bool inDiscussion) const;
    PermissionState canEditOrDeleteOwnTextMessages(bool inDiscussion) const;
    PermissionState canAttachOrDeleteFilesInOwnTextMessages(bool inDiscussion) const;
    PermissionState canSendFilesIntoRoom(bool inDiscussion) const;

    QString toString() const;
};

using RoomPermissionsChain = PermissionsChain<RoomPermissions>;
