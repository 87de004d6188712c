#pragma once

#include "LogCapture.h"
#include "NetworkMessageProcessor.h"
#include "RequestHandler.h"
#include "ServerFixture.h"
#include "WaitUntil.h"

// A server that serves the messages of its clients. Handlers can also be asked directly.
class HandlerFixture : public ServerFixture {
public:
    using NetworkMessage = client_server_protocol::NetworkMessage;
    using Request = client_server_protocol::Request;
    using Response = client_server_protocol::Response;

    explicit HandlerFixture(const HalcorServerConfig& config = {},
                            EngineFixture::Database database = EngineFixture::InMemory)
        : ServerFixture(config, database), m_processor(new NetworkMessageProcessor(get(), get())) {
        QObject::connect(get(), &HalcorServer::networkMessage, m_processor,
                         &NetworkMessageProcessor::onNetworkMessage);
    }

    const NetworkMessageProcessor* processor() const { return m_processor; }

    // What the handler of the request answers a user, whatever the user's permissions.
    template <class ResponseType>
    ResponseType ask(const Request& request, qint64 userId, const QByteArray& userSessionId = {}) const {
        return answerOf<ResponseType>(m_processor->tryCreateRequestHandler(request, userId, userSessionId),
                                      request);
    }
    // For requests that may come before log-in.
    template <class ResponseType>
    ResponseType askStateless(const Request& request) const {
        return answerOf<ResponseType>(m_processor->tryCreateRequestHandler(request), request);
    }

    // The same as the text of the response's error, for requests that give nothing else back.
    template <class ResponseType>
    QString errorOf(const Request& request, qint64 userId) const {
        return ask<ResponseType>(request, userId).error().errorText();
    }

private:
    template <class ResponseType>
    ResponseType answerOf(RequestHandler* handler, const Request& request) const {
        QSharedPointer<const Response> response;
        if (!handler)
            qFatal("No handler: %s", qPrintable(request.type().name()));
        QObject::connect(handler, &RequestHandler::responseCreated, get(),
                         [&response](const QSharedPointer<const Response>& created) { response = created; });
        handler->startAndDeleteLater();
        if (!waitUntil([&response] { return !response.isNull(); }) ||
            response->type() != ResponseType().type() || response->requestId() != request.requestId())
            qFatal("Wrong answer: %s", response ? qPrintable(response->toString()) : "none");
        return static_cast<const ResponseType&>(*response);
    }

    NetworkMessageProcessor* m_processor;
};
