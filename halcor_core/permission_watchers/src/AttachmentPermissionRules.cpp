/*
 * Decides whether a requester may create, upload, download, rename, delete or move files attached
 * to text messages. Rules that start from an attachment or message id look the record up first and
 * deny with a not-found answer if it is missing. Downloading takes no more than membership of the
 * room, while changes are tied to the author of the message, with exceptions for active
 * administrators and room moderators. Moving a file and downloading several are composed from the
 * single rules, so a change to those carries over.
 */
#include "AttachmentPermissionRules.h"

#include "Attachment.h"
#include "Requester.h"
#include "RuleRecords.h"
#include "TextMessage.h"
#include "TextMessagePermissionRules.h"

using namespace Qt::StringLiterals;

namespace permission_rules {

Permission createAttachmentWithNewTextMessage(const Requester& requester, qint64 roomId, Flag inDiscussion) {
    if (requester.membership(roomId).isNull())
        return membershipNotFound(requester.userId(), roomId);
    // fromState grants on Granted alone, so a state that is still inherited counts as a denial.
    return Permission::fromState(requester.roomPermissions(roomId).canSendFilesIntoRoom(inDiscussion));
}

Permission createAttachmentForExistingTextMessage(const Requester& requester, qint64 textMessageId) {
    const TextMessage textMessage = findTextMessage(requester, textMessageId);
    if (textMessage.isNull())
        return textMessageNotFound(textMessageId);
    // Membership comes before the shortcut for administrators and moderators, so an administrator
    // outside the room is denied here as well.
    if (requester.membership(textMessage.roomId()).isNull())
        return membershipNotFound(requester.userId(), textMessage.roomId());
    // This must precede the owner check, because it lets moderators attach files to messages of
    // others.
    if (requester.isActiveAdminOrRoomModerator(textMessage.roomId()))
        return Permission::granted();
    if (textMessage.userId() != requester.userId())
        return Permission::denied(u"Requester is not the owner of this text message"_s);
    // Adding a file changes the message, so the author needs the right to update it on top of the
    // right to attach files. The inner reason is replaced by one that fits the attachment.
    if (updateTextMessage(requester, textMessageId).isDenied())
        return Permission::denied(u"Since there is no permission to update a text message, "
                                  "there is no permission to add an attachment to it."_s);
    const RoomPermissions permissions = requester.roomPermissions(textMessage.roomId());
    return Permission::fromState(
        permissions.canAttachOrDeleteFilesInOwnTextMessages(textMessage.isComment()));
}

Permission uploadAttachment(const Requester& requester, qint64 attachmentId) {
    const Attachment attachment = findAttachment(requester, attachmentId);
    if (attachment.isNull())
        return attachmentNotFound(attachmentId);
    const TextMessage textMessage = findTextMessage(requester, attachment.textMessageId());
    if (textMessage.isNull())
        return textMessageNotFound(attachment.textMessageId());
    const RoomPermissions permissions = requester.roomPermissions(attachment.roomId());
    const bool inDiscussion = textMessage.isComment();
    // Either right is enough: the two create rules above ask for one each, and an upload may
    // follow either of them.
    const bool maySendFiles =
        permissions.canAttachOrDeleteFilesInOwnTextMessages(inDiscussion) == PermissionState::Granted ||
        permissions.canSendFilesIntoRoom(inDiscussion) == PermissionState::Granted;
    // Everybody takes the file for the author's.
    return Permission(maySendFiles && (textMessage.userId() == requester.userId() ||
                                       requester.isActiveAdminOrRoomModerator(textMessage.roomId())));
}

Permission downloadAttachment(const Requester& requester, qint64 attachmentId) {
    const Attachment attachment = findAttachment(requester, attachmentId);
    if (attachment.isNull())
        return attachmentNotFound(attachmentId);
    if (requester.membership(attachment.roomId()).isNull())
        return membershipNotFound(requester.userId(), attachment.roomId());
    return Permission::granted();
}

// Stops at the first denial and returns it with its reason: if 7 is denied among 3, 7 and 9, then
// 9 is not looked up. An empty set is granted.
Permission downloadAttachments(const Requester& requester, const FlatSet<qint64>& attachmentIds) {
    for (const qint64 attachmentId : attachmentIds) {
        const Permission permission = downloadAttachment(requester, attachmentId);
        if (permission.isDenied())
            return permission;
    }
    return Permission::granted();
}

Permission renameOrDeleteAttachment(const Requester& requester, qint64 attachmentId) {
    const Attachment attachment = findAttachment(requester, attachmentId);
    if (attachment.isNull())
        return attachmentNotFound(attachmentId);
    const TextMessage textMessage = findTextMessage(requester, attachment.textMessageId());
    if (textMessage.isNull())
        return textMessageNotFound(attachment.textMessageId());
    if (requester.isActiveAdminOrRoomModerator(textMessage.roomId()))
        return Permission::granted();
    if (textMessage.userId() != requester.userId())
        return Permission::denied(u"The requester user is not the owner of this attachment"_s);
    // The thread matters: a comment is judged by the discussion right, any other message by the
    // main thread right.
    const RoomPermissions permissions = requester.roomPermissions(attachment.roomId());
    return Permission::fromState(
        permissions.canAttachOrDeleteFilesInOwnTextMessages(textMessage.isComment()));
}

Permission moveAttachmentToAnotherTextMessage(const Requester& requester, qint64 attachmentId,
                                              qint64 targetTextMessageId) {
    // Moving counts as removing the file from its message and adding it to the target, so both
    // rights are needed. Wrapping the result in a bool drops the reasons, and a denial here
    // carries none.
    return Permission(renameOrDeleteAttachment(requester, attachmentId).isGranted() &&
                      createAttachmentForExistingTextMessage(requester, targetTextMessageId).isGranted());
}

} // namespace permission_rules
