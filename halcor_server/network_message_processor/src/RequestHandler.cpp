#include "RequestHandler.h"

#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserSessionPool.h"

Engine* RequestHandler::engine() const {
    return server()->engine();
}

TcpConnection* RequestHandler::findRequesterConnection() const {
    return server()->tcpConnectionPool()->findConnectionByConnectionId(m_origin.connectionId);
}

UserSession* RequestHandler::findRequesterSession() const {
    return server()->userSessionPool()->findUserSessionByUserSessionId(m_origin.userSessionId);
}

void RequestHandler::sendToRequester(const NetworkMessage& message) const {
    if (TcpConnection* connection = findRequesterConnection())
        connection->sendToClient(message);
}

void RequestHandler::finalize(const QSharedPointer<const Response>& response) {
    if (std::exchange(m_isFinalized, true))
        return;
    deleteLater();
    Q_EMIT responseCreated(response);
}
