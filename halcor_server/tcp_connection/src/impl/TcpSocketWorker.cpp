#include "TcpSocketWorker.h"

#include "DataFrame.h"
#include "ExecutionMonitor.h"
#include "GreenTimer.h"

#include "handshake_login_logout/HandshakeRequest.h"

#include <QDateTime>
#include <QSslSocket>

using client_server_protocol::HandshakeRequest;
using client_server_protocol::NetworkMessageType;

namespace tcp_connection_impl {

namespace {

constexpr int PingTimeoutMillis = 45'000;
constexpr int MaxPayloadSize = 8 * 1024 * 1024;
constexpr int MaxFrameSize = MaxPayloadSize + 16;
constexpr qint64 MaxUnsentSize = 40 * 1024 * 1024;
// A client may have two portions waiting on the main thread: one is worked on while the other is read.
constexpr qint64 PortionSize = 128 * 1024;
constexpr int MaxWaitingPortions = 2;
constexpr qint64 MessageWeight = 512; // what a small message takes in memory

} // namespace

TcpSocketWorker::TcpSocketWorker(QSslSocket* socket) : m_socket(socket), m_stats(socket->peerAddress()) {
    m_socket->setParent(this);
}

TcpSocketWorker::~TcpSocketWorker() {
    // Its last signals must not reach a half destroyed worker.
    m_socket->disconnect(this);
    delete m_socket;
    m_stats.onSocketDestroyed();
    qDebug() << "Destroyed;" << m_stats.toStringForLog();
}

void TcpSocketWorker::init() {
    m_pingTimer = new GreenTimer(this);
    m_pingTimer->setInterval(PingTimeoutMillis);
    m_pingTimer->setSingleShot(true);
    connect(m_pingTimer, &GreenTimer::timeout, this, &TcpSocketWorker::onPingTimeout);
    connect(m_socket, &QIODevice::readyRead, this, &TcpSocketWorker::onSocketReadyRead);
    connect(m_socket, &QAbstractSocket::disconnected, this, &TcpSocketWorker::onSocketDisconnectedFromHost);

    // While reading is paused, the client has to wait, too.
    m_socket->setReadBufferSize(PortionSize);
    // What came in before has no signal any more.
    onSocketReadyRead();
    if (m_socket->state() != QAbstractSocket::ConnectedState)
        onSocketDisconnectedFromHost();
}

void TcpSocketWorker::send(const NetworkMessage& message) {
    runGuarded([&] {
        const QByteArray& frame = message.toFrame(m_isCompressionEnabled);
        // The socket takes every write and keeps what the client does not read.
        const qint64 unsentSize = m_socket->bytesToWrite() + m_socket->encryptedBytesToWrite();
        if (unsentSize + frame.size() > MaxUnsentSize) {
            // Once, or a client that asks and never reads would fill the log.
            if (!std::exchange(m_isOverflowReported, true))
                qCritical("Unable to send networkMessage to client because m_outBuffer is full.");
            return;
        }
        if (unsentSize == 0)
            m_isOverflowReported = false;
        // Given as plain bytes, small frames join in one block of the socket's buffer, which becomes one
        // TLS record; a QByteArray would stay a block of its own.
        const qint64 sentSize = m_socket->write(frame.constData(), frame.size());
        if (sentSize < 0)
            qCritical() << "QTcpSocket write error; peer:" << m_stats.peerAddress().toString();
        else
            m_stats.onDataSent(sentSize);
    });
}

void TcpSocketWorker::flush() {
    if (m_socket->bytesToWrite() > 0)
        runGuarded([this] { m_socket->flush(); });
}

void TcpSocketWorker::onPortionHandled() {
    if (m_waitingPortions-- < MaxWaitingPortions)
        return;
    runGuarded([this] { takeFrames(); });
    onSocketReadyRead();
    if (m_socket->state() != QAbstractSocket::ConnectedState)
        onSocketDisconnectedFromHost();
}

void TcpSocketWorker::onSocketReadyRead() {
    if (isPaused())
        return;
    m_lastReadyReadUtcMillis = QDateTime::currentMSecsSinceEpoch();
    m_pingTimer->start();
    runGuarded([this] { readFrames(); });
}

void TcpSocketWorker::readFrames() {
    QByteArray received = m_socket->readAll();
    m_stats.onDataReceived(received.size());
    if (m_inBuffer.isEmpty())
        m_inBuffer = std::move(received);
    else
        m_inBuffer += received;

    const qsizetype sizeBefore = m_inBuffer.size();
    if (mayHoldFrame())
        takeFrames();
    m_searchedSize = m_inBuffer.size() == sizeBefore ? sizeBefore : 0;
    if (m_searchedSize > MaxFrameSize) {
        qCritical() << "No frame within" << sizeBefore << "bytes; peer:" << m_stats.peerAddress().toString();
        m_socket->abort();
    }
}

// Bytes that were searched in vain are not searched again with every few new ones.
bool TcpSocketWorker::mayHoldFrame() const {
    const QByteArrayView signature(DataFrame::DataFrameSignature);
    return m_inBuffer.startsWith(signature) ||
           m_inBuffer.indexOf(signature, std::max<qsizetype>(0, m_searchedSize - signature.size() + 1)) >= 0;
}

void TcpSocketWorker::takeFrames() {
    while (!isPaused()) {
        const DataFrame frame = DataFrame::readFrom(&m_inBuffer, MaxPayloadSize);
        if (frame.isNull())
            break;
        const QSharedPointer<NetworkMessage> message(NetworkMessage::createFromByteArray(frame.data()));
        if (message)
            onNetworkMessageCreated(message);
        else
            qCritical("Cannot create NetworkMessage from DataFrame.");
        m_portionSize += frame.data().size() + MessageWeight;
        if (m_portionSize >= PortionSize)
            endPortion();
    }
    if (m_inBuffer.isEmpty())
        m_inBuffer = QByteArray(); // an idle client keeps no memory
}

bool TcpSocketWorker::isPaused() const {
    return m_waitingPortions == MaxWaitingPortions;
}

void TcpSocketWorker::endPortion() {
    m_portionSize = 0;
    ++m_waitingPortions;
    if (isPaused())
        m_pingTimer->stop();
    Q_EMIT portionHandedOver();
}

void TcpSocketWorker::onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message) {
    if (message->type() == NetworkMessageType::HandshakeRequest) {
        const auto& handshake = static_cast<const HandshakeRequest&>(*message);
        m_isCompressionEnabled = handshake.networkMessageTypesSupportedByClient().contains(
            qint16(NetworkMessageType::NetworkMessageWithCompressedArgsDataMark));
    }
    Q_EMIT networkMessageCreated(message);
}

void TcpSocketWorker::onPingTimeout() {
    if (m_socket->state() != QAbstractSocket::ConnectedState) {
        onSocketReadyRead();
        onSocketDisconnectedFromHost();
        return;
    }
    qDebug() << "Ping timeout; timeout:" << QDateTime::currentMSecsSinceEpoch() - m_lastReadyReadUtcMillis
             << ", peer:" << m_stats.peerAddress().toString();
    m_socket->abort();
}

void TcpSocketWorker::onSocketDisconnectedFromHost() {
    if (isPaused() || std::exchange(m_isDisconnectReported, true))
        return;
    qDebug() << "Disconnected From Host; peer:" << m_stats.peerAddress().toString();
    Q_EMIT disconnectedFromHost();
}

// An exception costs this client its connection, not the others of the thread theirs.
void TcpSocketWorker::runGuarded(const std::function<void()>& turn) {
    if (ExecutionMonitor::execute(turn) != 0)
        m_socket->abort();
}

} // namespace tcp_connection_impl
