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
HandlerTable pushNotificationHandlers();
HandlerTable userSessionHandlers();
HandlerTable basicPermissionHandlers();
// After it, and without an answer:
OneWayTable attachmentOneWayFunctions();
OneWayTable cameraVideoOneWayFunctions();
OneWayTable screenSharingOneWayFunctions();
OneWayTable typingOneWayFunctions();

// What serves a message type; null when nothing does.
class RequestHandlerFactory {
public:
    using NetworkMessageType = client_server_protocol::NetworkMessageType;

    // For the few requests that may come before log-in.
    static HandlerEntry findStateless(NetworkMessageType type);
    static HandlerEntry findStateful(NetworkMessageType type);
    static HandleOneWay<client_server_protocol::NetworkMessage> findOneWay(NetworkMessageType type);
};

} // namespace network_message_processor_impl
