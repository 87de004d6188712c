#include "RequestHandlerFactory.h"

namespace network_message_processor_impl {

namespace {

RequestHandler* tryCreate(const HandlerTable& table, const client_server_protocol::Request& request,
                          const RequestHandler::Origin& origin) {
    const CreateHandler create = table.value(request.type().value());
    return create ? create(request, origin) : nullptr;
}

HandlerTable unite(std::initializer_list<HandlerTable> topics) {
    HandlerTable handlers;
    for (const HandlerTable& topic : topics)
        handlers.insert(topic);
    return handlers;
}

} // namespace

RequestHandler* RequestHandlerFactory::tryCreateStateless(const client_server_protocol::Request& request,
                                                          const RequestHandler::Origin& origin) {
    static const HandlerTable handlers = unite({
        connectionHandlers(),
        loginHandlers(),
        pingHandlers(),
    });
    return tryCreate(handlers, request, origin);
}

RequestHandler* RequestHandlerFactory::tryCreateStateful(const client_server_protocol::Request& request,
                                                         const RequestHandler::Origin& origin) {
    static const HandlerTable handlers = unite({
        sessionHandlers(),
        roomHandlers(),
        membershipHandlers(),
        userHandlers(),
        importUsersHandlers(),
        userAndRoomFetchHandlers(),
        pictureHandlers(),
        textMessageHandlers(),
        textMessageFetchHandlers(),
    });
    return tryCreate(handlers, request, origin);
}

} // namespace network_message_processor_impl
