/*
 * Passes camera pictures on to the people who may see them, without storing them. Plain and SVC
 * frames share viewersOf() and sendFrame(); they differ in that a plain frame is one event for
 * all, while an SVC frame is made for each viewer by that viewer's quality manager. Confirmations
 * from viewers go back to the same manager. Snapshots don't depend on who watches: they go to the
 * connections of people with mutual rooms.
 */
#include "ConnectionSelector.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "ServerErrorEvent.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "video/CameraSnapshotBroadcast.h"
#include "video/SvcVideoFrameEvent.h"
#include "video/SvcVideoFrameEventConfirmationCommand.h"
#include "video/TransmitSvcVideoFrameRequest.h"
#include "video/TransmitSvcVideoFrameResponse.h"
#include "video/TransmitVideoFrameRequest.h"
#include "video/TransmitVideoFrameResponse.h"
#include "video/VideoFrameEvent.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Who watches a room that the sender streams to.
QList<UserSession*> viewersOf(const UserSession* sender) {
    const FlatSet<qint64>& roomIds = sender->userIntercomSummary().roomIdsToStreamCameraTo();
    const bool isEchoEnabled = sender->userSessionDiagnosticSettings().isVideoEchoEnabled();
    // Being in a room isn't enough, so this is only the first choice, which the next step narrows
    // down.
    QList<UserSession*> viewers = sender->server()->userSessionPool()->userSessionsByRoomIds(roomIds);
    // If the sender streams to rooms 3 and 5, a session that watches 5 and 9 stays and one that
    // watches only 9 goes.
    viewers.removeIf([&](const UserSession* userSession) {
        // Only the sending session itself is left out, not other sessions of the same user. With
        // echo on it must still watch one of the rooms to see itself.
        return (userSession == sender && !isEchoEnabled) ||
               !userSession->userIntercomSummary().roomIdsToReceiveCameraFrom().intersects(roomIds);
    });
    return viewers;
}

// Unlike other events, camera frames go to every connection of a session.
void sendFrame(const QSharedPointer<const NetworkMessage>& event, const UserSession* viewer) {
    const TcpConnectionPool* pool = viewer->server()->tcpConnectionPool();
    for (TcpConnection* connection : pool->connectionsByUserSessionId(viewer->userSessionId()))
        connection->sendToClient(event);
}

class TransmitVideoFrameRequestHandler
    : public Handler<TransmitVideoFrameRequest, TransmitVideoFrameResponse> {
    Response handle() override {
        // Without a session there are no rooms to stream to: the frame is dropped, and the client
        // gets its normal answer.
        if (const UserSession* sender = findRequesterSession()) {
            // Made once and shared by all viewers, so the picture isn't built again for each. It
            // is const because many connections hold it.
            const auto event =
                QSharedPointer<const VideoFrameEvent>::create(sender->userId(), m_request.videoFrame());
            for (const UserSession* viewer : viewersOf(sender))
                sendFrame(event, viewer);
        }
        return answer();
    }
};

class TransmitSvcVideoFrameRequestHandler
    : public Handler<TransmitSvcVideoFrameRequest, TransmitSvcVideoFrameResponse> {
    Response handle() override {
        if (const UserSession* sender = findRequesterSession()) {
            for (UserSession* viewer : viewersOf(sender)) {
                // Made inside the loop, since the result depends on the viewer and can't be shared
                // as a plain frame is.
                const auto event = QSharedPointer<const SvcVideoFrameEvent>::create(
                    viewer->svcVideoQualityManager().makeVideoFrameEvent(sender, m_request.svcVideoFrame()));
                // A null event means that this viewer gets nothing for this frame; the others
                // aren't affected.
                if (!event->isNull())
                    sendFrame(event, viewer);
            }
        }
        // The server's clock, read after the frames were handed to the connections.
        return answer(QDateTime::currentMSecsSinceEpoch());
    }
};

void confirmSvcVideoFrame(const SvcVideoFrameEventConfirmationCommand& confirmation, HalcorServer*,
                          UserSession* userSession, TcpConnection*) {
    // The session here is the viewer's, so the confirmation reaches the manager that made the
    // event and not the one of the frame's sender.
    userSession->svcVideoQualityManager().onVideoFrameConfirmation(confirmation);
}

void relayCameraSnapshot(const CameraSnapshotBroadcast& broadcast, HalcorServer* server,
                         UserSession* userSession, TcpConnection* connection) {
    // The client writes this id itself. Without the comparison it could send pictures in somebody
    // else's name. As a one-way message has no answer, the error goes back as an event.
    if (broadcast.userId() == userSession->userId())
        ConnectionSelector(server).connectionsByMutualRooms(broadcast.userId()).sendToAll(broadcast);
    else
        connection->sendToClient(ServerErrorEvent(u"session->userId() != broadcast.userId()"_s));
}

} // namespace

HandlerTable cameraVideoHandlers() {
    return handlerTable<TransmitVideoFrameRequestHandler, TransmitSvcVideoFrameRequestHandler>();
}

OneWayTable cameraVideoOneWayFunctions() {
    return oneWayTable<&confirmSvcVideoFrame, &relayCameraSnapshot>();
}

} // namespace network_message_processor_impl
