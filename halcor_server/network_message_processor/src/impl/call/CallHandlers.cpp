/*
 * Relays call signals between the members of a room. Starting a call rings the callees, accepting
 * one informs the caller and the accepting user's other connections, and ending one informs the
 * room. StartCallRequestHandler goes from callee to sessions to connection, and falls back to a
 * VoIP push for a session that has no connection. As no call is remembered, each event carries the
 * room and user ids that the receiver needs to match it to a call.
 */
#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "PushNotificationSender.h"
#include "RequestHandlerFactory.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "call/AcceptCallRequest.h"
#include "call/CallAcceptedEvent.h"
#include "call/CallEndedEvent.h"
#include "call/EndCallRequest.h"
#include "call/IncomingCallEvent.h"
#include "call/StartCallRequest.h"

using namespace client_server_protocol;

// The server only passes on what the two sides tell each other: it keeps no calls.
namespace network_message_processor_impl {

namespace {

class StartCallRequestHandler : public Handler<StartCallRequest, StartCallResponse> {
    // A small compressed request can name millions.
    static constexpr int MaxWrongCallees = 100;

    Response handle() override {
        // Starts as the room's members and then loses the caller, so outsiders and the caller
        // alike count as wrong callees. With members 1, 2 and 3, caller 1 and callees 1, 2 and 9,
        // the caller is told that 1 and 9 are wrong, and only 2 rings.
        FlatSet<qint64> callableUserIds = engine()->userEngine()->userIdsByRoomId(m_request.roomId());
        callableUserIds.remove(userId());
        const FlatSet<qint64>& calleeUserIds = m_request.calleeUserIds();
        // Wrong callees beyond the first 100 are passed over without an event.
        for (const qint64 calleeUserId : calleeUserIds.subtracted(callableUserIds).mid(0, MaxWrongCallees))
            tellCallerOfEnd(calleeUserId, CallEndReason::CalleeIsWrongError);
        const IncomingCallEvent event(m_request.roomId(), userId()); // one for all, so encoded once
        // Needs no cap of its own, because the intersection cannot be larger than the room.
        for (const qint64 calleeUserId : calleeUserIds.intersected(callableUserIds))
            ring(calleeUserId, event);
        return answer();
    }

    void tellCallerOfEnd(qint64 calleeUserId, const CallEndReason& reason) const {
        // The callee is named as the one whose side has ended, although the server makes the
        // event; the caller comes last, as in EndCallRequestHandler.
        const CallEndedEvent event(m_request.roomId(), calleeUserId, reason, userId());
        sendToRequester(event);
        qDebug() << "Sent:" << event.toString();
    }

    void ring(qint64 calleeUserId, const IncomingCallEvent& event) const {
        const QList<UserSession*> userSessions =
            server()->userSessionPool()->userSessionsByUserId(calleeUserId);
        // The caller hears of a callee without any session. The loop below then has nothing to do.
        if (userSessions.isEmpty())
            tellCallerOfEnd(calleeUserId, CallEndReason::CalleeIsNotLoggedInError);
        for (const UserSession* userSession : userSessions)
            ring(userSession, event);
    }

    void ring(const UserSession* userSession, const IncomingCallEvent& event) const {
        TcpConnection* connection =
            ConnectionSelector(server()).findConnectionByUserSessionId(userSession->userSessionId());
        // A session can exist while its client has no connection; a push is then the only way to
        // reach the device.
        if (!connection) {
            wake(userSession);
            return;
        }
        connection->sendToClient(event);
        qDebug() << "Sent:" << event.toString();
    }

    void wake(const UserSession* userSession) const {
        if (userSession->voIpDeviceToken().isEmpty()) {
            qCritical("voIpDeviceToken is empty");
            return;
        }
        // The push has to name the room and the caller itself, because the event is not sent to
        // this session.
        server()->pushNotificationSender()->sendVoIpPushNotification(m_request.roomId(), userId(),
                                                                     userSession->pushDeliveryContext());
        qDebug().nospace() << "Sent VoIP push to user " << userSession->userId()
                           << " for incoming call from user " << userId() << " in room "
                           << m_request.roomId();
    }
};

class AcceptCallRequestHandler : public Handler<AcceptCallRequest, AcceptCallResponse> {
    Response handle() override {
        const CallAcceptedEvent event(m_request.roomId(), userId(), m_request.callerUserId());
        const ConnectionSelector selector(server());
        selector.connectionsByUserId(m_request.callerUserId()).sendToAll(event);
        // The callee's other devices stop ringing.
        TcpConnectionList ownConnections = selector.connectionsByUserId(userId());
        // The connection that accepted gets the response instead of the event.
        ownConnections.removeAll(findRequesterConnection());
        ownConnections.sendToAll(event);
        return answer();
    }
};

class EndCallRequestHandler : public Handler<EndCallRequest, EndCallResponse> {
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        const FlatSet<qint64> memberIds = engine()->userEngine()->userIdsByRoomId(roomId);
        // Somebody outside the room gets the same answer, but no event goes out. For a member, the
        // event also reaches the member's own connections, since memberIds includes the sender.
        if (memberIds.contains(userId()))
            ConnectionSelector(server()).connectionsByUserIds(memberIds).sendToAll(
                CallEndedEvent(roomId, userId(), m_request.callEndReason(), m_request.callerUserId()));
        return answer();
    }
};

} // namespace

HandlerTable callHandlers() {
    return handlerTable<StartCallRequestHandler, AcceptCallRequestHandler, EndCallRequestHandler>();
}

} // namespace network_message_processor_impl
