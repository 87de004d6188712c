#include "TcpSocketWorker.h"

#include "ExecutionMonitor.h"
#include "GreenTimer.h"

#include "handshake_login_logout/HandshakeRequest.h"

#include <QSslSocket>

#include <numeric>

using client_server_protocol::HandshakeRequest;
using client_server_protocol::MessageLimits;
using client_server_protocol::NetworkMessageType;

namespace tcp_connection_impl {

namespace {

constexpr int PingTimeoutMillis = 45'000;
constexpr qint64 MaxPauseMillis = 300'000;
// A client may have two portions waiting on the main thread: one is worked on while the other is read.
constexpr qint64 PortionSize = 128 * 1024;
constexpr int MaxWaitingPortions = 2;
constexpr qint64 MessageWeight = 512; // what a small message takes in memory
// Smaller frames inflate to a megabyte at most.
constexpr qsizetype MaxSizeWithoutTurn = 1024;
// What a connection takes even when nothing waits, most of it for TLS. Counted for strangers only: thousands
// of people who have logged in would be cut off on a small machine.
constexpr qint64 StrangersSize = 90 * 1024;
constexpr int MaxHoldBackMillis = 100;

} // namespace

TcpSocketWorker::Shared::Shared() {
    heldBackTimer.setSingleShot(true);
    heldBackTimer.setInterval(MaxHoldBackMillis);
}

TcpSocketWorker::TcpSocketWorker(QSslSocket* socket)
    : m_socket(socket),
      m_stats(socket->peerAddress()),
      m_writer(socket, &m_stats, &m_memory),
      m_receiver(MessageLimits::MaxSizeWithoutSession) {
    m_socket->setParent(this);
}

TcpSocketWorker::~TcpSocketWorker() {
    // Its last signals must not reach a half destroyed worker.
    m_socket->disconnect(this);
    delete m_socket;
    m_stats.onSocketDestroyed();
    qDebug() << "Destroyed;" << m_stats.toStringForLog();
}

void TcpSocketWorker::init(Shared* shared) {
    m_shared = shared;
    m_tasks = new ClientTasks(&shared->taskRounds, this);
    connect(&shared->heldBackTimer, &QTimer::timeout, this, &TcpSocketWorker::onHeldBackTimeout);
    m_pingTimer = new GreenTimer(this);
    m_pingTimer->setInterval(PingTimeoutMillis);
    m_pingTimer->setSingleShot(true);
    connect(m_pingTimer, &GreenTimer::timeout, this, &TcpSocketWorker::onPingTimeout);
    connect(m_socket, &QIODevice::readyRead, this, &TcpSocketWorker::onSocketReadyRead);
    connect(m_socket, &QSslSocket::encryptedBytesWritten, this, &TcpSocketWorker::onEncryptedBytesWritten);
    connect(m_socket, &QAbstractSocket::disconnected, this, &TcpSocketWorker::onSocketDisconnectedFromHost);

    // While reading is paused, the client has to wait, too.
    m_socket->setReadBufferSize(PortionSize);
    catchUp();
}

void TcpSocketWorker::send(const NetworkMessage& message, const Ticket& ticket) {
    // The main thread learns of a client's end only behind its last messages.
    if (m_socket->state() != QAbstractSocket::ConnectedState)
        return;
    runGuarded([&] { m_writer.write(message, ticket); });
    if (m_writer.heldBackSize() > 0 && !m_shared->heldBackTimer.isActive())
        m_shared->heldBackTimer.start();
}

void TcpSocketWorker::flush() {
    if (m_socket->bytesToWrite() > 0)
        runGuarded([this] { m_socket->flush(); });
    noteMemory();
}

void TcpSocketWorker::onEncryptedBytesWritten() {
    // The client takes its answers: a sign of life while nothing else of it is read.
    if (isPaused())
        m_pingTimer->start();
    if (m_writer.isWaiting())
        runGuarded([this] { m_writer.writeNext(); });
    noteMemory();
}

void TcpSocketWorker::onHeldBackTimeout() {
    if (m_writer.heldBackSize() == 0)
        return;
    runGuarded([this] { m_writer.writeHeldBack(); });
    flush();
}

void TcpSocketWorker::onPortionHandled() {
    const bool wasPaused = isPaused();
    m_waitingPortions.dequeue();
    noteMemory();
    if (m_waitingPortions.isEmpty())
        m_isWaitingForUserSession = false;
    if (!wasPaused || isPaused())
        return;
    runGuarded([this] { takeFrames(); });
    catchUp();
}

void TcpSocketWorker::onUserSessionBound() {
    m_hasUserSession = true;
    m_writer.onUserSessionBound();
    m_receiver.setMaxDataLength(MessageLimits::MaxPayloadSize);
    noteMemory();
}

// What has not been read yet is not handled any more, so it neither takes memory nor waits for its turn.
void TcpSocketWorker::abort() {
    m_frame = DataFrame();
    m_receiver = DataFrameReceiver(0);
    m_socket->abort();
    noteMemory();
}

// The socket tells of new bytes, and of its end, once: at that moment the worker may not have been there yet,
// or its reading was paused. So it looks for both itself when it begins to read, and when it goes on.
void TcpSocketWorker::catchUp() {
    onSocketReadyRead();
    if (m_socket->state() != QAbstractSocket::ConnectedState)
        onSocketDisconnectedFromHost();
}

void TcpSocketWorker::onSocketReadyRead() {
    m_sinceLastReadyRead.start();
    m_pingTimer->start();
    if (!isPaused()) {
        runGuarded([this] {
            QByteArray received = m_socket->readAll();
            m_stats.onDataReceived(received.size());
            m_receiver.append(std::move(received));
            takeFrames();
        });
    }
    noteMemory();
}

void TcpSocketWorker::takeFrames() {
    while (!isPaused() && takeFrame()) {
        const QByteArray& bytes = m_frame.data();
        if (bytes.size() > MaxSizeWithoutTurn && NetworkMessage::isCompressed(bytes))
            waitForTurn();
        else
            readFrame();
    }
    if (m_receiver.isHopeless()) {
        qCritical() << "Nothing but damaged frames; peer:" << m_stats.peerAddress().toString();
        m_socket->abort();
    }
}

// False when there is none yet, or when it has to wait.
bool TcpSocketWorker::takeFrame() {
    if (m_frame.isNull()) {
        const int nextSize = m_receiver.nextDataLength();
        if (isTooLarge(nextSize) && nextSize <= MessageLimits::MaxPayloadSize) {
            if (hasToWait())
                return false;
            m_receiver.refuseFrame();
        }
        m_frame = m_receiver.takeFrame();
    }
    return !m_frame.isNull() && !(isTooLarge(NetworkMessage::statedArgsSize(m_frame.data())) && hasToWait());
}

// All that is served before log-in is small.
bool TcpSocketWorker::isTooLarge(qsizetype size) const {
    return !m_hasUserSession && size > MessageLimits::MaxSizeWithoutSession;
}

// The messages before a large one may bring the user session that allows it.
bool TcpSocketWorker::hasToWait() {
    if (m_portionSize > 0)
        endPortion();
    m_isWaitingForUserSession = !m_waitingPortions.isEmpty();
    return m_isWaitingForUserSession;
}

// Few bytes can inflate to megabytes, whatever they state: the thread's other clients are served before the
// next large frame that does, and after a small one that did. Small ones are too many to let each of them
// wait.
void TcpSocketWorker::waitForTurn() {
    m_tasks->enqueue([this] { onTurn(); });
    m_isWaitingForTurn = true;
}

void TcpSocketWorker::onTurn() {
    m_isWaitingForTurn = false;
    runGuarded([this] {
        if (!m_frame.isNull())
            readFrame();
        takeFrames();
    });
    catchUp();
}

void TcpSocketWorker::readFrame() {
    QByteArray bytes = std::exchange(m_frame, DataFrame()).data();
    const qsizetype size = bytes.size();
    const qsizetype maxArgsSize =
        m_hasUserSession ? MessageLimits::MaxArgsSize : MessageLimits::MaxSizeWithoutSession;
    const QSharedPointer<NetworkMessage> message(
        NetworkMessage::createFromByteArray(std::move(bytes), maxArgsSize));
    if (message)
        onNetworkMessageCreated(message);
    else
        qCritical("Cannot create NetworkMessage from DataFrame.");
    const bool isCostly = !message || message->receivedArgsSize() > MaxSizeWithoutTurn;
    if (isCostly && size <= MaxSizeWithoutTurn)
        waitForTurn();
    m_portionSize += std::max(size, message ? message->receivedArgsSize() : 0) + MessageWeight;
    if (m_portionSize >= PortionSize)
        endPortion();
}

bool TcpSocketWorker::isPaused() const {
    return m_isWaitingForTurn || m_isWaitingForUserSession || m_waitingPortions.size() >= MaxWaitingPortions;
}

void TcpSocketWorker::endPortion() {
    m_waitingPortions.enqueue(std::exchange(m_portionSize, 0));
    Q_EMIT portionHandedOver();
}

void TcpSocketWorker::onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message) {
    if (message->type() == NetworkMessageType::HandshakeRequest) {
        const auto& handshake = static_cast<const HandshakeRequest&>(*message);
        m_writer.setCompressionEnabled(handshake.networkMessageTypesSupportedByClient().contains(
            qint16(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark)));
    }
    Q_EMIT networkMessageCreated(message);
}

void TcpSocketWorker::onPingTimeout() {
    if (m_socket->state() != QAbstractSocket::ConnectedState)
        return catchUp();
    const qint64 silentMillis = m_sinceLastReadyRead.elapsed();
    // The client may well speak while the server is not ready to listen. A longer pause never ends.
    if (isPaused() && m_writer.unsentSize() == 0 && silentMillis < MaxPauseMillis) {
        m_pingTimer->start();
        return;
    }
    qDebug() << "Ping timeout; timeout:" << silentMillis << ", peer:" << m_stats.peerAddress().toString();
    m_socket->abort();
}

void TcpSocketWorker::onSocketDisconnectedFromHost() {
    m_writer.discard();
    noteMemory();
    Q_EMIT clientLeft();
    if (isPaused() || std::exchange(m_isDisconnectReported, true))
        return;
    qDebug() << "Disconnected From Host; peer:" << m_stats.peerAddress().toString();
    Q_EMIT disconnectedFromHost();
}

void TcpSocketWorker::noteMemory() {
    const qint64 unreadSize = m_socket->bytesAvailable() + m_socket->encryptedBytesAvailable() +
                              m_receiver.size() + m_frame.data().size();
    const qint64 unsentSize = m_writer.heldBackSize() + m_writer.socketsSize();
    m_memory.setBufferSize(std::accumulate(m_waitingPortions.cbegin(), m_waitingPortions.cend(),
                                           unreadSize + unsentSize + (m_hasUserSession ? 0 : StrangersSize)));
}

// An exception costs this client its connection, not the others of the thread theirs.
void TcpSocketWorker::runGuarded(const std::function<void()>& turn) {
    if (ExecutionMonitor::execute(turn) != 0)
        m_socket->abort();
}

} // namespace tcp_connection_impl
