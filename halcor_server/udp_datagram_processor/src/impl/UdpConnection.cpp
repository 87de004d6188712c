/*
 * Prepares a session's id once as a ready-made datagram element and numbers its voice streams when
 * they are first needed.
 */
#include "UdpConnection.h"

#include "ArgList.h"

#include <atomic>

namespace udp_datagram_processor_impl {

namespace {

std::atomic<qint32> lastSsrc = 0;

QByteArray elementOf(const QByteArray& bytes) {
    ArgList args;
    args.appendByteArray(bytes);
    return args.data();
}

} // namespace

UdpConnection::UdpConnection(qint64 userId, const QByteArray& userSessionId,
                             const QByteArray& userSessionIdHash)
    : m_userId(userId),
      m_userSessionId(userSessionId),
      m_userSessionIdHash(userSessionIdHash),
      m_userSessionIdElement(elementOf(userSessionId)),
      m_userIntercomSummary(userId, {}, {}, {}, {}) {}

qint32 UdpConnection::ssrcByRoomId(qint64 roomId) {
    // A new room gets 0 here, which means no number yet: the process's first stream becomes 1, and
    // later calls find it again.
    qint32& ssrc = m_ssrcByRoomId[roomId];
    if (ssrc == 0)
        ssrc = ++lastSsrc;
    return ssrc;
}

} // namespace udp_datagram_processor_impl
