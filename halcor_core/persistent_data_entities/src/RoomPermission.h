#pragma once

#include <QObject>

// What a member may do in a room. The numbers are stored.
class RoomPermission {
    Q_GADGET

public:
    enum Value {
        CanSendTextMessagesInMainThread = 1,
        CanSendTextMessagesInDiscussion,
        CanEditOrDeleteOwnTextMessagesInMainThread,
        CanEditOrDeleteOwnTextMessagesInDiscussion,
        CanAttachOrDeleteFilesInOwnTextMessagesInMainThread,
        CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion,
        CanSendFilesIntoRoomInMainThread,
        CanSendFilesIntoRoomInDiscussion,
        CanReactToTextMessagesWithEmojiInMainThread,
        CanReactToTextMessagesWithEmojiInDiscussion,
        CanChangePropertiesOfUnrelatedIssues,
        CanRecordMeetings,
        CanUseIntercom,
        CanIntercomListen,
        CanIntercomTalk,
        CanIntercomWatchVideo,
        CanIntercomStreamVideo,
        CanShareScreen,
        CanSendNudge,
        UiCanSeeWhoReadTextMessageInMainThread,
        UiCanSeeWhoReadTextMessageInDiscussion,
        UiCanSeeRoomSidebar,
        CanCreateIssues,
        CanCreateMeetings,
        UiCanSeeUserPresenceStatuses
    };
    Q_ENUM(Value)

    static constexpr int count = UiCanSeeUserPresenceStatuses;
};
