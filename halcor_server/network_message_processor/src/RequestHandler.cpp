#include "RequestHandler.h"

#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserSessionPool.h"

#include <QThreadPool>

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

void RequestHandler::finalizeFromThreadPool(
    const std::function<QSharedPointer<const Response>()>& createResponse) {
    // The application's common pool may be busy for minutes with the checksums of large files.
    auto* pool = server()->component<QThreadPool>();
    setParent(pool); // which may end first, with its last work done
    pool->start([this, createResponse] {
        const int result = ExecutionMonitor::execute([this, &createResponse] {
            QMetaObject::invokeMethod(
                this, [this, response = createResponse()] { finalize(response); }, Qt::QueuedConnection);
        });
        if (result != 0)
            deleteLater(); // there will be no response
    });
}
