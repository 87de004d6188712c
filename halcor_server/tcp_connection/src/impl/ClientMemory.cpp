#include "ClientMemory.h"

#include <QHash>
#include <QMutex>

namespace tcp_connection_impl {

namespace {

// Below that nobody notices a change, and messages need not touch what all threads share.
constexpr qint64 NotedSize = 16 * 1024;

std::atomic<qint64> total = 0;

// The large frames that wait, by their bytes' place in memory.
class SharedFrames {
public:
    // These give how many clients it waits for.
    int add(const QByteArray& frame) {
        const QMutexLocker locker(&m_mutex);
        return ++m_clientCounts[frame.constData()];
    }
    int remove(const QByteArray& frame) {
        const QMutexLocker locker(&m_mutex);
        const auto count = m_clientCounts.find(frame.constData());
        if (--*count > 0)
            return *count;
        m_clientCounts.erase(count);
        return 0;
    }

private:
    QMutex m_mutex;
    QHash<const char*, int> m_clientCounts;
};
Q_GLOBAL_STATIC(SharedFrames, sharedFrames)

} // namespace

qint64 ClientMemory::totalSize() {
    return total;
}

void ClientMemory::setBufferSize(qint64 size) {
    const qint64 growth = size - m_bufferSize;
    if (growth == 0 || (size > 0 && qAbs(growth) < NotedSize))
        return;
    m_bufferSize = size;
    total += growth;
}

qint64 ClientMemory::addFrame(const QByteArray& frame) {
    const int clientCount = frame.size() < NotedSize ? 1 : sharedFrames->add(frame);
    if (clientCount == 1)
        total += frame.size();
    const qint64 share = frame.size() / clientCount;
    m_framesSize += share;
    return share;
}

void ClientMemory::removeFrame(const QByteArray& frame, qint64 share) {
    m_framesSize -= share;
    if (frame.size() < NotedSize || sharedFrames->remove(frame) == 0)
        total -= frame.size();
}

} // namespace tcp_connection_impl
