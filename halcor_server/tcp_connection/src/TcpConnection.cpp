/*
 * Stands for one client on the main thread, while a worker on another thread serves its socket.
 * What the worker tells passes through the client's task queue, which keeps messages, ends of
 * portions and the end of the connection in order. The worker hands over a portion of messages and
 * is told when it is handled, which may wait for tickets that are still held. What goes to the
 * client is passed to the worker's thread.
 */
#include "TcpConnection.h"

#include "ClientTasks.h"
#include "LargeAnswerQueue.h"
#include "RandomUtil.h"
#include "TcpSocketWorker.h"
#include "TcpSocketWorkerThreadPool.h"

#include <QSslSocket>

using tcp_connection_impl::ClientTasks;
using tcp_connection_impl::LargeAnswerQueue;
using tcp_connection_impl::TaskRounds;
using tcp_connection_impl::TcpSocketWorker;
using tcp_connection_impl::TcpSocketWorkerThreadPool;

TcpConnection::TcpConnection(QSslSocket* socket, TaskRounds* taskRounds, QObject* parent)
    : QObject(parent),
      m_connectionId(RandomUtil::randomByteArray(16)),
      m_peerAddress(socket->peerAddress()),
      m_tasks(new ClientTasks(taskRounds, this)),
      m_largeAnswerQueue(new LargeAnswerQueue(this)),
      m_worker(new TcpSocketWorker(socket)) {
    // The task runs later, when the signal's arguments are gone, so it holds copies of them. One
    // queue for the four signals keeps a portion's end behind its messages.
    const auto connectInTurn = [this](auto signal, auto function) {
        connect(m_worker, signal, this, [this, function](const auto&... arguments) {
            m_tasks->enqueue([this, function, arguments...] { (this->*function)(arguments...); });
        });
    };
    // Before the worker starts, so that nothing it tells is missed.
    connectInTurn(&TcpSocketWorker::networkMessageCreated, &TcpConnection::onNetworkMessageCreated);
    connectInTurn(&TcpSocketWorker::portionHandedOver, &TcpConnection::onPortionHandedOver);
    connectInTurn(&TcpSocketWorker::clientLeft, &TcpConnection::onClientLeft);
    connectInTurn(&TcpSocketWorker::disconnectedFromHost, &TcpConnection::onDisconnectedFromHost);
    m_workerThread = TcpSocketWorkerThreadPool::global()->startInWorkerThread(m_worker);
    qDebug("TcpConnection created");
}

TcpConnection::~TcpConnection() {
    // Comes first, while the members are still usable for those who listen.
    Q_EMIT isAboutToBeDestroyed(this);
    // The last messages, a log-out's response for one, still go out.
    m_workerThread->flush();
    // The worker belongs to its thread, which has to delete it there.
    m_worker->deleteLater();
    qDebug("TcpConnection destroyed");
}

bool TcpConnection::isCompressionEnabled() const {
    return m_worker->isCompressionEnabled();
}

// Takes effect once. An empty id, the same id again or another one is logged and changes nothing,
// and no signal is emitted.
void TcpConnection::setUserSessionId(const QByteArray& userSessionId) {
    if (userSessionId.isEmpty()) {
        qCritical("The userSessionId is empty.");
        return;
    }
    if (m_userSessionId == userSessionId) {
        qCritical("The userSessionId is already set to this value.");
        return;
    }
    if (!m_userSessionId.isEmpty()) {
        qCritical("Attempt to change an already set m_userSessionId.");
        return;
    }
    m_userSessionId = userSessionId;
    // Reaches the worker before the response that tells the client.
    QMetaObject::invokeMethod(m_worker, &TcpSocketWorker::onUserSessionBound);
    Q_EMIT userSessionIdSet(this);
}

void TcpConnection::sendToClient(const QSharedPointer<const NetworkMessage>& message, const Ticket& ticket) {
    m_workerThread->send(m_worker, message, ticket);
}

// The caller keeps its message, so a copy is sent.
void TcpConnection::sendToClient(const NetworkMessage& message) {
    sendToClientWithDeletion(message.clone());
}

// Takes ownership: the message is deleted when the last holder of the shared pointer lets it go.
void TcpConnection::sendToClientWithDeletion(NetworkMessage* message) {
    sendToClient(QSharedPointer<const NetworkMessage>(message));
}

// The calls made during one portion share a ticket, so the portion is handled when the last of its
// holders is done. This connection holds it, too, until the portion ends.
Ticket TcpConnection::delayNextMessages() {
    if (!m_delayTicket)
        m_delayTicket = createTicket();
    return m_delayTicket;
}

// The answer's ticket is also the portion's. A client whose answer is still waiting or unfinished
// thus does not get its next messages read.
void TcpConnection::answerWhenThereIsRoom(const std::function<void(const Ticket& ticket)>& answer) {
    m_largeAnswerQueue->enqueue(answer, delayNextMessages());
}

qint64 TcpConnection::memorySize() const {
    return m_worker->memorySize();
}

void TcpConnection::abort() {
    // Messages that already wait in the task queue are skipped from now on, though the worker
    // aborts a little later on its own thread.
    m_isAborted = true;
    QMetaObject::invokeMethod(m_worker, &TcpSocketWorker::abort);
}

void TcpConnection::onPortionHandedOver() {
    // Taking the ticket out gives the next portion a new one. The local copy keeps it alive until
    // the connection to destroyed() is made; if nobody else holds it, the delay ends when this
    // method is left.
    const Ticket ticket = std::exchange(m_delayTicket, nullptr);
    if (!ticket || m_hasClientLeft) {
        reportPortionHandled();
        return;
    }
    ++m_delayedPortions;
    connect(ticket.get(), &QObject::destroyed, this, &TcpConnection::onDelayEnded);
}

void TcpConnection::onDelayEnded() {
    // Tickets can outlive the client. With two portions delayed, onClientLeft() reports both and
    // leaves 0; when the two tickets go later, they must not be reported a second time.
    if (m_delayedPortions == 0)
        return; // the client has left
    --m_delayedPortions;
    reportPortionHandled();
}

void TcpConnection::reportPortionHandled() {
    QMetaObject::invokeMethod(m_worker, &TcpSocketWorker::onPortionHandled);
}

// The worker tells the end of the connection behind the client's last messages, which must not wait for work
// that may never end.
void TcpConnection::onClientLeft() {
    // Set before the loop, so that a portion that ends later is reported at once, whatever tickets
    // it has.
    m_hasClientLeft = true;
    m_largeAnswerQueue->close();
    while (m_delayedPortions > 0)
        onDelayEnded();
}

void TcpConnection::onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message) {
    if (!m_isAborted)
        Q_EMIT networkMessage(*message, this);
}

void TcpConnection::onDisconnectedFromHost() {
    Q_EMIT disconnectedFromHost(this);
}
