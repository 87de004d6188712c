/*
 * Asks PermissionChecker whether given users may send given requests, and compares its answers,
 * refusal reasons included, with expected text. The smaller tests share an engine that is rebuilt
 * around each of them; they deny single permissions and read the answer ann gets. The large test
 * builds its own Scene, in which four users belong to a public room and a stranger doesn't, and
 * writes the answers for all five as one short string. It first goes through hand-written rows for
 * requests whose answer depends on their content, noting their types. Then it walks through the
 * complete list of message types and holds those without a row to a general rule. Requests are
 * judged here but never carried out.
 */
#include "PermissionChecker.h"
#include "AllMessages.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "Room.h"
#include "RoomEngine.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

// The message list calls the macro once per type, so a type added to that list turns up here by
// itself. Each object is default-constructed, which means that every message type needs a
// constructor without arguments.
QList<QSharedPointer<const NetworkMessage>> oneMessageOfEachType() {
    return {
#define MESSAGE(number, Name, compression) QSharedPointer<const Name>::create(),
        HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE)
#undef MESSAGE
    };
}

// A public room and what is in it. Ids of different things differ, so that none can pass for another.
struct Scene {
    // The members declared further down are initialised before this body runs, so the users,
    // rooms, message and attachment exist already and are only adjusted here.
    Scene() {
        // Takes the permissions in force and changes one, so that the others stay as the engine
        // set them up. This denial is server-wide and hits the moderator too: the screen sharing
        // row expects "A" alone.
        RoomPermissions basic = engine->serverPropertyEngine()->basicPublicRoomPermissions();
        basic.setState(RoomPermission::CanShareScreen, PermissionState::Denied);
        engine->serverPropertyEngine()->setBasicPublicRoomPermissions(basic);
        // With this denied, the owner can't renew even their own token, which leaves "A" in that
        // row instead of "AO".
        GlobalPermissions global = engine->serverPropertyEngine()->basicGlobalPermissions();
        global.setState(GlobalPermission::CanRenewWebApiAccessToken, PermissionState::Denied);
        engine->serverPropertyEngine()->setBasicGlobalPermissions(global);

        // The moderator joined the room as a plain member through addRoom; this update is what
        // sets them apart from the owner and the member.
        UserToRoomRelationProperties moderation;
        moderation.setModerator(true);
        engine->userToRoomRelationEngine()->updateUserToRoomRelation(
            UserToRoomRelation(moderator, room, moderation));

        // These denials belong to the one room, unlike the server-wide one above. The rows for
        // files and nudges expect "AM": the moderator gets past them, while the owner and the
        // member don't.
        RoomPermissions specific;
        for (const auto permission :
             {RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread,
              RoomPermission::CanSendFilesIntoRoomInMainThread, RoomPermission::CanSendNudge})
            specific.setState(permission, PermissionState::Denied);
        // The changes are made on local objects and take effect through updateRoom at the end.
        Room restricted = engine->roomEngine()->findRoomByRoomId(room);
        RoomProperties properties = restricted.properties();
        properties.setSpecificRoomPermissions(specific);
        restricted.setProperties(properties);
        engine->roomEngine()->updateRoom(restricted);

        // The owner's message becomes an issue with the member as assignee. The rows that change
        // issue fields or update the text rely on this type.
        TextMessage issue = engine->textMessageEngine()->findTextMessageByTextMessageId(message);
        issue.setTextMessageType(TextMessageType::Issue);
        issue.mutableProperties().setIssueAssignees({member});
        engine->textMessageEngine()->updateTextMessage(issue);
    }

    // The initials of those who may, then why the stranger may not.
    QString decide(const NetworkMessage& request) const {
        // Builds strings such as "AMOB" or "AM UserToRoomRelation not found by ...". Reasons given
        // to the first four are dropped, so a row can't tell why one of them was refused, just
        // that the initial is missing.
        QString text;
        // The order of this list is the order of the initials, so rows have to be written as
        // "AOB", not "ABO".
        for (const auto& [initial, userId] : {std::pair('A', admin), std::pair('M', moderator),
                                              std::pair('O', owner), std::pair('B', member)}) {
            if (PermissionChecker::checkPermission(request, Requester(userId, engine.get())).isGranted())
                text += QLatin1Char(initial);
        }
        // The stranger ends the string in one of three ways: "S" when granted, nothing when
        // refused without a reason, or a space and the reason. A row of plain "AM" therefore still
        // says that the stranger was refused.
        const Permission strangers =
            PermissionChecker::checkPermission(request, Requester(stranger, engine.get()));
        return text + (strangers.isGranted()                ? u"S"_s
                       : strangers.denialReason().isEmpty() ? QString()
                                                            : u' ' + strangers.denialReason());
    }

    // Adds things until one gets an id above the limit and returns that id. It relies on ids that
    // grow, or it would not end. With ids counting from 1 and a limit of 10, it adds eleven things
    // and returns 11; the ten before it stay in the engine.
    template <class AddOne>
    static qint64 idAbove(qint64 limit, AddOne addOne) {
        qint64 id = addOne();
        while (id <= limit)
            id = addOne();
        return id;
    }

    // Members are initialised in the order of declaration, and each one below uses some above it:
    // the users need the engine, the room needs the users, the message needs the owner and the
    // room, the attachment needs the message. Moving one up would make it read ids that aren't set
    // yet.
    EngineFixture engine;
    const qint64 admin = engine.addUser(u"admin"_s, true);
    const qint64 moderator = engine.addUser(u"moderator"_s);
    const qint64 owner = engine.addUser(u"owner"_s);
    const qint64 member = engine.addUser(u"member"_s);
    const qint64 stranger = engine.addUser(u"stranger"_s);
    // The limits 10, 20 and 30 keep the kinds apart. If each kind counts from 1, the users get 1
    // to 5, this room 11, the private room 12, the message 21 and the attachment 31, so a checker
    // that mixed up two ids would give a wrong answer.
    const qint64 room = idAbove(10, [this] {
        return engine.addRoom(RoomType::Public, {admin, moderator, owner, member});
    });
    // The admin and the moderator are left out on purpose of the rows: the admin may act on this
    // room without being in it, the moderator of the other room may not.
    const qint64 privateRoom = engine.addRoom(RoomType::Private, {owner, member});
    const qint64 message = idAbove(20, [this] { return engine.addTextMessage(owner, room); });
    const qint64 attachment = idAbove(30, [this] { return engine.addAttachment(message); });
};

} // namespace

// The rules have tests of their own; these are about what they are asked.
class PermissionCheckerTest : public QObject {
    Q_OBJECT

    std::unique_ptr<EngineFixture> m_engine;
    // Lives longer than the engine: init creates it first and cleanup drops it last.
    std::unique_ptr<LogCapture> m_log;
    qint64 m_ann = 0;
    qint64 m_bob = 0;
    qint64 m_roomId = 0;

    // Gives the whole sentence, not just the reason: "Permission granted.", "Permission denied."
    // or "Permission denied: " with the reason after it.
    QString answer(const NetworkMessage& message, qint64 userId) const {
        return PermissionChecker::checkPermission(message, Requester(userId, m_engine->get())).displayText();
    }
    // Starts from the current permissions, so that several calls in one test add up instead of
    // undoing each other. It applies to public rooms server-wide.
    void deny(RoomPermission::Value permission) const {
        RoomPermissions permissions = m_engine->get()->serverPropertyEngine()->basicPublicRoomPermissions();
        permissions.setState(permission, PermissionState::Denied);
        m_engine->get()->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions);
    }

private Q_SLOTS:
    // Qt Test runs this before each test slot and cleanup after it, so a permission denied in one
    // test is back in the next.
    void init() {
        m_log = std::make_unique<LogCapture>();
        m_engine = std::make_unique<EngineFixture>();
        // The admin has a room apart, which leaves ann and bob as the two users put into the room
        // under test.
        m_engine->addRoom(RoomType::Public, {m_engine->addUser(u"admin"_s, true)});
        m_ann = m_engine->addUser(u"ann"_s);
        m_bob = m_engine->addUser(u"bob"_s);
        m_roomId = m_engine->addRoom(RoomType::Public, {m_ann, m_bob});
    }
    void cleanup() {
        m_engine.reset();
        m_log.reset();
    }

    // A message without text is judged as one that is going to carry files. Files are denied in
    // the main thread and text in discussions, so each of the two denials can show up in a
    // different case.
    void messagesWithoutTextAreForFiles() {
        deny(RoomPermission::CanSendFilesIntoRoomInMainThread);
        deny(RoomPermission::CanSendTextMessagesInDiscussion);
        const auto create = [this](qint64 parentId, const QString& text) {
            return answer(CreateTextMessageRequest(1, m_roomId, parentId, TextMessageType::Regular,
                                                   TextMarkupType::TextPlain, text, QByteArray()),
                          m_ann);
        };
        // Parent 0 is the main thread, where text is still allowed. The same request with an empty
        // text falls under the denied file permission, and with parent 5 it counts as part of a
        // discussion, where text is denied.
        QCOMPARE(create(0, u"text"_s), u"Permission granted."_s);
        QCOMPARE(create(0, QString()), u"Permission denied."_s);
        QCOMPARE(create(5, u"text"_s), u"Permission denied."_s);
    }

    // Attaching to one's own messages is denied, so what is granted below comes from the message
    // being new. The steps have to stay in this order, because the answer for id -1 changes with
    // the messages added so far.
    void filesMayFollowANewMessage() {
        deny(RoomPermission::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread);
        const qint64 now = QDateTime::currentMSecsSinceEpoch();
        const auto attachTo = [this](qint64 textMessageId) {
            return answer(CreateAttachmentRequest(1, m_roomId, textMessageId, u"file"_s, 5), m_ann);
        };
        // An id of -1 names no message itself; the checker looks for one. Ann has written nothing
        // yet, so it finds none and says so.
        QCOMPARE(attachTo(-1), u"Permission denied: TextMessage not found by textMessageId=-1."_s);
        // Twenty seconds is too old and five seconds, further down, is new enough; the limit lies
        // somewhere between. Once this message exists, -1 gets the same plain refusal as its real
        // id.
        const qint64 old = m_engine->addTextMessage(m_ann, m_roomId, 0, now - 20'000);
        QCOMPARE(attachTo(old), u"Permission denied."_s);
        QCOMPARE(attachTo(-1), u"Permission denied."_s);
        const qint64 fresh = m_engine->addTextMessage(m_ann, m_roomId, 0, now - 5'000);
        QCOMPARE(attachTo(fresh), u"Permission granted."_s);
        QCOMPARE(attachTo(-1), u"Permission granted."_s);
        // Bob's message is as new as can be, so its age can't be the cause of the refusal. The
        // reason given is the owner.
        const qint64 foreign = m_engine->addTextMessage(m_bob, m_roomId, 0, now);
        QCOMPARE(attachTo(foreign), u"Permission denied: Requester is not the owner of this text message."_s);
    }

    // Ann may edit her own message as long as it stays regular. Turning it into an issue needs the
    // permission to create issues as well, which is denied here.
    void newTypesNeedTheirOwnPermission() {
        deny(RoomPermission::CanCreateIssues);
        const qint64 messageId = m_engine->addTextMessage(m_ann, m_roomId);
        const auto update = [this](qint64 textMessageId, const TextMessageType& type) {
            return answer(UpdateTextMessageRequest(1, textMessageId, type, TextMarkupType::TextPlain,
                                                   u"new"_s, QByteArray()),
                          m_ann);
        };
        QCOMPARE(update(messageId, TextMessageType::Regular), u"Permission granted."_s);
        QCOMPARE(update(messageId, TextMessageType::Issue), u"Permission denied."_s);
        QCOMPARE(update(99, TextMessageType::Regular),
                 u"Permission denied: TextMessage not found by textMessageId=99."_s);
    }

    void decidesEveryType() {
        using Type = NetworkMessageType;
        // Types that nobody but an admin may send, whatever they contain. They are checked by the
        // loop at the end with default-constructed requests; a type that also has a row of its own
        // would be skipped there.
        const FlatSet<qint16> forAdmins{Type::CreateUserRequest,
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
                                        Type::ResetServerIdRequest};

        // One Scene does for all the rows, since even the requests that delete something are
        // merely judged and leave it as it is.
        const Scene scene;
        const qint64 room = scene.room;
        const qint64 message = scene.message;
        const qint64 attachment = scene.attachment;
        // The expected reasons begin with a space because decide puts one between the initials and
        // the reason.
        const QString notMember =
            u" UserToRoomRelation not found by userId=%1 and roomId=%2."_s.arg(scene.stranger).arg(room);
        const QString notOwner = u" Requester is not the owner of this text message"_s;
        const QString notOwnerOfFile = u" The requester user is not the owner of this attachment"_s;

        // Types that have at least one row, so that the loop at the end passes over them.
        FlatSet<qint16> byContent;
        // QCOMPARE normally returns from the function it stands in, here the lambda, so the rows
        // after a failed one still run. The type name on both sides shows which request has
        // failed.
        const auto check = [&](const NetworkMessage& request, const QString& expected) {
            byContent.insert(request.type().value());
            QCOMPARE(request.type().name() + u": "_s + scene.decide(request),
                     request.type().name() + u": "_s + expected);
        };

        check(RenamePublicRoomRequest(1, room, u"name"_s), u"AM"_s + notMember);
        check(SetSpecificRoomPermissionsRequest(1, room, RoomPermissions()), u"AM"_s + notMember);
        check(SetPersonalRoomPermissionsRequest(1, scene.owner, room, RoomPermissions()),
              u"AM"_s + notMember);
        check(SetAutoAddNewUsersToRoomRequest(1, room, true), u"AM"_s + notMember);
        check(SetCanUsersSelfAddToRoomRequest(1, room, true), u"AM"_s + notMember);
        check(SetCanUsersSelfRemoveFromRoomRequest(1, room, true), u"AM"_s + notMember);
        check(SetRoomPictureRequest(1, room, QByteArray(), RoomPictureProperties()), u"AM"_s + notMember);
        check(SetPublicRoomModeratorRequest(1, room, scene.owner, true), u"AM"_s + notMember);
        // The user to be added is the stranger, so this also covers strangers who try to let
        // themselves in: they are refused, without a reason.
        check(AddUserToPublicRoomRequest(1, scene.stranger, room), u"AM"_s);
        check(AddUserToPublicRoomsRequest(1, scene.stranger, {room}), u"AM"_s);
        // The member may leave the room, but the owner, who is just another user in it, may not
        // remove them: "AMB", not "AMOB".
        check(RemoveUserFromPublicRoomRequest(1, scene.member, room), u"AMB"_s);
        check(SetRoomArchivedRequest(1, room, true), u"AMOB"_s);
        check(SetRoomPinnedRequest(1, room, true), u"AMOB"_s);
        check(SetRoomNotificationsMutedRequest(1, room, true), u"AMOB"_s);
        check(CreatePublicRoomRequest(1, u"name"_s), u"AMOBS"_s);
        check(ClonePublicRoomRequest(1, room, u"name"_s), u"AMOB"_s + notMember);
        // The stranger asks for a chat with the stranger here, hence a reason that the other four
        // don't get.
        check(CreatePrivateRoomRequest(1, scene.stranger), u"AMOB Private chat with yourself"_s);
        const QString notInPrivateRoom =
            u" UserToRoomRelation not found by userId=%1 and roomId=%2."_s.arg(scene.stranger)
                .arg(scene.privateRoom);
        check(DeleteRoomRequest(1, scene.privateRoom), u"AOB"_s + notInPrivateRoom);
        check(ClearChatHistoryRequest(1, scene.privateRoom, 0, TimeRange()), u"AOB"_s + notInPrivateRoom);

        check(LatestTextMessagesInRoomRequest(1, room, 0, 5), u"AMOB"_s + notMember);
        check(TextMessagesInRoomRequest(1, room, 0, 0, 5, MessageFetchDirection::Next),
              u"AMOB"_s + notMember);
        check(TypingStateBroadcast(scene.owner, room, true, -1, -1), u"AMOB"_s);
        check(CreateTextMessageRequest(1, room, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                                       u"text"_s, QByteArray()),
              u"AMOB"_s);
        // The message is an issue already, so this changes the text and not the type. The
        // moderator may do it without having written the message.
        check(UpdateTextMessageRequest(1, message, TextMessageType::Issue, TextMarkupType::TextPlain,
                                       u"text"_s, QByteArray()),
              u"AMO"_s + notOwner);
        check(DeleteTextMessageRequest(1, message), u"AMO"_s + notOwner);
        check(SetMeetingDateTimeDurationRequest(1, message, DateTimeDuration()), u"AMO"_s + notOwner);
        check(SetTextMessageTypeRequest(1, message, TextMessageType::Meeting), u"AMO"_s);
        check(SetTextMessageUserReactionRequest(1, message, u"👍"_s), u"AMOB"_s);
        // No message with this id is expected in the Scene, and then even the stranger is granted
        // the request, unlike in the row above. The thumbnail row with attachment 99 follows the
        // same rule.
        check(SetTextMessageUserReactionRequest(1, 99, u"👍"_s), u"AMOBS"_s);
        check(SetIssueAssigneesRequest(1, message, {}), u"AMOB"_s + notMember);
        check(SetIssueStatusRequest(1, message, IssueStatus::InProgress), u"AMOB"_s + notMember);
        check(SetIssueTypeRequest(1, message, IssueType::Bug), u"AMOB"_s + notMember);
        check(SetTextMessagePriorityRequest(1, message, TextMessagePriority::High), u"AMOB"_s + notMember);

        // The owner wrote this message, yet is refused, because the room denies both of its file
        // permissions.
        check(CreateAttachmentRequest(1, room, message, u"file"_s, 5), u"AM"_s + notMember);
        check(SetAttachmentFileChecksumRequest(1, attachment, QByteArray()), u"AM"_s);
        check(AppendAttachmentChunkRequest(1, attachment, 0, QByteArray()), u"AM"_s);
        check(UpdateAttachmentStateRequest(1, attachment, AttachmentState::Initial), u"AM"_s);
        check(RenameAttachmentRequest(1, attachment, u"name"_s), u"AM"_s + notOwnerOfFile);
        check(DeleteAttachmentRequest(1, attachment), u"AM"_s + notOwnerOfFile);
        check(MoveAttachmentToAnotherTextMessageRequest(1, attachment, message), u"AM"_s);
        check(AttachmentChunkRequest(1, attachment, 0, 5), u"AMOB"_s + notMember);
        check(AttachmentThumbnailRequest(1, attachment), u"AMOB"_s + notMember);
        check(SetAttachmentThumbnailRequest(1, attachment, QByteArray()), u"AMOB"_s + notMember);
        check(SetAttachmentThumbnailRequest(1, 99, QByteArray()), u"AMOBS"_s);
        check(AttachmentsRequest(1, {attachment}), u"AMOB"_s + notMember);
        // An unknown id next to a known one doesn't change the answer.
        check(AttachmentsRequest(1, {attachment, 99}), u"AMOB"_s + notMember);
        check(AttachmentPagesRequest(1, room, 5), u"AMOB"_s + notMember);

        check(StartCallRequest(1, room, {}), u"AMOB"_s);
        check(AcceptCallRequest(1, room, scene.owner), u"AMOB"_s);
        check(SendNudgeRequest(1, room, {}), u"AM"_s);
        check(SendScreenVideoFrameRequest(1, room, QByteArray()), u"A"_s);
        // No initials at all: even the admin is refused.
        check(UdpPingRequest(1), u" Unsupported Protocol"_s);

        // For requests about a user's account the admin and that user may act. Being moderator of
        // a room gives no rights here.
        check(SetUserProfileFieldsRequest(1, scene.owner, UserProperties()), u"AO"_s);
        check(SetUserPictureRequest(1, scene.owner, QByteArray(), UserPictureProperties()), u"AO"_s);
        check(SetUserPasswordRequest(1, scene.owner, QString(), QString()), u"AO"_s);
        check(UserSessionInfosRequest(1, scene.owner), u"AO"_s);
        check(RenewWebApiAccessTokenRequest(1, scene.owner, -1), u"A"_s);
        check(SetUserAdminRoleRequest(1, scene.owner, true), u"A"_s);
        check(SetUserStatusRequest(1, scene.owner, UserStatus::Suspended), u"A"_s);
        check(SearchUserRequest(1, u"name"_s), u"AMOBS"_s);
        check(IsUserNameAvailableRequest(1, u"name"_s), u"AMOBS"_s);
        check(SendInviteRequest(), u"AMOBS"_s);
        check(AcceptInviteRequest(), u"AMOBS"_s);
        check(DeclineInviteRequest(), u"AMOBS"_s);

        // A type that is served but has neither a row nor a place in forAdmins is expected to be
        // open to everybody. A new request with restrictions therefore needs one of the two, or
        // this loop fails.
        for (const auto& request : oneMessageOfEachType()) {
            const qint16 type = request->type().value();
            if (byContent.contains(type))
                continue;
            // A type counts as served if there is a stateful or a one-way handler for it. The
            // rest, which nobody should send as a request, has to be refused to the admin as well.
            const bool isServed = RequestHandlerFactory::findStateful(request->type()).create ||
                                  RequestHandlerFactory::findOneWay(request->type());
            const QString expected =
                forAdmins.contains(type) ? u"A Admin rights required"_s
                : isServed               ? u"AMOBS"_s // whatever isn't named here is for everybody
                           : u" PermissionManager: Unexpected NetworkMessage: "_s + request->toString();
            // Unlike in check, a failure here leaves the test itself, so the types after it aren't
            // looked at.
            QCOMPARE(request->type().name() + u": "_s + scene.decide(*request),
                     request->type().name() + u": "_s + expected);
        }
    }
};

REGISTER_TEST(PermissionCheckerTest)
#include "PermissionCheckerTest.moc"
