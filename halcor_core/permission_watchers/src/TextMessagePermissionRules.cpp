/*
 * Decides who may create, edit, delete or retype text messages and set the properties of issues.
 * Creating asks first for what the type needs, then for the right to send; changing asks for an
 * active administrator, a moderator of the room, or the author with the right to edit. Rules that
 * start from a message id find the message first and take the room from it.
 */
#include "TextMessagePermissionRules.h"

#include "Requester.h"
#include "RuleRecords.h"
#include "TextMessage.h"

using namespace Qt::StringLiterals;

namespace permission_rules {

namespace {

// What messages of a type need beyond what every message needs.
Permission createTextMessageOfType(const Requester& requester, qint64 roomId, Flag inDiscussion,
                                   const TextMessageType& type) {
    if (type == TextMessageType::Meeting)
        return createMeetings(requester, roomId, inDiscussion);
    if (type == TextMessageType::Issue)
        return createIssues(requester, roomId);
    return Permission::granted();
}

Permission updateOrDeleteTextMessage(const Requester& requester, const TextMessage& textMessage) {
    // Asked before ownership, so administrators and moderators may change other people's messages
    // and need no edit right for their own.
    if (requester.isActiveAdminOrRoomModerator(textMessage.roomId()))
        return Permission::granted();
    if (textMessage.userId() != requester.userId())
        return Permission::denied(u"Requester is not the owner of this text message"_s);
    const RoomPermissions permissions = requester.roomPermissions(textMessage.roomId());
    // A comment is judged by the right for discussions, another message by the one for the main
    // thread.
    return Permission::fromState(permissions.canEditOrDeleteOwnTextMessages(textMessage.isComment()));
}

} // namespace

Permission createTextMessage(const Requester& requester, qint64 roomId, Flag inDiscussion,
                             const TextMessageType& type) {
    // The type goes first, so that its reason is the one returned: a meeting in a discussion gets
    // the text on meetings even if sending is denied too.
    const Permission ofType = createTextMessageOfType(requester, roomId, inDiscussion, type);
    if (ofType.isDenied())
        return ofType;
    return Permission::fromState(requester.roomPermissions(roomId).canSendTextMessages(inDiscussion));
}

Permission createIssues(const Requester& requester, qint64 roomId) {
    return Permission(requester.roomPermissions(roomId).isGranted(RoomPermission::CanCreateIssues));
}

Permission createMeetings(const Requester& requester, qint64 roomId, Flag inDiscussion) {
    if (inDiscussion)
        return Permission::denied(u"Creating meetings in discussion is forbidden"_s);
    return Permission(requester.roomPermissions(roomId).isGranted(RoomPermission::CanCreateMeetings));
}

Permission updateTextMessage(const Requester& requester, qint64 textMessageId,
                             const std::optional<TextMessageType>& newType) {
    const TextMessage textMessage = findTextMessage(requester, textMessageId);
    if (textMessage.isNull())
        return textMessageNotFound(textMessageId);
    // An empty newType equals no type, so a plain edit passes this check and skips the next. For a
    // message of type Issue, newType Issue is denied here, while Meeting goes on to
    // createMeetings().
    if (newType == textMessage.textMessageType())
        return Permission::denied(u"Text message is already has the same text message type"_s);
    if (newType) {
        // Administrators and moderators have to pass this too, since their shortcut comes only in
        // the last step.
        const Permission ofType =
            createTextMessageOfType(requester, textMessage.roomId(), textMessage.isComment(), *newType);
        if (ofType.isDenied())
            return ofType;
    }
    return updateOrDeleteTextMessage(requester, textMessage);
}

Permission deleteTextMessage(const Requester& requester, qint64 textMessageId) {
    const TextMessage textMessage = findTextMessage(requester, textMessageId);
    if (textMessage.isNull())
        return textMessageNotFound(textMessageId);
    return updateOrDeleteTextMessage(requester, textMessage);
}

Permission setIssueProperty(const Requester& requester, qint64 textMessageId) {
    const TextMessage textMessage = findTextMessage(requester, textMessageId);
    if (textMessage.isNull())
        return textMessageNotFound(textMessageId);
    if (requester.user().isNull())
        return userNotFound(requester.userId());
    // Without a membership even an active administrator is denied here, though deleteTextMessage()
    // grants them.
    if (requester.membership(textMessage.roomId()).isNull())
        return membershipNotFound(requester.userId(), textMessage.roomId());

    // Only a grant counts; a denial is dropped, as the conditions below may still grant. Coming
    // before the type check, the grant also holds for messages that aren't issues.
    if (updateOrDeleteTextMessage(requester, textMessage).isGranted())
        return Permission::granted();
    if (textMessage.textMessageType() != TextMessageType::Issue)
        return Permission::denied(u"Issue expected"_s);
    // An author gets this far only when editing own messages is denied, and may still set the
    // properties of the issue, as may its assignees.
    if (textMessage.userId() == requester.userId() ||
        textMessage.properties().issueAssignees().contains(requester.userId()))
        return Permission::granted();
    return Permission(requester.roomPermissions(textMessage.roomId())
                          .isGranted(RoomPermission::CanChangePropertiesOfUnrelatedIssues));
}

} // namespace permission_rules
