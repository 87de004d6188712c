#pragma once

#include "AttachmentEngineEvents.h"
#include "DataSyncRequiredEventSender.h"
#include "RoomEngineEvents.h"
#include "ServerPropertyEngineEvents.h"
#include "TextMessageEngineEvents.h"
#include "UserEngineEvents.h"
#include "UserToRoomRelationEngineEvents.h"

#include <QObject>

class HalcorServer;

namespace client_server_protocol {
class NetworkMessage;
}

namespace halcor_server_core_impl {

class ServerPropertyChangedEngineEventHandler;
class TextMessageChangedEventSender;

// Tells clients of every change of the data that they can see, before the operation
// that made the change returns.
class EngineEventHandler : public QObject {
    Q_OBJECT

public:
    explicit EngineEventHandler(HalcorServer* server);

private:
    void onEngineEvent(const EngineEvent& event);
    void onAnnouncedChangesLost() const;

    template <class... Events>
    void handleOneOf(const EngineEvent& event);

    // Deletions: the event says who could see what is gone.
    void handle(const auto& event) requires requires { event.usersToNotify; }
    { m_dataSyncRequiredEventSender->sendToUsers(event.usersToNotify); }

    void handle(const UserCreatedEngineEvent& event);
    void handle(const UserUpdatedEngineEvent& event);
    void handle(const UserPictureChangedEngineEvent& event);
    void handle(const UserPictureDeletedEngineEvent& event);
    void handle(const RoomCreatedEngineEvent& event);
    void handle(const RoomUpdatedEngineEvent& event);
    void handle(const RoomPictureUpdatedEngineEvent& event);
    void handle(const RoomPictureDeletedEngineEvent& event);
    void handle(const UserToRoomRelationCreatedEngineEvent& event);
    void handle(const UserToRoomRelationUpdatedEngineEvent& event);
    void handle(const TextMessagesCreatedEngineEvent& event);
    void handle(const TextMessagesUpdatedEngineEvent& event);
    void handle(const TextMessageDeletedEngineEvent& event);
    void handle(const AttachmentCreatedEngineEvent& event);
    void handle(const AttachmentUpdatedEngineEvent& event);
    void handle(const AttachmentDeletedEngineEvent& event);
    void handle(const ServerPropertyChangedEngineEvent& event);

    void synchronizeObserversOfUser(qint64 userId) const;
    void synchronizeMembersOfRoom(qint64 roomId) const;
    void addToAutomaticRooms(qint64 userId) const;
    // Null, after a log line, when there is none.
    TextMessage findTextMessage(qint64 textMessageId) const;
    void sendUserPictureChangedEvent(qint64 userId) const;
    void sendToRoom(qint64 roomId, const client_server_protocol::NetworkMessage& message) const;

    HalcorServer* const m_server;
    DataSyncRequiredEventSender* const m_dataSyncRequiredEventSender;
    TextMessageChangedEventSender* const m_textMessageChangedEventSender;
    ServerPropertyChangedEngineEventHandler* const m_serverPropertyChangedEngineEventHandler;
};

} // namespace halcor_server_core_impl
