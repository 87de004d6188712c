#include "RoomPermissions.h"

#include "ToStringHelper.h"

PermissionState RoomPermissions::canSendTextMessages(bool inDiscussion) const {
    return state(inDiscussion ? RoomPermission::CanSendTextMessagesInDiscussion
                              : RoomPermission::CanSendTextMessagesInMainThread);
}

PermissionState RoomPermissions::canEditOrDeleteOwnTextMessages(bool inDiscussion) const {
    return state(inDiscussion ? RoomPermission::CanEditOrDeleteOwnTextMessagesInDiscussion
                              : RoomPermission::CanEditOrDeleteOwnTextMessagesInMainThread);
}

PermissionState RoomPermissions::canAttachOrDeleteFilesInOwnTextMessages(bool inDiscussion) const {
    return state(inDiscussion ? RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion
                              : RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread);
}

PermissionState RoomPermissions::canSendFilesIntoRoom(bool inDiscussion) const {
    return state(inDiscussion ? RoomPermission::CanSendFilesIntoRoomInDiscussion
                              : RoomPermission::CanSendFilesIntoRoomInMainThread);
}

QString RoomPermissions::toString() const {
    ToStringHelper helper = ToStringHelper::forMethod(Q_FUNC_INFO);
    for (int number = 1; number <= RoomPermission::count; ++number) {
        const auto permission = RoomPermission::Value(number);
        helper.append(memberName(permission), state(permission).value());
    }
    return helper.toString();
}
