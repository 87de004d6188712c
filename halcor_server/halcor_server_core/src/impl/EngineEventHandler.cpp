#include "EngineEventHandler.h"

#include "ConnectionSelector.h"
#include "DataSyncRequiredEventSender.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "PushNotificationSender.h"
#include "PushRecipientSelector.h"
#include "RoomEngine.h"
#include "RoomPicture.h"
#include "RoomPictureEngine.h"
#include "RoomSet.h"
#include "ServerPropertyChangedEngineEventHandler.h"
#include "TextMessageChangedEventSender.h"
#include "TextMessageEngine.h"
#include "UserEngine.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "attachment/create/AttachmentCreatedEvent.h"
#include "attachment/delete/AttachmentDeletedEvent.h"
#include "attachment/update/AttachmentChangedEvent.h"
#include "room_picture/RoomPictureChangedEvent.h"
#include "text_message/create/TextMessageCreatedEvent.h"
#include "text_message/delete/TextMessageDeletedEvent.h"
#include "user_picture/UserPictureChangedEvent.h"

using namespace client_server_protocol;

namespace halcor_server_core_impl {

namespace {

bool isLoginInvalidated(const User& before, const User& after) {
    return before.userName() != after.userName() || before.passwordHash() != after.passwordHash() ||
           !(after.status() == UserStatus::Active);
}

RoomPicture emptyRoomPicture(qint64 roomId) {
    return RoomPicture(roomId, QByteArray(), RoomPictureProperties(), 0, 0);
}

} // namespace

EngineEventHandler::EngineEventHandler(HalcorServer* server)
    : QObject(server),
      m_server(server),
      m_dataSyncRequiredEventSender(new DataSyncRequiredEventSender(server, this)),
      m_textMessageChangedEventSender(new TextMessageChangedEventSender(server, this)),
      m_serverPropertyChangedEngineEventHandler(new ServerPropertyChangedEngineEventHandler(server, this)) {
    connect(server->engine(), &Engine::engineEvent, this, &EngineEventHandler::onEngineEvent);
    connect(server->engine(), &Engine::announcedChangesLost, this,
            &EngineEventHandler::onAnnouncedChangesLost);
}

void EngineEventHandler::onAnnouncedChangesLost() const {
    const QList<UserSession*> userSessions = m_server->userSessionPool()->allUserSessions();
    QList<qint64> userIds;
    for (const UserSession* userSession : userSessions)
        userIds.append(userSession->userId());
    // First, as the same disk may refuse to be read.
    m_dataSyncRequiredEventSender->sendToUsers(FlatSet<qint64>(userIds));

    const UserEngine* userEngine = m_server->engine()->userEngine();
    for (UserSession* userSession : userSessions) {
        if (userEngine->findUserByUserId(userSession->userId()).isNull())
            userSession->condemn(); // logged in as somebody whose record is among what is lost
    }
}

void EngineEventHandler::onEngineEvent(const EngineEvent& event) {
    handleOneOf<TextMessagesCreatedEngineEvent, TextMessagesUpdatedEngineEvent, TextMessageDeletedEngineEvent,
                UserCreatedEngineEvent, UserUpdatedEngineEvent, UserDeletedEngineEvent,
                UserPictureChangedEngineEvent, UserPictureDeletedEngineEvent, RoomCreatedEngineEvent,
                RoomUpdatedEngineEvent, RoomDeletedEngineEvent, RoomPictureUpdatedEngineEvent,
                RoomPictureDeletedEngineEvent, ChatHistoryClearedEngineEvent,
                UserToRoomRelationCreatedEngineEvent, UserToRoomRelationUpdatedEngineEvent,
                UserToRoomRelationDeletedEngineEvent, AttachmentCreatedEngineEvent,
                AttachmentUpdatedEngineEvent, AttachmentDeletedEngineEvent, ServerPropertyChangedEngineEvent>(
        event);
}

template <class... Events>
void EngineEventHandler::handleOneOf(const EngineEvent& event) {
    const auto handleUnlessNull = [this](const auto* typedEvent) {
        if (typedEvent)
            this->handle(*typedEvent);
        return typedEvent != nullptr;
    };
    static_cast<void>((handleUnlessNull(event.as<Events>()) || ...));
}

void EngineEventHandler::handle(const UserCreatedEngineEvent& event) {
    synchronizeObserversOfUser(event.userId);
    addToAutomaticRooms(event.userId);
}

void EngineEventHandler::handle(const UserUpdatedEngineEvent& event) {
    const qint64 userId = event.user.userId();
    if (isLoginInvalidated(event.oldUser, event.user)) {
        // The requester may be one of them and still has to get the response.
        for (UserSession* userSession : m_server->userSessionPool()->userSessionsByUserId(userId))
            userSession->condemn();
    }
    synchronizeObserversOfUser(userId);
}

void EngineEventHandler::handle(const UserPictureChangedEngineEvent& event) {
    sendUserPictureChangedEvent(event.userId);
}

void EngineEventHandler::handle(const UserPictureDeletedEngineEvent& event) {
    sendUserPictureChangedEvent(event.userId);
}

void EngineEventHandler::handle(const RoomCreatedEngineEvent& event) {
    synchronizeMembersOfRoom(event.roomId);
}

void EngineEventHandler::handle(const RoomUpdatedEngineEvent& event) {
    synchronizeMembersOfRoom(event.roomId);
}

void EngineEventHandler::handle(const RoomPictureUpdatedEngineEvent& event) {
    const RoomPicture picture =
        m_server->engine()->roomPictureEngine()->findRoomPictureByRoomId(event.roomId);
    sendToRoom(event.roomId,
               RoomPictureChangedEvent(picture.isNull() ? emptyRoomPicture(event.roomId) : picture));
}

void EngineEventHandler::handle(const RoomPictureDeletedEngineEvent& event) {
    sendToRoom(event.roomId, RoomPictureChangedEvent(emptyRoomPicture(event.roomId)));
}

void EngineEventHandler::handle(const UserToRoomRelationCreatedEngineEvent& event) {
    m_dataSyncRequiredEventSender->sendToMembersOfMutualRooms(event.userId);
}

void EngineEventHandler::handle(const UserToRoomRelationUpdatedEngineEvent& event) {
    m_dataSyncRequiredEventSender->sendToMembersOfMutualRooms(event.userId);
}

void EngineEventHandler::handle(const TextMessagesCreatedEngineEvent& event) {
    for (const TextMessage& textMessage : event.textMessages) {
        sendToRoom(textMessage.roomId(), TextMessageCreatedEvent(textMessage));
        m_server->pushNotificationSender()->sendTextMessagePushNotification(
            textMessage, PushRecipientSelector(m_server).recipients(textMessage));
    }
}

void EngineEventHandler::handle(const TextMessagesUpdatedEngineEvent& event) {
    for (qsizetype i = 0; i < event.textMessages.size(); ++i)
        m_textMessageChangedEventSender->send(event.textMessages.at(i), event.oldTextMessages.at(i));
}

void EngineEventHandler::handle(const TextMessageDeletedEngineEvent& event) {
    sendToRoom(event.textMessage.roomId(), TextMessageDeletedEvent(event.textMessage.textMessageId()));
}

void EngineEventHandler::handle(const AttachmentCreatedEngineEvent& event) {
    sendToRoom(event.attachment.roomId(), AttachmentCreatedEvent(event.attachment));
}

void EngineEventHandler::handle(const AttachmentUpdatedEngineEvent& event) {
    if (!findTextMessage(event.attachment.textMessageId()).isNull())
        sendToRoom(event.attachment.roomId(), AttachmentChangedEvent(event.attachment));
}

void EngineEventHandler::handle(const AttachmentDeletedEngineEvent& event) {
    const TextMessage textMessage = findTextMessage(event.textMessageId);
    if (!textMessage.isNull())
        sendToRoom(textMessage.roomId(), AttachmentDeletedEvent(event.attachmentId));
}

void EngineEventHandler::handle(const ServerPropertyChangedEngineEvent& event) {
    m_serverPropertyChangedEngineEventHandler->handle(event);
}

void EngineEventHandler::synchronizeObserversOfUser(qint64 userId) const {
    m_dataSyncRequiredEventSender->sendToUsers(
        m_server->engine()->userEngine()->usersToNotifyAboutUserEvent(userId));
}

void EngineEventHandler::synchronizeMembersOfRoom(qint64 roomId) const {
    m_dataSyncRequiredEventSender->sendToUsers(m_server->engine()->userEngine()->userIdsByRoomId(roomId));
}

void EngineEventHandler::addToAutomaticRooms(qint64 userId) const {
    for (const Room& room : m_server->engine()->roomEngine()->allRooms()) {
        if (room.properties().autoAddNewUsersToThisRoom())
            m_server->engine()->userToRoomRelationEngine()->createUserToRoomRelation(
                UserToRoomRelation(userId, room.roomId(), UserToRoomRelationProperties()));
    }
}

TextMessage EngineEventHandler::findTextMessage(qint64 textMessageId) const {
    const TextMessage textMessage =
        m_server->engine()->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
    if (textMessage.isNull())
        qCritical() << "TextMessage not found by textMessageId=" << textMessageId;
    return textMessage;
}

void EngineEventHandler::sendUserPictureChangedEvent(qint64 userId) const {
    UserPicture picture = m_server->engine()->userPictureEngine()->findUserPictureByUserId(userId);
    if (picture.isNull())
        picture = UserPicture(userId, QByteArray(), UserPictureProperties(), 0, 0);
    ConnectionSelector(m_server).connectionsOfObservingUsers(userId).sendToAll(
        UserPictureChangedEvent(picture));
}

void EngineEventHandler::sendToRoom(qint64 roomId, const NetworkMessage& message) const {
    ConnectionSelector(m_server).connectionsByRoomId(roomId).sendToAll(message);
}

} // namespace halcor_server_core_impl
