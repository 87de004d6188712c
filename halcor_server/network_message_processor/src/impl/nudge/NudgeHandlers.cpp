/*
 * Passes a nudge on to members of a room. Connected clients get an event, and sessions with a
 * device token are also collected for a push notification, both from the same set of target users.
 */
#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "PushNotificationSender.h"
#include "RequestHandlerFactory.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "nudge/NudgeEvent.h"
#include "nudge/SendNudgeRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class SendNudgeRequestHandler : public Handler<SendNudgeRequest, SendNudgeResponse> {
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        // Requested users outside the room drop out without an error: with members 1, 2, 3 and a
        // request for 2 and 9, only 2 is nudged.
        const FlatSet<qint64> targetUserIds =
            engine()->userEngine()->userIdsByRoomId(roomId).intersected(m_request.userIds());
        ConnectionSelector(server())
            .connectionsByUserIds(targetUserIds)
            .sendToAll(NudgeEvent(roomId, userId()));
        QList<PushRecipient> phones;
        for (const UserSession* userSession :
             server()->userSessionPool()->userSessionsByUserIds(targetUserIds)) {
            // Sessions are searched rather than connections, so a phone that isn't connected is
            // reached too.
            if (!userSession->clientDeviceToken().isEmpty())
                phones.append(userSession->pushDeliveryContext());
        }
        server()->pushNotificationSender()->sendNudgePushNotification(userId(), roomId, phones);
        return answer();
    }
};

} // namespace

HandlerTable nudgeHandlers() {
    return handlerTable<SendNudgeRequestHandler>();
}

} // namespace network_message_processor_impl
