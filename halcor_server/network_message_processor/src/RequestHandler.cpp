#include "RequestHandler.h"

#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "UserSessionPool.h"

#include <QPointer>
#include <QThreadPool>

void RequestHandler::startAndDeleteLater() {
    run([this] { start(); });
}

void RequestHandler::run(const std::function<void()>& function) {
    if (ExecutionMonitor::execute(function) != 0)
        deleteLater();
}

Engine* RequestHandler::engine() const {
    return server()->engine();
}

TcpConnection* RequestHandler::findRequesterConnection() const {
    return server()->tcpConnectionPool()->findConnectionByConnectionId(m_origin.connectionId);
}

UserSession* RequestHandler::findRequesterSession() const {
    return server()->userSessionPool()->findUserSessionByUserSessionId(m_origin.userSessionId);
}

QHostAddress RequestHandler::requesterAddress() const {
    const TcpConnection* connection = findRequesterConnection();
    return connection ? connection->peerAddress() : QHostAddress();
}

void RequestHandler::sendToRequester(const NetworkMessage& message) const {
    if (TcpConnection* connection = findRequesterConnection())
        connection->sendToClient(message);
}

void RequestHandler::holdBackNextMessages() {
    if (TcpConnection* connection = findRequesterConnection())
        m_delayTicket = connection->delayNextMessages();
}

void RequestHandler::endWithConnection() {
    if (const TcpConnection* connection = findRequesterConnection())
        connect(connection, &QObject::destroyed, this, &QObject::deleteLater);
}

void RequestHandler::whenThereIsRoom(const std::function<void()>& answer) {
    TcpConnection* connection = findRequesterConnection();
    if (!connection)
        return answer();
    endWithConnection();
    connection->answerWhenThereIsRoom(guarded([this, answer](const Ticket& ticket) {
        m_origin.answerTicket = ticket;
        answer();
    }));
}

void RequestHandler::reportFailureUnlessFinalized(const client_server_protocol::Request& request) {
    if (!m_isFinalized)
        Q_EMIT failed(request);
}

void RequestHandler::finalize(const QSharedPointer<const Response>& response) {
    if (std::exchange(m_isFinalized, true))
        return;
    deleteLater();
    Q_EMIT responseCreated(response);
}

void RequestHandler::finalizeFromThreadPool(
    const std::function<QSharedPointer<const Response>()>& createResponse) {
    TcpConnection* connection = findRequesterConnection();
    QPointer<QObject> previous;
    if (connection) {
        connect(connection, &QObject::destroyed, this, [this] { m_hasClientLeft = true; });
        previous = connection->lastAnswerMaker();
        connection->setLastAnswerMaker(this);
    }
    const bool isCompressionAllowed = connection && connection->isCompressionEnabled();
    m_origin.threadPool->start(guarded([=, this] {
        if (m_hasClientLeft)
            return deleteLater();
        const QSharedPointer<const Response> response = createResponse();
        response->toFrame(isCompressionAllowed); // else the other clients of its socket's thread wait
        const auto finish = guarded([this, response] { finalize(response); });
        // A client that asks again, because something has changed, would otherwise keep the older answer.
        const auto finishInTurn = [this, previous, finish] {
            if (previous)
                connect(previous, &QObject::destroyed, this, finish);
            else
                finish();
        };
        QMetaObject::invokeMethod(this, finishInTurn, Qt::QueuedConnection);
    }));
}
