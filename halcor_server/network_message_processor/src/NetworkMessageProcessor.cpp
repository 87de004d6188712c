#include "NetworkMessageProcessor.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "NetworkMessageStatistician.h"
#include "PermissionChecker.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "ServerErrorEvent.h"
#include "TcpConnection.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "UserSessionPool.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

const Request* toRequest(const NetworkMessage& message) {
    return message.isRequest() ? static_cast<const Request*>(&message) : nullptr;
}

// False when there is no handler.
bool start(RequestHandler* handler, TcpConnection* connection, const Ticket& answerTicket) {
    if (!handler)
        return false;
    QObject::connect(handler, &RequestHandler::responseCreated, connection,
                     [connection, answerTicket](const QSharedPointer<const Response>& response) {
                         connection->sendToClient(response, answerTicket);
                     });
    try {
        handler->startAndDeleteLater();
    } catch (...) {
        handler->disconnect(connection); // or it would keep the room of an answer that never comes
        throw;
    }
    return true;
}

} // namespace

NetworkMessageProcessor::NetworkMessageProcessor(HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_server(server),
      m_statistician(new NetworkMessageStatistician(u"[TCP] NetworkMessageStatistician"_s, this)) {}

void NetworkMessageProcessor::onNetworkMessage(const NetworkMessage& message, TcpConnection* connection) {
    if (!RequestHandlerFactory::hasLargeAnswer(message.type())) {
        process(message, connection, Ticket());
        return;
    }
    const QSharedPointer<const NetworkMessage> request(message.clone());
    connection->answerWhenThereIsRoom(
        [this, request, connection](const Ticket& ticket) { process(*request, connection, ticket); });
}

void NetworkMessageProcessor::process(const NetworkMessage& message, TcpConnection* connection,
                                      const Ticket& answerTicket) {
    m_statistician->onProcessingStarted();
    handle(message, connection, answerTicket);
    m_statistician->onProcessingFinished(message.type());
}

void NetworkMessageProcessor::handle(const NetworkMessage& message, TcpConnection* connection,
                                     const Ticket& answerTicket) {
    const Request* request = toRequest(message);
    RequestHandler::Origin origin{.server = m_server, .connectionId = connection->connectionId()};
    if (request &&
        start(RequestHandlerFactory::tryCreateStateless(*request, origin), connection, answerTicket))
        return;

    UserSession* userSession =
        m_server->userSessionPool()->findUserSessionByUserSessionId(connection->userSessionId());
    if (!userSession) {
        connection->sendToClient(
            ServerErrorEvent("You need to login first to perform this action: "_L1 + message.toLogString()));
        return;
    }
    userSession->expirer()->onUserSessionAccessedByClient();

    const Permission permission = checkPermission(message, userSession->userId());
    if (permission.isDenied()) {
        refuse(message, permission.displayText(), connection);
        return;
    }

    origin.userId = userSession->userId();
    origin.userSessionId = userSession->userSessionId();
    if (request &&
        start(RequestHandlerFactory::tryCreateStateful(*request, origin), connection, answerTicket))
        return;
    if (const auto handleOneWay = RequestHandlerFactory::findOneWay(message))
        return handleOneWay(message, m_server, userSession, connection);
    connection->sendToClient(
        ServerErrorEvent("Unhandled case: "_L1 + QString::number(message.type().value())));
}

RequestHandler* NetworkMessageProcessor::tryCreateRequestHandler(const Request& request) const {
    return RequestHandlerFactory::tryCreateStateless(request, {.server = m_server});
}

RequestHandler* NetworkMessageProcessor::tryCreateRequestHandler(const Request& request, qint64 userId,
                                                                 const QByteArray& userSessionId) const {
    return RequestHandlerFactory::tryCreateStateful(
        request, {.server = m_server, .userId = userId, .userSessionId = userSessionId});
}

Permission NetworkMessageProcessor::checkPermission(const NetworkMessage& message, qint64 userId) const {
    const Permission permission =
        PermissionChecker::checkPermission(message, Requester(userId, m_server->engine()));
    if (permission.isDenied()) {
        const QString& reason = permission.denialReason();
        qWarning() << u"Permission denied, operation '%1', user '%2', denial reason: '%3'"_s.arg(
            message.type().name(), m_server->engine()->userEngine()->findUserByUserId(userId).userName(),
            reason.isEmpty() ? u"Not specified"_s : reason);
    }
    return permission;
}

// In the request's own response where it has one for that.
void NetworkMessageProcessor::refuse(const NetworkMessage& message, const QString& reason,
                                     TcpConnection* connection) const {
    const Request* request = toRequest(message);
    const QSharedPointer<Response> response =
        request ? NetworkMessage::createErrorResponse(*request, ResponseError(reason)) : nullptr;
    if (response)
        connection->sendToClient(response);
    else
        connection->sendToClient(ServerErrorEvent(reason));
}
