#pragma once

#include "Handler.h"

namespace network_message_processor_impl {

// Each topic's source file lists its own handlers.
// Before log-in:
HandlerTable connectionHandlers();
HandlerTable loginHandlers();
HandlerTable pingHandlers();
HandlerTable selfRegistrationHandlers();
// After it:
HandlerTable pingStatisticsHandlers();
HandlerTable serverHealthHandlers();
HandlerTable crashHandlers();
HandlerTable sessionHandlers();
HandlerTable roomHandlers();
HandlerTable membershipHandlers();
HandlerTable userHandlers();
HandlerTable importUsersHandlers();
HandlerTable userAndRoomFetchHandlers();
HandlerTable pictureHandlers();
HandlerTable textMessageHandlers();
HandlerTable textMessageFetchHandlers();
HandlerTable serverOptionHandlers();
HandlerTable attachmentHandlers();
HandlerTable attachmentFetchHandlers();
HandlerTable attachmentFileHandlers();
HandlerTable testDeliveryHandlers();
HandlerTable userIntercomHandlers();
HandlerTable cameraVideoHandlers();
HandlerTable screenSharingHandlers();
HandlerTable callHandlers();
HandlerTable nudgeHandlers();
HandlerTable presenceHandlers();
HandlerTable clientDeviceTokenHandlers();
HandlerTable userSessionHandlers();
HandlerTable basicPermissionHandlers();
// After it, and without an answer:
OneWayTable attachmentOneWayFunctions();
OneWayTable cameraVideoOneWayFunctions();
OneWayTable screenSharingOneWayFunctions();
OneWayTable typingOneWayFunctions();

// Both give null for a request that they don't serve.
class RequestHandlerFactory {
public:
    // For the few requests that may come before log-in.
    static RequestHandler* tryCreateStateless(const client_server_protocol::Request& request,
                                              const RequestHandler::Origin& origin);
    static RequestHandler* tryCreateStateful(const client_server_protocol::Request& request,
                                             const RequestHandler::Origin& origin);
    // True for requests whose answers take megabytes.
    static bool hasLargeAnswer(client_server_protocol::NetworkMessageType type);
    // The message's function; null when it has none.
    static HandleOneWay<client_server_protocol::NetworkMessage>
    findOneWay(const client_server_protocol::NetworkMessage& message);
};

} // namespace network_message_processor_impl
