/*
 * Tells a client the presence of other users and takes in its own. What may be asked for is
 * bounded by visibleUserIds(); the status itself comes from PresenceStatusManager, while the idle
 * state is a value of the single session.
 */
#include "CommonHandlers.h"
#include "Engine.h"
#include "EngineError.h"
#include "HalcorServer.h"
#include "PresenceStatusManager.h"
#include "RequestHandlerFactory.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"
#include "presence_status/PresenceStatusesRequest.h"
#include "presence_status/PresenceStatusesResponse.h"
#include "presence_status/SetIdleStateRequest.h"
#include "presence_status/SetPresenceStatusRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class PresenceStatusesRequestHandler
    : public WithLargeAnswer<Handler<PresenceStatusesRequest, PresenceStatusesResponse>> {
    Response handle() override {
        QMap<qint64, PresenceStatus> statuses;
        // The request can only narrow the visible users: if 1, 2 and 5 are visible and 2 and 9 are
        // asked for, the answer holds just 2. An empty request stands for everybody visible.
        FlatSet<qint64> userIds = visibleUserIds();
        if (!m_request.userIds().isEmpty())
            userIds.intersect(m_request.userIds());
        for (const qint64 id : userIds)
            statuses.insert(id, server()->presenceStatusManager()->finalPresenceStatusByUserId(id));
        return answer(statuses);
    }

    // Administrators see all users, others those with whom they share a room. An unknown requester
    // sees nobody, which gives an empty answer and not a failure.
    FlatSet<qint64> visibleUserIds() const {
        const User requester = engine()->userEngine()->findUserByUserId(userId());
        if (requester.isNull()) {
            qCritical() << EngineError::msgUserNotFoundByUserId(userId());
            return {};
        }
        if (requester.isAdmin())
            return engine()->userEngine()->allUsers().userIds();
        FlatSet<qint64> userIds = engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId());
        // Added explicitly, so that users see their own status even if they are in no room.
        userIds.insert(userId());
        return userIds;
    }
};

class SetPresenceStatusRequestHandler : public Handler<SetPresenceStatusRequest, SetPresenceStatusResponse> {
    Response handle() override {
        // The status is set for the user, not for the session, which only has to exist.
        if (findRequesterSession())
            server()->presenceStatusManager()->setUserDefinedPresenceStatus(userId(),
                                                                            m_request.presenceStatus());
        return answer();
    }
};

using SetIdleStateRequestHandler =
    SessionValueHandler<SetIdleStateRequest, SetIdleStateResponse, &SetIdleStateRequest::isIdleState,
                        &UserSession::setIdleState>;

} // namespace

HandlerTable presenceHandlers() {
    return handlerTable<PresenceStatusesRequestHandler, SetPresenceStatusRequestHandler,
                        SetIdleStateRequestHandler>();
}

} // namespace network_message_processor_impl
