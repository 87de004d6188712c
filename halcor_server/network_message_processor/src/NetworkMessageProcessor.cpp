#include "NetworkMessageProcessor.h"

#include "AttachmentFileStorage.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "NetworkMessageStatistician.h"
#include "PermissionChecker.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "ServerErrorEvent.h"
#include "TcpConnection.h"
#include "TurnQueue.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "UserSessionPool.h"
#include "WrongPasswords.h"
#include "user_registration/EmailAddressVerificationDataPool.h"
#include "user_registration/RegistrationLimits.h"

#include <QThreadPool>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

const Request* toRequest(const NetworkMessage& message) {
    return message.isRequest() ? static_cast<const Request*>(&message) : nullptr;
}

// Null when there is no handler.
RequestHandler* create(const HandlerEntry& entry, const Request* request,
                       const RequestHandler::Origin& origin) {
    return request && entry.create ? entry.create(*request, origin) : nullptr;
}

// In the request's own response where it has one for that.
void refuse(const NetworkMessage& message, const QString& reason, TcpConnection* connection) {
    const Request* request = toRequest(message);
    const QSharedPointer<Response> response =
        request ? NetworkMessage::createErrorResponse(*request, ResponseError(reason)) : nullptr;
    if (response)
        connection->sendToClient(response);
    else
        connection->sendToClient(ServerErrorEvent(reason));
}

// The log has the reason: mostly a disk that is full.
void refuseAfterFailure(const NetworkMessage& message, TcpConnection* connection) {
    refuse(message, u"The server cannot do this at the moment. Please try again later."_s, connection);
}

void start(RequestHandler* handler, TcpConnection* connection) {
    QObject::connect(handler, &RequestHandler::responseCreated, connection,
                     [handler, connection](const QSharedPointer<const Response>& response) {
                         connection->sendToClient(response, handler->answerTicket());
                     });
    QObject::connect(handler, &RequestHandler::failed, connection,
                     [connection](const Request& request) { refuseAfterFailure(request, connection); });
    handler->startAndDeleteLater();
}

} // namespace

NetworkMessageProcessor::NetworkMessageProcessor(HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_origin{.server = server,
               .parent = this,
               .attachmentFileStorage = new AttachmentFileStorage(server, this),
               .directoryQueue = new TurnQueue(100, this),
               .codeMailQueue = new TurnQueue(20, this),
               .verificationDataPool = new EmailAddressVerificationDataPool(this),
               .registrationLimits = new RegistrationLimits(this),
               .wrongPasswords = new WrongPasswords(this),
               // The application's common pool may be busy for minutes with the checksums of large files.
               .threadPool = new QThreadPool(this)},
      m_statistician(new NetworkMessageStatistician(u"[TCP] NetworkMessageStatistician"_s, this)) {}

void NetworkMessageProcessor::onNetworkMessage(const NetworkMessage& message, TcpConnection* connection) {
    if (!RequestHandlerFactory::findStateful(message.type()).hasLargeAnswer) {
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
    if (ExecutionMonitor::execute([&] { handle(message, connection, answerTicket); }) != 0)
        refuseAfterFailure(message, connection);
    m_statistician->onProcessingFinished(message.type());
}

void NetworkMessageProcessor::handle(const NetworkMessage& message, TcpConnection* connection,
                                     const Ticket& answerTicket) {
    const Request* request = toRequest(message);
    RequestHandler::Origin origin = m_origin;
    origin.connectionId = connection->connectionId();
    if (RequestHandler* handler =
            create(RequestHandlerFactory::findStateless(message.type()), request, origin))
        return start(handler, connection);

    UserSession* userSession =
        server()->userSessionPool()->findUserSessionByUserSessionId(connection->userSessionId());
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
    origin.answerTicket = answerTicket;
    if (RequestHandler* handler =
            create(RequestHandlerFactory::findStateful(message.type()), request, origin))
        return start(handler, connection);
    if (const auto handleOneWay = RequestHandlerFactory::findOneWay(message.type()))
        return handleOneWay(message, server(), userSession, connection);
    connection->sendToClient(
        ServerErrorEvent("Unhandled case: "_L1 + QString::number(message.type().value())));
}

RequestHandler* NetworkMessageProcessor::tryCreateRequestHandler(const Request& request) const {
    return create(RequestHandlerFactory::findStateless(request.type()), &request, m_origin);
}

RequestHandler* NetworkMessageProcessor::tryCreateRequestHandler(const Request& request, qint64 userId,
                                                                 const QByteArray& userSessionId) const {
    RequestHandler::Origin origin = m_origin;
    origin.userId = userId;
    origin.userSessionId = userSessionId;
    return create(RequestHandlerFactory::findStateful(request.type()), &request, origin);
}

Permission NetworkMessageProcessor::checkPermission(const NetworkMessage& message, qint64 userId) const {
    const Permission permission =
        PermissionChecker::checkPermission(message, Requester(userId, server()->engine()));
    if (permission.isDenied()) {
        const QString& reason = permission.denialReason();
        qWarning() << u"Permission denied, operation '%1', user '%2', denial reason: '%3'"_s.arg(
            message.type().name(), server()->engine()->userEngine()->findUserByUserId(userId).userName(),
            reason.isEmpty() ? u"Not specified"_s : reason);
    }
    return permission;
}
