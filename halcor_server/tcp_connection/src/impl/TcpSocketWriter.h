#pragma once

#include "ClientMemory.h"
#include "Ticket.h"
#include "core/NetworkMessage.h"

#include <QQueue>

#include <atomic>

class QSslSocket;

namespace tcp_connection_impl {

class TcpSocketWorkerStats;

// Gives one socket the frames of its messages. Large ones, and those behind them, wait outside the socket:
// there they share the message's bytes with all its other receivers. What has time waits for company: small
// records and system calls for each of thousands who come to work would take all processors.
class TcpSocketWriter {
public:
    using NetworkMessage = client_server_protocol::NetworkMessage;

    TcpSocketWriter(QSslSocket* socket, TcpSocketWorkerStats* stats, ClientMemory* memory)
        : m_socket(socket), m_stats(stats), m_memory(memory) {}
    ~TcpSocketWriter() { discard(); }

    // More may wait from now on.
    void onUserSessionBound() { m_hasUserSession = true; }
    void setCompressionEnabled(bool isEnabled) { m_isCompressionEnabled = isEnabled; }
    bool isCompressionEnabled() const { return m_isCompressionEnabled; }

    // The ticket is given back when the socket has the whole message, and when it is dropped.
    void write(const NetworkMessage& message, const Ticket& ticket);
    // Something waits until the socket has room.
    bool isWaiting() const { return !m_frames.isEmpty() || m_hasMissedMessages; }
    // Of what waits until something else is written, or until somebody calls for it.
    qint64 heldBackSize() const { return m_heldBack.size(); }
    void writeHeldBack();
    // Gives the socket more when it has room.
    void writeNext();
    void discard();

    qint64 unsentSize() const;
    // Of what it has from here and has not sent yet.
    qint64 socketsSize() const;

private:
    struct Frame {
        QByteArray bytes;
        qint64 memoryShare;
        Ticket ticket;
    };

    bool leavesOutVideo(qint64 waitingSize);
    void onOverflow();
    void writeFrame(const QByteArray& frame, const Ticket& ticket);
    void removeFirstFrame();
    bool writeToSocket(const char* bytes, qsizetype size);

    QSslSocket* const m_socket;
    TcpSocketWorkerStats* const m_stats;
    ClientMemory* const m_memory;
    bool m_hasUserSession = false;
    bool m_isLeavingOutVideo = false;
    bool m_hasMissedMessages = false;
    std::atomic<bool> m_isCompressionEnabled = false;
    QByteArray m_heldBack; // whole frames
    QQueue<Frame> m_frames;
    qint64 m_framesSize = 0;  // of what the socket does not have yet
    qint64 m_answersSize = 0; // the part of it that has tickets
    qsizetype m_firstFrameSentSize = 0;
};

} // namespace tcp_connection_impl
