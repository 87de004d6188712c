#pragma once

#include <QByteArray>

#include <atomic>

namespace tcp_connection_impl {

// What the server keeps for one client, as TcpConnection::memorySize() tells it, and for all of them. The
// client's worker tells, every thread may ask.
class ClientMemory {
public:
    ~ClientMemory() { setBufferSize(0); }

    // For all clients, on all threads.
    static qint64 totalSize();
    qint64 size() const { return m_bufferSize + m_framesSize; }

    // Of the buffers that are the client's own.
    void setBufferSize(qint64 size);
    // For a frame that waits: a large one counts once in the total, however many clients it waits for. Gives
    // this client's share of it, which goes back with the frame.
    qint64 addFrame(const QByteArray& frame);
    void removeFrame(const QByteArray& frame, qint64 share);

private:
    std::atomic<qint64> m_bufferSize = 0;
    std::atomic<qint64> m_framesSize = 0;
};

} // namespace tcp_connection_impl
