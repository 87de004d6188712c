/*
 * Finds what serves a message type by merging the tables of the topics into three: requests before
 * log-in, requests after it, and messages without an answer. Each finder keeps its merged table in
 * a local static, so the first call builds it and later calls only look up the type's value. A
 * handler listed by its topic is found only through the finder whose list names that topic.
 */
#include "RequestHandlerFactory.h"

namespace network_message_processor_impl {

namespace {

// The tables go in one after another under the same keys, so if two topics listed one type, the
// later in the list would silently replace the earlier.
template <class Table>
Table unite(std::initializer_list<Table> topics) {
    Table handlers;
    for (const Table& topic : topics)
        handlers.insert(topic);
    return handlers;
}

} // namespace

HandlerEntry RequestHandlerFactory::findStateless(NetworkMessageType type) {
    static const HandlerTable handlers = unite<HandlerTable>({
        connectionHandlers(),
        loginHandlers(),
        pingHandlers(),
        selfRegistrationHandlers(),
    });
    // A type that is not in the table gives a default-constructed entry, which is the null that
    // callers have to test for.
    return handlers.value(type.value());
}

HandlerEntry RequestHandlerFactory::findStateful(NetworkMessageType type) {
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
        pushNotificationHandlers(),
        userSessionHandlers(),
        basicPermissionHandlers(),
        pingStatisticsHandlers(),
        serverHealthHandlers(),
        crashHandlers(),
    });
    return handlers.value(type.value());
}

HandleOneWay<client_server_protocol::NetworkMessage>
RequestHandlerFactory::findOneWay(NetworkMessageType type) {
    static const OneWayTable functions = unite<OneWayTable>({
        attachmentOneWayFunctions(),
        cameraVideoOneWayFunctions(),
        screenSharingOneWayFunctions(),
        typingOneWayFunctions(),
    });
    return functions.value(type.value());
}

} // namespace network_message_processor_impl
