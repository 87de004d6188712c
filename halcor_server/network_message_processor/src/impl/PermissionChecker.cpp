#include "PermissionChecker.h"

#include "AllMessages.h"
#include "AttachmentEngine.h"
#include "AttachmentPermissionRules.h"
#include "AttachmentSet.h"
#include "EngineError.h"
#include "IntercomPermissionRules.h"
#include "MembershipPermissionRules.h"
#include "Requester.h"
#include "RoomPermissionRules.h"
#include "TextMessageEngine.h"
#include "TextMessagePermissionRules.h"
#include "UserPermissionRules.h"
#include "attachment/CreateAttachmentTarget.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace permission_rules;

namespace network_message_processor_impl {

namespace {

using Rule = Permission (*)(const NetworkMessage& message, const Requester& requester);
using RuleTable = QHash<qint16, Rule>; // by message type
using RuleEntry = std::pair<qint16, Rule>;

template <class Message, class Value>
Message messageWith(const Value& (Message::*field)() const);
template <class Message>
Message messageOf(Permission (*rule)(const Requester&, const Message&));

// Asks rule(requester, message.field()...).
template <auto rule, auto field, auto... moreFields>
RuleEntry ask() {
    using Message = decltype(messageWith(field));
    return {Message().type().value(), [](const NetworkMessage& anyMessage, const Requester& requester) {
                const auto& message = static_cast<const Message&>(anyMessage);
                return rule(requester, (message.*field)(), (message.*moreFields)()...);
            }};
}

// Asks rule(requester, message).
template <auto rule>
RuleEntry ask() {
    using Message = decltype(messageOf(rule));
    return {Message().type().value(), [](const NetworkMessage& message, const Requester& requester) {
                return rule(requester, static_cast<const Message&>(message));
            }};
}

template <Permission (*rule)(const Requester& requester)>
Permission askAboutRequester(const NetworkMessage&, const Requester& requester) {
    return rule(requester);
}

Permission everybodyMay(const Requester&) {
    return Permission::granted();
}

Permission pingOverTcp(const Requester&) {
    return Permission::denied(u"Unsupported Protocol"_s);
}

Permission createMessage(const Requester& requester, const CreateTextMessageRequest& request) {
    const bool isComment = TextMessage::isParentTextMessageIdDefined(request.parentTextMessageId());
    // Without a text it is there for the files that will follow.
    if (request.text().isEmpty()) {
        const Permission permission =
            createAttachmentWithNewTextMessage(requester, request.roomId(), isComment);
        if (permission.isDenied())
            return permission;
    }
    return createTextMessage(requester, request.roomId(), isComment, request.textMessageType());
}

Permission updateMessage(const Requester& requester, const UpdateTextMessageRequest& request) {
    const TextMessage textMessage =
        requester.engine()->textMessageEngine()->findTextMessageByTextMessageId(request.textMessageId());
    if (textMessage.isNull())
        return Permission::denied(
            EngineError::msgTextMessageNotFoundByTextMessageId(request.textMessageId()));
    if (textMessage.textMessageType() == request.textMessageType())
        return updateTextMessage(requester, request.textMessageId());
    return updateTextMessage(requester, request.textMessageId(), request.textMessageType());
}

Permission setMessageType(const Requester& requester, const SetTextMessageTypeRequest& request) {
    return updateTextMessage(requester, request.textMessageId(), request.textMessageType());
}

Permission setMeetingTime(const Requester& requester, const SetMeetingDateTimeDurationRequest& request) {
    return updateTextMessage(requester, request.textMessageId());
}

// Strangers to a room would otherwise show up in it.
Permission react(const Requester& requester, const SetTextMessageUserReactionRequest& request) {
    const TextMessage textMessage =
        requester.engine()->textMessageEngine()->findTextMessageByTextMessageId(request.textMessageId());
    if (textMessage.isNull())
        return Permission::granted(); // its handler has an answer to that
    return Permission(requester.roomPermissions(textMessage.roomId())
                          .isGranted(textMessage.isComment()
                                         ? RoomPermission::CanReactToTextMessagesWithEmojiInDiscussion
                                         : RoomPermission::CanReactToTextMessagesWithEmojiInMainThread));
}

// Whoever sees a file may have made its thumbnail.
Permission setThumbnail(const Requester& requester, const SetAttachmentThumbnailRequest& request) {
    const qint64 attachmentId = request.attachmentId();
    if (requester.engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId).isNull())
        return Permission::granted(); // its handler has an answer to that
    return downloadAttachment(requester, attachmentId);
}

// Files that are sent with a message arrive shortly after it.
bool isStillBeingSent(const TextMessage& textMessage) {
    constexpr qint64 MaxAgeInMillis = 15'000;
    const qint64 ageInMillis = QDateTime::currentMSecsSinceEpoch() - textMessage.createdUtcMillis();
    return textMessage.text().isEmpty() || (ageInMillis >= 0 && ageInMillis < MaxAgeInMillis);
}

Permission createAttachment(const Requester& requester, const CreateAttachmentRequest& request) {
    const TextMessage textMessage = createAttachmentTarget(request, requester.userId(), requester.engine());
    if (textMessage.isNull())
        return Permission::denied(
            EngineError::msgTextMessageNotFoundByTextMessageId(request.textMessageId()));
    if (textMessage.userId() == requester.userId() && isStillBeingSent(textMessage))
        return createAttachmentWithNewTextMessage(requester, textMessage.roomId(), textMessage.isComment());
    return createAttachmentForExistingTextMessage(requester, textMessage.textMessageId());
}

// Clients ask for many at once, and some may be gone by then. Whoever may have one of a room may have all.
Permission fetchAttachments(const Requester& requester, const AttachmentsRequest& request) {
    FlatSet<qint64> roomIds;
    for (const Attachment& attachment :
         requester.engine()->attachmentEngine()->attachmentsByAttachmentIds(request.attachmentIds())) {
        if (roomIds.contains(attachment.roomId()))
            continue;
        const Permission permission = downloadAttachment(requester, attachment.attachmentId());
        if (permission.isDenied())
            return permission;
        roomIds.insert(attachment.roomId());
    }
    return Permission::granted();
}

Permission addUserToRoom(const Requester& requester, const AddUserToPublicRoomRequest& request) {
    return addUserToPublicRoom(requester, request.userId(), request.roomId(), false);
}

Permission addUserToRooms(const Requester& requester, const AddUserToPublicRoomsRequest& request) {
    return addUserToPublicRooms(requester, request.userId(), request.roomIds(), false);
}

Permission changeUserStatus(const Requester& requester, const SetUserStatusRequest& request) {
    return setUserStatus(requester, request.userId(), UserStatus::all().list(), request.userStatus());
}

Permission seeUserSessions(const Requester& requester, const UserSessionInfosRequest& request) {
    return Permission(request.userId() == requester.userId() || requester.user().isAdmin());
}

Permission type(const Requester& requester, const TypingStateBroadcast& broadcast) {
    return createTextMessage(requester, broadcast.roomId(), false, TextMessageType::Regular);
}

RuleTable createRules() {
    using Type = NetworkMessageType;
    RuleTable rules{
        ask<&createMessage>(),
        ask<&updateMessage>(),
        ask<&setMessageType>(),
        ask<&setMeetingTime>(),
        ask<&react>(),
        ask<&createAttachment>(),
        ask<&setThumbnail>(),
        ask<&fetchAttachments>(),
        ask<&addUserToRoom>(),
        ask<&addUserToRooms>(),
        ask<&changeUserStatus>(),
        ask<&seeUserSessions>(),
        ask<&type>(),
        ask<&moderatePublicRoom, &RenamePublicRoomRequest::roomId>(),
        ask<&moderatePublicRoom, &SetSpecificRoomPermissionsRequest::roomId>(),
        ask<&moderatePublicRoom, &SetPersonalRoomPermissionsRequest::roomId>(),
        ask<&moderatePublicRoom, &SetAutoAddNewUsersToRoomRequest::roomId>(),
        ask<&moderatePublicRoom, &SetCanUsersSelfAddToRoomRequest::roomId>(),
        ask<&moderatePublicRoom, &SetCanUsersSelfRemoveFromRoomRequest::roomId>(),
        ask<&moderatePublicRoom, &SetRoomPictureRequest::roomId>(),
        ask<&setIssueProperty, &SetIssueAssigneesRequest::textMessageId>(),
        ask<&setIssueProperty, &SetTextMessagePriorityRequest::textMessageId>(),
        ask<&setIssueProperty, &SetIssueTypeRequest::textMessageId>(),
        ask<&setIssueProperty, &SetIssueStatusRequest::textMessageId>(),
        ask<&setRoomPinnedOrArchivedOrMuted, &SetRoomArchivedRequest::roomId>(),
        ask<&setRoomPinnedOrArchivedOrMuted, &SetRoomPinnedRequest::roomId>(),
        ask<&setRoomPinnedOrArchivedOrMuted, &SetRoomNotificationsMutedRequest::roomId>(),
        ask<&readRoomContent, &AttachmentPagesRequest::roomId>(),
        ask<&readRoomContent, &LatestTextMessagesInRoomRequest::roomId>(),
        ask<&readRoomContent, &TextMessagesInRoomRequest::roomId>(),
        ask<&deleteRoom, &DeleteRoomRequest::roomId>(),
        ask<&deleteRoom, &ClearChatHistoryRequest::roomId>(),
        ask<&clonePublicRoom, &ClonePublicRoomRequest::roomIdToBeCloned>(),
        ask<&createPrivateRoom, &CreatePrivateRoomRequest::userId>(),
        ask<&removeUserFromPublicRoom, &RemoveUserFromPublicRoomRequest::userId,
            &RemoveUserFromPublicRoomRequest::roomId>(),
        ask<&setPublicRoomModerator, &SetPublicRoomModeratorRequest::roomId,
            &SetPublicRoomModeratorRequest::targetUserId, &SetPublicRoomModeratorRequest::isModerator>(),
        ask<&uploadAttachment, &AppendAttachmentChunkRequest::attachmentId>(),
        ask<&uploadAttachment, &UpdateAttachmentStateRequest::attachmentId>(),
        ask<&uploadAttachment, &SetAttachmentFileChecksumRequest::attachmentId>(),
        ask<&downloadAttachment, &AttachmentChunkRequest::attachmentId>(),
        ask<&downloadAttachment, &AttachmentThumbnailRequest::attachmentId>(),
        ask<&renameOrDeleteAttachment, &RenameAttachmentRequest::attachmentId>(),
        ask<&renameOrDeleteAttachment, &DeleteAttachmentRequest::attachmentId>(),
        ask<&moveAttachmentToAnotherTextMessage,
            &MoveAttachmentToAnotherTextMessageRequest::attachmentIdToBeMoved,
            &MoveAttachmentToAnotherTextMessageRequest::textMessageIdToMoveInto>(),
        ask<&deleteTextMessage, &DeleteTextMessageRequest::textMessageId>(),
        ask<&updateUserProfile, &SetUserProfileFieldsRequest::userId>(),
        ask<&updateUserProfile, &SetUserPictureRequest::userId>(),
        ask<&renewWebApiAccessToken, &RenewWebApiAccessTokenRequest::targetUserId>(),
        ask<&setUserPassword, &SetUserPasswordRequest::userId>(),
        ask<&setUserAdminRole, &SetUserAdminRoleRequest::userId, &SetUserAdminRoleRequest::isAdmin>(),
        ask<&call, &StartCallRequest::roomId>(),
        ask<&call, &AcceptCallRequest::roomId>(),
        ask<&sendNudge, &SendNudgeRequest::roomId>(),
        ask<&shareScreen, &SendScreenVideoFrameRequest::roomId>(),
        {Type::CreatePublicRoomRequest, &askAboutRequester<&createPublicRoom>},
        {Type::SearchUserRequest, &askAboutRequester<&searchUser>},
        {Type::UdpPingRequest, &askAboutRequester<&pingOverTcp>},
    };

    for (const Type::Value type : {
             Type::CreateUserRequest,
             Type::SetUserNameRequest,
             Type::ServerHealthRequest,
             Type::SimulateServerCrashRequest,
             Type::SetBasicGlobalPermissionsRequest,
             Type::ServerCrashReportsRequest,
             Type::DeleteServerCrashReportsRequest,
             Type::SetBasicPublicRoomPermissionsRequest,
             Type::SetPersonalGlobalPermissionsRequest,
             Type::ForceUserToChangeItsPasswordRequest,
             Type::SetBasicPrivateRoomPermissionsRequest,
             Type::DirectoryServerOptionsRequest,
             Type::SetDirectoryServerOptionsRequest,
             Type::ServerPushNotificationOptionsRequest,
             Type::SetServerPushNotificationOptionsRequest,
             Type::TestPushNotificationRequest,
             Type::SmtpServerOptionsRequest,
             Type::SetSmtpServerOptionsRequest,
             Type::SendTestEmailRequest,
             Type::UserSelfRegistrationOptionsRequest,
             Type::SetUserSelfRegistrationOptionsRequest,
             Type::ImportUsersRequest,
             Type::ClearStorageCacheRequest,
             Type::WebClientOptionsRequest,
             Type::SetWebClientOptionsRequest,
             Type::ResetServerIdRequest,
         })
        rules.insert(type, &askAboutRequester<&adminAction>);

    for (const Type::Value type : {
             Type::SetUserSessionDiagnosticSettingsRequest,
             Type::PresenceStatusesRequest,
             Type::UserPicturesChecksumRequest,
             Type::UserPictureRequest,
             Type::AttachmentChecksumCalculationProgressBroadcast,
             Type::CameraSnapshotBroadcast,
             Type::TextMessageSummaryChecksumsRequest,
             Type::TextMessagePagesRequest,
             Type::TextMessageIdToLastModifiedRequest,
             Type::AttachmentSummaryChecksumsRequest,
             Type::AttachmentIdToLastModifiedRequest,
             Type::AttachmentFileInfoRequest,
             Type::UsersToRoomsChartRequest,
             Type::RoomsByRoomIdsRequest,
             Type::UsersByUserIdsRequest,
             Type::TextMessagesRequest,
             Type::NotifyScreenSharingFinishedCommand,
             Type::UserIntercomSummariesRequest,
             Type::PingScoresRequest,
             Type::PingTimesRequest,
             Type::LogoutRequest,
             Type::TransmitSvcVideoFrameRequest,
             Type::SvcVideoFrameEventConfirmationCommand,
             Type::RemoteUserInputEvent,
             Type::UserThumbnailsRequest,
             Type::IsUserNameAvailableRequest,
             Type::SetVoIPDeviceTokenRequest,
             Type::SetTextMessagesReadTimestampsRequest,
             Type::SetPushNotificationEncryptionKeyRequest,
             Type::BasicGlobalPermissionsRequest,
             Type::SendInviteRequest,
             Type::AcceptInviteRequest,
             Type::DeclineInviteRequest,
             Type::SetRemoteControlEnabledRequest,
             Type::SetIdleStateRequest,
             Type::SetPresenceStatusRequest,
             Type::SetUserIntercomSummaryRequest,
             Type::DeleteUserSessionRequest,
             Type::BasicPublicRoomPermissionsRequest,
             Type::BasicPrivateRoomPermissionsRequest,
             Type::KeyFrameForScreenSharingRequiredRequest,
             Type::TransmitVideoFrameRequest,
             Type::TextMessageBundleRequest,
             Type::SetUserPushNotificationOptionsRequest,
             Type::SetClientDeviceTokenRequest,
             Type::FirebaseOptionsRequest,
             Type::RoomPicturesChecksumRequest,
             Type::RoomPictureRequest,
             Type::EndCallRequest,
         })
        rules.insert(type, &askAboutRequester<&everybodyMay>);
    return rules;
}

} // namespace

Permission PermissionChecker::checkPermission(const NetworkMessage& message, const Requester& requester) {
    static const RuleTable rules = createRules();
    if (const Rule rule = rules.value(message.type().value()))
        return rule(message, requester);
    const QString text = "Unexpected NetworkMessage: "_L1 + message.toLogString();
    qWarning() << text;
    return Permission::denied("PermissionManager: "_L1 + text);
}

} // namespace network_message_processor_impl
