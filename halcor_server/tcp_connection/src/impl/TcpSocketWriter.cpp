#include "TcpSocketWriter.h"

#include "DataFrame.h"
#include "DataSyncRequiredEvent.h"
#include "TcpSocketWorkerStats.h"
#include "core/MessageLimits.h"

#include <QDebug>
#include <QSslSocket>

using client_server_protocol::DataSyncRequiredEvent;
using client_server_protocol::MessageLimits;
using client_server_protocol::NetworkMessageType;

namespace tcp_connection_impl {

namespace {

constexpr qint64 MaxUnsentSize = 40 * 1024 * 1024;
constexpr qint64 MaxUnsentSizeWithoutSession = 1024 * 1024;
// Video that comes late is worthless, and texts and calls wait behind it. With less, each short pause of a
// wireless network would cost frames.
constexpr qint64 MaxUnsentSizeBeforeVideo = 2 * 1024 * 1024;
constexpr qsizetype SliceSize = 64 * 1024;
// Of answers like files, which few fetch at a time. A new picture goes to thousands at once: of that, each
// socket has no more than a slice to encrypt and keep.
constexpr qint64 SocketsShare = 256 * 1024;
// Of a client that has caught up. More than the socket has while a file is fetched.
constexpr qint64 CaughtUpSize = 2 * SocketsShare;

bool isVideo(NetworkMessageType type) {
    return type == NetworkMessageType::SvcVideoFrameEvent ||
           type == NetworkMessageType::ScreenVideoFrameEvent || type == NetworkMessageType::VideoFrameEvent;
}

// Thousands are told that somebody has come or gone, and nobody misses it for a moment.
bool hasTime(NetworkMessageType type) {
    return type == NetworkMessageType::PresenceStatusChangedEvent;
}

} // namespace

void TcpSocketWriter::write(const NetworkMessage& message, const Ticket& ticket) {
    // Tested before the frame is made, which takes the memory and time that are to be saved.
    const qint64 unsentSize = this->unsentSize() + heldBackSize();
    const qint64 maxUnsentSize = m_hasUserSession ? MaxUnsentSize : MaxUnsentSizeWithoutSession;
    // Whoever fetches files goes on watching: there is always a chunk that waits.
    if (isVideo(message.type()) && leavesOutVideo(unsentSize - m_answersSize))
        return;
    if (unsentSize >= maxUnsentSize) {
        onOverflow();
        return;
    }
    const QByteArray& frame = message.toFrame(m_isCompressionEnabled);
    if (unsentSize + frame.size() > maxUnsentSize) {
        onOverflow();
        return;
    }
    // Clients leave when a frame is too long for them, and come back to ask for answers. But what one of them
    // sends on must not take the connection from all others.
    if (!ticket && frame.size() > DataFrame::HeaderSize + MessageLimits::MaxPayloadSize) {
        qCritical() << "Too long for any client:" << message.type().name();
        return;
    }
    if (hasTime(message.type()) && !ticket) {
        m_heldBack += frame;
        return;
    }
    writeHeldBack();
    writeFrame(frame, ticket);
}

// Frames build on each other: after a missing one, single ones that have room would show nothing, and viewers
// would ask for key frames again and again.
bool TcpSocketWriter::leavesOutVideo(qint64 waitingSize) {
    m_isLeavingOutVideo = waitingSize > (m_isLeavingOutVideo ? CaughtUpSize : MaxUnsentSizeBeforeVideo);
    return m_isLeavingOutVideo;
}

void TcpSocketWriter::writeHeldBack() {
    if (!m_heldBack.isEmpty())
        writeFrame(std::exchange(m_heldBack, QByteArray()), {});
}

void TcpSocketWriter::writeFrame(const QByteArray& frame, const Ticket& ticket) {
    if (m_frames.isEmpty() && !ticket && frame.size() <= SliceSize) {
        writeToSocket(frame.constData(), frame.size());
        return;
    }
    m_frames.enqueue({frame, m_memory->addFrame(frame), ticket});
    m_framesSize += frame.size();
    if (ticket)
        m_answersSize += frame.size();
    writeNext();
}

void TcpSocketWriter::writeNext() {
    while (!m_frames.isEmpty() && socketsSize() < (m_frames.head().ticket ? SocketsShare : SliceSize)) {
        const QByteArray& frame = m_frames.head().bytes;
        const qsizetype size = std::min(SliceSize, frame.size() - m_firstFrameSentSize);
        if (!writeToSocket(frame.constData() + m_firstFrameSentSize, size)) {
            discard();
            return;
        }
        m_framesSize -= size;
        if (m_frames.head().ticket)
            m_answersSize -= size;
        m_firstFrameSentSize += size;
        if (m_firstFrameSentSize == frame.size())
            removeFirstFrame();
    }
    // It can still fetch what it has missed, and nothing else would tell it. Before it has caught up, it
    // would miss more, and be told again and again.
    if (m_hasMissedMessages && unsentSize() - m_answersSize <= CaughtUpSize) {
        m_hasMissedMessages = false;
        writeFrame(DataSyncRequiredEvent(false).toFrame(m_isCompressionEnabled), {});
    }
}

void TcpSocketWriter::discard() {
    m_heldBack.clear();
    while (!m_frames.isEmpty())
        removeFirstFrame();
    m_framesSize = 0;
    m_answersSize = 0;
}

void TcpSocketWriter::removeFirstFrame() {
    const Frame frame = m_frames.dequeue();
    m_memory->removeFrame(frame.bytes, frame.memoryShare);
    m_firstFrameSentSize = 0;
}

qint64 TcpSocketWriter::unsentSize() const {
    return m_framesSize + socketsSize();
}

void TcpSocketWriter::onOverflow() {
    m_hasMissedMessages = m_hasUserSession;
    qCritical("Unable to send networkMessage to client because m_outBuffer is full.");
}

qint64 TcpSocketWriter::socketsSize() const {
    return m_socket->bytesToWrite() + m_socket->encryptedBytesToWrite();
}

// Given as plain bytes, small frames join in one block of the socket's buffer, which becomes one TLS record;
// a QByteArray would stay a block of its own.
bool TcpSocketWriter::writeToSocket(const char* bytes, qsizetype size) {
    const qint64 sentSize = m_socket->write(bytes, size);
    if (sentSize < 0) {
        qCritical() << "QTcpSocket write error; peer:" << m_stats->peerAddress().toString();
        return false;
    }
    m_stats->onDataSent(sentSize);
    return true;
}

} // namespace tcp_connection_impl
