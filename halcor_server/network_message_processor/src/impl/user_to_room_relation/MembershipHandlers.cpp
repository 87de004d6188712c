/*
 * Adds people to rooms, removes them and changes what is stored with a membership. Adding and
 * removing work directly on the relation engine. The other requests share MembershipChangeHandler,
 * which loads the relation, lets a subclass change its properties and writes it back. A subclass
 * says only whose membership is meant and which property changes.
 */
#include "Engine.h"
#include "EngineError.h"
#include "RequestHandlerFactory.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"
#include "permissions/SetPersonalRoomPermissionsRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomsRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomsResponse.h"
#include "user_to_room_relation/RemoveUserFromPublicRoomRequest.h"
#include "user_to_room_relation/SetPublicRoomModeratorRequest.h"
#include "user_to_room_relation/SetRoomArchivedRequest.h"
#include "user_to_room_relation/SetRoomNotificationsMutedRequest.h"
#include "user_to_room_relation/SetRoomPinnedRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Both add handlers come through here, so a new member starts with the same default properties
// whether one room or several were asked for.
void addMember(qint64 userId, qint64 roomId, const Engine* engine) {
    engine->userToRoomRelationEngine()->createUserToRoomRelation(
        UserToRoomRelation(userId, roomId, UserToRoomRelationProperties()));
}

// Who is a member already stays one: no error.
class AddUserToPublicRoomRequestHandler
    : public Handler<AddUserToPublicRoomRequest, AddUserToPublicRoomResponse> {
    Response handle() override {
        addMember(m_request.userId(), m_request.roomId(), engine());
        return answer();
    }
};

class AddUserToPublicRoomsRequestHandler
    : public Handler<AddUserToPublicRoomsRequest, AddUserToPublicRoomsResponse> {
    Response handle() override {
        // The rooms are handled one after the other, not as one step.
        for (const qint64 roomId : m_request.roomIds())
            addMember(m_request.userId(), roomId, engine());
        // The answer names all the requested rooms, including those where the user was a member
        // before.
        return answer(m_request.roomIds().list());
    }
};

class RemoveUserFromPublicRoomRequestHandler
    : public Handler<RemoveUserFromPublicRoomRequest, RemoveUserFromPublicRoomResponse> {
    Response handle() override {
        UserToRoomRelationEngine* relationEngine = engine()->userToRoomRelationEngine();
        const qint64 roomId = m_request.roomId();
        // Unlike adding, removing twice is an error: the second request finds no relation and gets
        // this text.
        if (relationEngine->findUserToRoomRelationByUserIdAndRoomId(m_request.userId(), roomId).isNull())
            return failure(u"User already removed from room"_s);
        relationEngine->deleteUserToRoomRelationByUserIdAndRoomId(m_request.userId(), roomId);
        return answer();
    }
};

// The base class depends on the template parameters, so its members are found only through
// "this->". New requests of this kind should override change(), and memberId() where somebody else
// is meant; handle() is final so that the steps stay the same for all of them.
template <class RequestType, class ResponseType>
class MembershipChangeHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        UserToRoomRelationEngine* relationEngine = this->engine()->userToRoomRelationEngine();
        const qint64 roomId = this->m_request.roomId();
        UserToRoomRelation membership =
            relationEngine->findUserToRoomRelationByUserIdAndRoomId(memberId(), roomId);
        // A change never creates a membership: whoever isn't in the room gets an error.
        if (membership.isNull())
            return this->failure(EngineError::msgUserToRoomRelationNotFound(memberId(), roomId));
        // The properties are a copy. Without setProperties() the change would be lost, and without
        // the update it would stay in this local object. Since all the properties are loaded
        // first, those that change() doesn't touch keep their values.
        UserToRoomRelationProperties properties = membership.properties();
        change(&properties);
        membership.setProperties(properties);
        relationEngine->updateUserToRoomRelation(membership);
        return this->answer();
    }

    // The default is the requester's own membership, so archiving, pinning and muting concern only
    // the requester's view of the room.
    virtual qint64 memberId() const { return this->userId(); }
    // Gets the loaded properties and changes them in place. It is const, because whatever is to be
    // stored belongs into the properties and not into the handler.
    virtual void change(UserToRoomRelationProperties* properties) const = 0;
};

class SetPersonalRoomPermissionsRequestHandler
    : public MembershipChangeHandler<SetPersonalRoomPermissionsRequest, SetPersonalRoomPermissionsResponse> {
    // The membership of the user named in the request, who may be somebody other than the
    // requester.
    qint64 memberId() const override { return m_request.userId(); }
    void change(UserToRoomRelationProperties* properties) const override {
        properties->setPersonalRoomPermissions(m_request.personalRoomPermissions());
    }
};

class SetPublicRoomModeratorRequestHandler
    : public MembershipChangeHandler<SetPublicRoomModeratorRequest, SetPublicRoomModeratorResponse> {
    // Without this the requester's own moderator flag would be changed instead of the target's.
    qint64 memberId() const override { return m_request.targetUserId(); }
    void change(UserToRoomRelationProperties* properties) const override {
        properties->setModerator(m_request.isModerator());
    }
};

// A room is archived or pinned, never both.
class SetRoomArchivedRequestHandler
    : public MembershipChangeHandler<SetRoomArchivedRequest, SetRoomArchivedResponse> {
    void change(UserToRoomRelationProperties* properties) const override {
        properties->setArchived(m_request.isRoomArchived());
        // This happens whatever the request says: a pinned room that gets "not archived" ends up
        // neither archived nor pinned.
        properties->setPinned(false);
    }
};

class SetRoomPinnedRequestHandler
    : public MembershipChangeHandler<SetRoomPinnedRequest, SetRoomPinnedResponse> {
    void change(UserToRoomRelationProperties* properties) const override {
        properties->setPinned(m_request.isRoomPinned());
        // The mirror image: pinning an archived room takes it out of the archive in the same
        // update, so no second request is needed.
        properties->setArchived(false);
    }
};

class SetRoomNotificationsMutedRequestHandler
    : public MembershipChangeHandler<SetRoomNotificationsMutedRequest, SetRoomNotificationsMutedResponse> {
    void change(UserToRoomRelationProperties* properties) const override {
        // Muting is independent of the other two marks: a pinned or archived room stays so.
        properties->setNotificationsMuted(m_request.isRoomNotificationsMuted());
    }
};

} // namespace

// A handler that isn't listed here isn't part of the table, even if it compiles.
HandlerTable membershipHandlers() {
    return handlerTable<AddUserToPublicRoomRequestHandler, AddUserToPublicRoomsRequestHandler,
                        RemoveUserFromPublicRoomRequestHandler, SetPersonalRoomPermissionsRequestHandler,
                        SetPublicRoomModeratorRequestHandler, SetRoomArchivedRequestHandler,
                        SetRoomNotificationsMutedRequestHandler, SetRoomPinnedRequestHandler>();
}

} // namespace network_message_processor_impl
