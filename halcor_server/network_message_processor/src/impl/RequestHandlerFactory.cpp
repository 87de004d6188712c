#include "RequestHandlerFactory.h"

using client_server_protocol::NetworkMessageType;

namespace network_message_processor_impl {

namespace {

RequestHandler* tryCreate(const HandlerTable& table, const client_server_protocol::Request& request,
                          const RequestHandler::Origin& origin) {
    const CreateHandler create = table.value(request.type().value());
    return create ? create(request, origin) : nullptr;
}

template <class Table>
Table unite(std::initializer_list<Table> topics) {
    Table handlers;
    for (const Table& topic : topics)
        handlers.insert(topic);
    return handlers;
}

} // namespace

RequestHandler* RequestHandlerFactory::tryCreateStateless(const client_server_protocol::Request& request,
                                                          const RequestHandler::Origin& origin) {
    static const HandlerTable handlers = unite<HandlerTable>({
        connectionHandlers(),
        loginHandlers(),
        pingHandlers(),
        selfRegistrationHandlers(),
    });
    return tryCreate(handlers, request, origin);
}

RequestHandler* RequestHandlerFactory::tryCreateStateful(const client_server_protocol::Request& request,
                                                         const RequestHandler::Origin& origin) {
    static const HandlerTable handlers = unite<HandlerTable>({
        sessionHandlers(),
        roomHandlers(),
        membershipHandlers(),
        userHandlers(),
        importUsersHandlers(),
        userAndRoomFetchHandlers(),
        pictureHandlers(),
        textMessageHandlers(),
        textMessageFetchHandlers(),
        serverOptionHandlers(),
        attachmentHandlers(),
        attachmentFetchHandlers(),
        attachmentFileHandlers(),
        testDeliveryHandlers(),
        userIntercomHandlers(),
        cameraVideoHandlers(),
        screenSharingHandlers(),
        callHandlers(),
        nudgeHandlers(),
        presenceHandlers(),
        clientDeviceTokenHandlers(),
        userSessionHandlers(),
        basicPermissionHandlers(),
        pingStatisticsHandlers(),
        serverHealthHandlers(),
        crashHandlers(),
    });
    return tryCreate(handlers, request, origin);
}

HandleOneWay<client_server_protocol::NetworkMessage>
RequestHandlerFactory::findOneWay(const client_server_protocol::NetworkMessage& message) {
    static const OneWayTable functions = unite<OneWayTable>({
        attachmentOneWayFunctions(),
        cameraVideoOneWayFunctions(),
        screenSharingOneWayFunctions(),
        typingOneWayFunctions(),
    });
    return functions.value(message.type().value());
}

bool RequestHandlerFactory::hasLargeAnswer(NetworkMessageType type) {
    switch (type.value()) {
    case NetworkMessageType::UserPictureRequest:
    case NetworkMessageType::RoomPictureRequest:
    case NetworkMessageType::UserThumbnailsRequest:
    case NetworkMessageType::AttachmentChunkRequest:
    case NetworkMessageType::AttachmentThumbnailRequest:
    case NetworkMessageType::RoomsByRoomIdsRequest:
    case NetworkMessageType::UserIntercomSummariesRequest:
    case NetworkMessageType::TextMessagesInRoomRequest:
    case NetworkMessageType::LatestTextMessagesInRoomRequest:
    case NetworkMessageType::TextMessageBundleRequest:
    case NetworkMessageType::TextMessagePagesRequest:
    case NetworkMessageType::TextMessageIdToLastModifiedRequest:
    case NetworkMessageType::AttachmentPagesRequest:
    case NetworkMessageType::AttachmentIdToLastModifiedRequest:
    case NetworkMessageType::UsersToRoomsChartRequest:
    case NetworkMessageType::PingTimesRequest:
    case NetworkMessageType::ServerCrashReportsRequest:
        return true;
    default:
        return false;
    }
}

} // namespace network_message_processor_impl
