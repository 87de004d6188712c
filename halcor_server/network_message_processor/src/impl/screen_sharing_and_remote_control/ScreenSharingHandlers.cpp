#include "ConnectionSelector.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "RemoteControlAccessKeeper.h"
#include "RequestHandlerFactory.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "screen_sharing_and_remote_control/KeyFrameForScreenSharingRequiredEvent.h"
#include "screen_sharing_and_remote_control/KeyFrameForScreenSharingRequiredRequest.h"
#include "screen_sharing_and_remote_control/NotifyScreenSharingFinishedCommand.h"
#include "screen_sharing_and_remote_control/RemoteUserInputEvent.h"
#include "screen_sharing_and_remote_control/ScreenSharingFinishedEvent.h"
#include "screen_sharing_and_remote_control/ScreenVideoFrameEvent.h"
#include "screen_sharing_and_remote_control/SendScreenVideoFrameRequest.h"
#include "screen_sharing_and_remote_control/SetRemoteControlEnabledRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// The room's members, on the sharer's other devices too.
TcpConnectionList viewersOf(const UserSession* sharer, qint64 roomId) {
    TcpConnectionList connections = ConnectionSelector(sharer->server()).connectionsByRoomId(roomId);
    if (!sharer->userSessionDiagnosticSettings().isScreenSharingEchoEnabled())
        connections.removeAllByUserSessionId(sharer->userSessionId());
    return connections;
}

class SendScreenVideoFrameRequestHandler
    : public Handler<SendScreenVideoFrameRequest, SendScreenVideoFrameResponse> {
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        if (const UserSession* sharer = findRequesterSession())
            viewersOf(sharer, roomId)
                .sendToAll(ScreenVideoFrameEvent(roomId, sharer->userId(), m_request.screenVideoFrameData()));
        return answer();
    }
};

class KeyFrameForScreenSharingRequiredRequestHandler
    : public Handler<KeyFrameForScreenSharingRequiredRequest, KeyFrameForScreenSharingRequiredResponse> {
    Response handle() override {
        ConnectionSelector(server())
            .connectionsByUserId(m_request.screenPublisherUserId())
            .sendToAll(KeyFrameForScreenSharingRequiredEvent(m_request.roomId()));
        return answer();
    }
};

// Only members can use the permission. A session that kept any ids could be made to fill the memory.
class SetRemoteControlEnabledRequestHandler
    : public Handler<SetRemoteControlEnabledRequest, SetRemoteControlEnabledResponse> {
    Response handle() override {
        const qint64 roomId = m_request.roomId();
        const FlatSet<qint64> memberIds = engine()->userEngine()->userIdsByRoomId(roomId);
        if (const UserSession* sharer = findRequesterSession())
            sharer->remoteControlAccessKeeper()->setRemoteControlEnabled(
                roomId, memberIds.contains(userId()) ? m_request.enabledUserIds().intersected(memberIds)
                                                     : FlatSet<qint64>());
        return answer();
    }
};

void finishScreenSharing(const NotifyScreenSharingFinishedCommand& command, HalcorServer*,
                         UserSession* sharer, TcpConnection*) {
    const qint64 roomId = command.roomId();
    sharer->remoteControlAccessKeeper()->disableRemoteControlForRoom(roomId);
    viewersOf(sharer, roomId).sendToAll(ScreenSharingFinishedEvent(roomId, sharer->userId()));
}

// Only from the master himself, and only to the screens that let him.
void relayRemoteUserInput(const RemoteUserInputEvent& event, HalcorServer* server, UserSession* userSession,
                          TcpConnection*) {
    const qint64 masterUserId = event.masterUserId();
    const qint64 roomId = event.roomId();
    if (masterUserId != userSession->userId())
        return;

    TcpConnectionList receivers;
    for (const UserSession* slave : server->userSessionPool()->userSessionsByUserId(event.slaveUserId())) {
        if (!slave->remoteControlAccessKeeper()->isRemoteControlEnabledForUserInRoom(masterUserId, roomId))
            continue;
        if (TcpConnection* connection =
                ConnectionSelector(server).findConnectionByUserSessionId(slave->userSessionId()))
            receivers.append(connection);
    }
    receivers.sendToAll(event);
}

} // namespace

HandlerTable screenSharingHandlers() {
    return handlerTable<SendScreenVideoFrameRequestHandler, KeyFrameForScreenSharingRequiredRequestHandler,
                        SetRemoteControlEnabledRequestHandler>();
}

OneWayTable screenSharingOneWayFunctions() {
    return oneWayTable<&finishScreenSharing, &relayRemoteUserInput>();
}

} // namespace network_message_processor_impl
