/*
 * Passes the news that somebody is typing on to the other connections of the room, without storing
 * or answering anything.
 */
#include "ConnectionSelector.h"
#include "RequestHandlerFactory.h"
#include "TypingStateBroadcast.h"
#include "UserSession.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

void relayTypingState(const TypingStateBroadcast& broadcast, HalcorServer* server, UserSession* userSession,
                      TcpConnection*) {
    // A broadcast in another user's name is dropped silently.
    if (broadcast.userId() != userSession->userId())
        return;
    TcpConnectionList connections = ConnectionSelector(server).connectionsByRoomId(broadcast.roomId());
    // Only the sender's own session is left out; other sessions of the same user stay in the list.
    connections.removeAllByUserSessionId(userSession->userSessionId());
    connections.sendToAll(broadcast);
}

} // namespace

OneWayTable typingOneWayFunctions() {
    return oneWayTable<&relayTypingState>();
}

} // namespace network_message_processor_impl
