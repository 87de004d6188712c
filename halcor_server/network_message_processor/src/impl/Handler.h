#pragma once

#include "RequestHandler.h"
#include "core/Request.h"

#include <QHash>

class HalcorServer;
class TcpConnection;
class UserSession;

namespace network_message_processor_impl {

// A handler that waits for something before it calls finalize(). What it does after the wait is guarded().
template <class RequestType, class ResponseType>
class AsynchronousHandler : public RequestHandler {
public:
    using Request = RequestType;
    using Response = ResponseType;

    static constexpr bool HasLargeAnswer = false;

    ~AsynchronousHandler() override { this->reportFailureUnlessFinalized(m_request); }

    void init(const Request& request, const Origin& origin) {
        m_request = request;
        setOrigin(origin);
    }

protected:
    template <class... Values>
    Response answer(const Values&... values) const {
        return Response(m_request.requestId(), values...);
    }
    Response failure(const QString& errorText) const {
        return answer(client_server_protocol::ResponseError(errorText));
    }
    void finalize(Response response) {
        RequestHandler::finalize(QSharedPointer<Response>::create(std::move(response)));
    }
    template <class CreateResponse>
    void finalizeFromThreadPool(CreateResponse createResponse) {
        RequestHandler::finalizeFromThreadPool([createResponse = std::move(createResponse)] {
            return QSharedPointer<Response>::create(createResponse());
        });
    }

    Request m_request;
};

// The usual handler, which has its response at once:
//
//   class DeleteRoomRequestHandler : public Handler<DeleteRoomRequest, DeleteRoomResponse> {
//       Response handle() override;
//   };
template <class RequestType, class ResponseType>
class Handler : public AsynchronousHandler<RequestType, ResponseType> {
    void start() final { this->finalize(handle()); }
    virtual ResponseType handle() = 0;
};

// For answers that grow with the organisation, or with what people wrote and sent: only two of a client's are
// in memory at a time.
template <class HandlerClass>
class WithLargeAnswer : public HandlerClass {
public:
    static constexpr bool HasLargeAnswer = true;
};

using CreateHandler = RequestHandler* (*)(const client_server_protocol::Request& request,
                                          const RequestHandler::Origin& origin);
struct HandlerEntry {
    CreateHandler create = nullptr;
    bool hasLargeAnswer = false;
};
using HandlerTable = QHash<qint16, HandlerEntry>; // by message type

template <class HandlerClass>
RequestHandler* createHandler(const client_server_protocol::Request& request,
                              const RequestHandler::Origin& origin) {
    auto* handler = new HandlerClass;
    handler->setParent(origin.parent);
    handler->init(static_cast<const typename HandlerClass::Request&>(request), origin);
    return handler;
}

template <class... HandlerClasses>
HandlerTable handlerTable() {
    return {{typename HandlerClasses::Request().type().value(),
             {&createHandler<HandlerClasses>, HandlerClasses::HasLargeAnswer}}...};
}

// For messages that nobody answers, one function each:
//
//   void relayTypingState(const TypingStateBroadcast& broadcast, HalcorServer* server,
//                         UserSession* userSession, TcpConnection* connection);
template <class Message>
using HandleOneWay = void (*)(const Message& message, HalcorServer* server, UserSession* userSession,
                              TcpConnection* connection);
using OneWayTable = QHash<qint16, HandleOneWay<client_server_protocol::NetworkMessage>>; // by message type

template <class Message>
Message messageOf(HandleOneWay<Message> handle);

template <auto handle>
void handleAs(const client_server_protocol::NetworkMessage& message, HalcorServer* server,
              UserSession* userSession, TcpConnection* connection) {
    using Message = decltype(messageOf(handle));
    handle(static_cast<const Message&>(message), server, userSession, connection);
}

template <auto... handles>
OneWayTable oneWayTable() {
    return {{decltype(messageOf(handles))().type().value(), &handleAs<handles>}...};
}

} // namespace network_message_processor_impl
