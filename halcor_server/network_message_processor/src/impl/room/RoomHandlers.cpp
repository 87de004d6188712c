/*
 * Creates, clones, changes, deletes and lists rooms. Creating and cloning build the room and its
 * memberships first and store them in one call, while changes to an existing room share
 * RoomChangeHandler, which loads the room, lets a subclass alter the copy and stores it. Two
 * requests don't do all their work at once: clearing a history starts after the response, and the
 * answer with rooms and members is put together in the thread pool.
 */
#include "Engine.h"
#include "EngineError.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomSet.h"
#include "User.h"
#include "UserEngine.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"
#include "permissions/SetSpecificRoomPermissionsRequest.h"
#include "room/ClearChatHistoryRequest.h"
#include "room/ClonePublicRoomRequest.h"
#include "room/ClonePublicRoomResponse.h"
#include "room/CreatePrivateRoomRequest.h"
#include "room/CreatePrivateRoomResponse.h"
#include "room/CreatePublicRoomRequest.h"
#include "room/CreatePublicRoomResponse.h"
#include "room/DeleteRoomRequest.h"
#include "room/RenamePublicRoomRequest.h"
#include "room/RoomsByRoomIdsRequest.h"
#include "room/RoomsByRoomIdsResponse.h"
#include "room/SetAutoAddNewUsersToRoomRequest.h"
#include "room/SetCanUsersSelfAddToRoomRequest.h"
#include "room/SetCanUsersSelfRemoveFromRoomRequest.h"

#include <QDateTime>
#include <QTimer>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

Room newPublicRoom(qint64 roomId, const QString& roomName) {
    // Read once, so that the times of creation and last modification are the same in a new room.
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    return Room(roomId, RoomType::Public, roomName, RoomProperties(), now, now);
}

// Returns an empty string if the name fits, which callers take as no error. A name of exactly
// MaxNameLength characters fits.
QString findLengthError(const QString& roomName) {
    return roomName.size() > MessageLimits::MaxNameLength ? u"Room name is too long."_s : QString();
}

class CreatePublicRoomRequestHandler : public Handler<CreatePublicRoomRequest, CreatePublicRoomResponse> {
    Response handle() override {
        // Trimmed before the checks: a name of blanks counts as empty, and blanks around a name
        // don't count towards its length.
        const QString roomName = m_request.roomName().trimmed();
        if (roomName.isEmpty())
            return failure(u"Room name is empty."_s);
        if (const QString error = findLengthError(roomName); !error.isEmpty())
            return failure(error);

        RoomEngine* roomEngine = engine()->roomEngine();
        // Drawn beforehand, because the membership of the creator has to refer to the room before
        // it is stored.
        const qint64 roomId = roomEngine->nextRoomId();
        UserToRoomRelationProperties creatorsProperties;
        creatorsProperties.setModerator(true);
        roomEngine->createRoom(
            newPublicRoom(roomId, roomName),
            UserToRoomRelationSet(QList{UserToRoomRelation(userId(), roomId, creatorsProperties)}));
        // Whether the room has been stored is found out by reading it back.
        if (roomEngine->findRoomByRoomId(roomId).isNull())
            return failure(u"Cannot create room in database."_s);
        return answer(roomId);
    }
};

// The new room has the same members with the same rights; the requester becomes a moderator.
class ClonePublicRoomRequestHandler : public Handler<ClonePublicRoomRequest, ClonePublicRoomResponse> {
    // Copies the memberships of the original under the new room ID and stores them along with the
    // room. The original and its memberships aren't changed.
    Response handle() override {
        RoomEngine* roomEngine = engine()->roomEngine();
        const qint64 originalRoomId = m_request.roomIdToBeCloned();
        if (roomEngine->findRoomByRoomId(originalRoomId).isNull())
            return failure(EngineError::msgRoomNotFoundByRoomId(originalRoomId));
        if (const QString error = findLengthError(m_request.clonedRoomName()); !error.isEmpty())
            return failure(error);

        const qint64 roomId = roomEngine->nextRoomId();
        UserToRoomRelationSet members;
        for (const UserToRoomRelation& original :
             engine()->userToRoomRelationEngine()->userToRoomRelationsByRoomId(originalRoomId)) {
            UserToRoomRelationProperties properties = original.properties();
            // The requester's right is raised while the membership is copied, so nobody is added:
            // a room with members 1 and 2, cloned by 2, gets 1 with the old rights and 2 as
            // moderator.
            if (original.userId() == userId())
                properties.setModerator(true);
            members.insert(UserToRoomRelation(original.userId(), roomId, properties));
        }
        roomEngine->createRoom(newPublicRoom(roomId, m_request.clonedRoomName()), members);
        return answer(roomId);
    }
};

class CreatePrivateRoomRequestHandler : public Handler<CreatePrivateRoomRequest, CreatePrivateRoomResponse> {
    // Two users share one private room, so an existing one is looked for first, and returnTo()
    // decides whether the requester may take it up again. Only if there is none is the other user
    // checked and a room created.
    Response handle() override {
        RoomEngine* roomEngine = engine()->roomEngine();
        const qint64 otherUserId = m_request.userId();
        const Room room = roomEngine->findPrivateRoomByUserIds(userId(), otherUserId);
        if (!room.isNull())
            return returnTo(room.roomId());
        if (engine()->userEngine()->findUserByUserId(otherUserId).isNull())
            return failure(EngineError::msgUserNotFoundByUserId(otherUserId));
        roomEngine->createPrivateRoom(userId(), otherUserId);
        // The ID of the new room is found by the same pair of users.
        return answer(roomEngine->findPrivateRoomByUserIds(userId(), otherUserId).roomId());
    }

    // Who has put the conversation away starts it afresh.
    Response returnTo(qint64 roomId) {
        UserToRoomRelationEngine* relationEngine = engine()->userToRoomRelationEngine();
        const UserToRoomRelation membership =
            relationEngine->findUserToRoomRelationByUserIdAndRoomId(userId(), roomId);
        if (membership.isNull())
            return failure(EngineError::msgUserToRoomRelationNotFound(userId(), roomId));
        // Only a conversation that the requester has archived can be taken up again; if it is
        // still in use, the request fails.
        if (!membership.properties().isArchived())
            return failure(u"UserToRoomRelationState::Abandoned expected"_s);
        // Default properties replace all of the old ones, not just the archived mark. The other
        // user's membership stays as it is.
        relationEngine->updateUserToRoomRelation(
            UserToRoomRelation(userId(), roomId, UserToRoomRelationProperties()));
        return answer(roomId);
    }
};

class DeleteRoomRequestHandler : public Handler<DeleteRoomRequest, DeleteRoomResponse> {
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        // Deleting an unknown room is a failure, so a second request for the same room doesn't
        // succeed.
        if (engine()->roomEngine()->findRoomByRoomId(roomId).isNull())
            return failure(EngineError::msgRoomNotFoundByRoomId(roomId));
        engine()->roomEngine()->deleteRoomByRoomId(roomId);
        qDebug() << u"Room Deleted, room ID: '%1', user '%2'"_s.arg(
            QString::number(roomId), engine()->userEngine()->findUserByUserId(userId()).userName());
        return answer();
    }
};

class ClearChatHistoryRequestHandler : public Handler<ClearChatHistoryRequest, ClearChatHistoryResponse> {
    Response handle() override {
        // Clearing may take long: the response goes out first.
        QTimer::singleShot(100ms, Qt::PreciseTimer, server(),
                           [roomEngine = engine()->roomEngine(), roomId = m_request.roomId(),
                            timeRange = m_request.toLocalTimeTopLevelTextMessageCreatedTimeRange()] {
                               // Runs 100 ms later from its own copies of room ID and time range,
                               // and so needs nothing of the handler. With the server as context
                               // object, the call is dropped if the server is destroyed before.
                               roomEngine->clearChatHistory(roomId, timeRange);
                           });
        // Says only that the request was taken in, as nothing has been cleared yet.
        return answer();
    }
};

// The common course of a change to a room: find it, check the request, alter the copy, store it.
// Subclasses supply findError() and change(), and can't override handle(), so none of them can
// skip a step or forget the modification time.
template <class RequestType, class ResponseType>
class RoomChangeHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        RoomEngine* roomEngine = this->engine()->roomEngine();
        const qint64 roomId = this->m_request.roomId();
        Room room = roomEngine->findRoomByRoomId(roomId);
        if (room.isNull()) {
            qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
            return this->failure(EngineError::msgRoomNotFoundByRoomId(roomId));
        }
        if (const QString error = findError(); !error.isEmpty())
            return this->failure(error);
        // change() works on a copy, so nothing reaches the database unless it returns true. After
        // false the client still gets a normal answer, as the room already is as requested.
        if (change(&room)) {
            // Set before updateRoom(), so that the new time is stored together with the change.
            room.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
            roomEngine->updateRoom(room);
        }
        return this->answer();
    }

    // What is wrong with the request, or nothing.
    virtual QString findError() const { return QString(); }
    // False when there is nothing to store.
    virtual bool change(Room* room) const = 0;
};

class RenamePublicRoomRequestHandler
    : public RoomChangeHandler<RenamePublicRoomRequest, RenamePublicRoomResponse> {
    QString findError() const override { return findLengthError(m_request.roomName()); }
    // Stores the room even if the name is the same as before, which moves its modification time.
    bool change(Room* room) const override {
        room->setRoomName(m_request.roomName());
        return true;
    }
};

class SetSpecificRoomPermissionsRequestHandler
    : public RoomChangeHandler<SetSpecificRoomPermissionsRequest, SetSpecificRoomPermissionsResponse> {
    bool change(Room* room) const override {
        // The properties are altered as a copy and have to be put back into the room. Its other
        // properties are kept that way.
        RoomProperties properties = room->properties();
        properties.setSpecificRoomPermissions(m_request.specificRoomPermissions());
        room->setProperties(properties);
        return true;
    }
};

// Serves all requests that switch one flag of a room. requestedFlag reads the wanted value from
// the request, flag and setFlag read and write it in the room's properties; the last two have to
// belong to the same flag, or the comparison in change() would look at the wrong one.
template <class RequestType, class ResponseType, auto requestedFlag, auto flag, auto setFlag>
class RoomFlagHandler : public RoomChangeHandler<RequestType, ResponseType> {
    bool change(Room* room) const final {
        const bool on = (this->m_request.*requestedFlag)();
        RoomProperties properties = room->properties();
        // A flag that is on and is to be switched on leaves the room unstored and its modification
        // time as it was.
        if ((properties.*flag)() == on)
            return false;
        (properties.*setFlag)(on);
        room->setProperties(properties);
        return true;
    }
};

using SetAutoAddNewUsersToRoomRequestHandler =
    RoomFlagHandler<SetAutoAddNewUsersToRoomRequest, SetAutoAddNewUsersToRoomResponse,
                    &SetAutoAddNewUsersToRoomRequest::autoAddNewUsersToRoom,
                    &RoomProperties::autoAddNewUsersToThisRoom,
                    &RoomProperties::setAutoAddNewUsersToThisRoom>;
using SetCanUsersSelfAddToRoomRequestHandler =
    RoomFlagHandler<SetCanUsersSelfAddToRoomRequest, SetCanUsersSelfAddToRoomResponse,
                    &SetCanUsersSelfAddToRoomRequest::canUsersSelfAddToRoom,
                    &RoomProperties::canUserSelfAddToThisRoom, &RoomProperties::setCanUserSelfAddToThisRoom>;
using SetCanUsersSelfRemoveFromRoomRequestHandler =
    RoomFlagHandler<SetCanUsersSelfRemoveFromRoomRequest, SetCanUsersSelfRemoveFromRoomResponse,
                    &SetCanUsersSelfRemoveFromRoomRequest::canUsersSelfRemoveFromRoom,
                    &RoomProperties::canUserSelfRemoveFromThisRoom,
                    &RoomProperties::setCanUserSelfRemoveFromThisRoom>;

// Returns rooms together with their memberships. The data is fetched in start(), and only the
// joining of the lists is left to the thread pool.
class RoomsByRoomIdsRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<RoomsByRoomIdsRequest, RoomsByRoomIdsResponse>> {
    void start() override {
        const UserToRoomRelationEngine* relationEngine = engine()->userToRoomRelationEngine();
        // Rooms that the requester isn't in are left out without an error: a member of 1 and 2 who
        // asks for 2 and 3 gets just 2.
        const RoomSet rooms = engine()->roomEngine()->roomsByRoomIds(
            m_request.roomIds().intersected(relationEngine->roomIdsByUserId(userId())));
        QList<UserToRoomRelationSet> membersOfRooms;
        for (const Room& room : rooms)
            membersOfRooms.append(relationEngine->userToRoomRelationsByRoomId(room.roomId()));
        // The rooms and memberships are captured by value, so this part works on its own copies
        // and doesn't call the engine from another thread.
        finalizeFromThreadPool([this, rooms, membersOfRooms] {
            // All memberships are joined in a plain list first, so the set for the answer is built
            // once and not anew for every room.
            QList<UserToRoomRelation> relations;
            for (const UserToRoomRelationSet& members : membersOfRooms)
                relations += members.list();
            return answer(rooms, UserToRoomRelationSet(relations));
        });
    }
};

} // namespace

// Handlers made from the shared templates are listed like the others. One that is missing here
// would have no entry in the table, though it would compile.
HandlerTable roomHandlers() {
    return handlerTable<ClearChatHistoryRequestHandler, ClonePublicRoomRequestHandler,
                        CreatePrivateRoomRequestHandler, CreatePublicRoomRequestHandler,
                        DeleteRoomRequestHandler, RenamePublicRoomRequestHandler,
                        RoomsByRoomIdsRequestHandler, SetAutoAddNewUsersToRoomRequestHandler,
                        SetCanUsersSelfAddToRoomRequestHandler, SetCanUsersSelfRemoveFromRoomRequestHandler,
                        SetSpecificRoomPermissionsRequestHandler>();
}

} // namespace network_message_processor_impl
