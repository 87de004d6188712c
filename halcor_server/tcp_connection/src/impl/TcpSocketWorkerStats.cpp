/*
 * Keeps a connection's start, end and byte counts and makes one line of log text from them.
 */
#include "TcpSocketWorkerStats.h"

#include "DataSizeFormatter.h"
#include "TimeUtil.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace tcp_connection_impl {

TcpSocketWorkerStats::TcpSocketWorkerStats(const QHostAddress& peerAddress)
    : m_peerAddress(peerAddress), m_createdUtcMillis(QDateTime::currentMSecsSinceEpoch()) {}

void TcpSocketWorkerStats::onSocketDestroyed() {
    m_socketDestroyedUtcMillis = QDateTime::currentMSecsSinceEpoch();
}

QString TcpSocketWorkerStats::toStringForLog() const {
    // The uptime is right only after onSocketDestroyed(). One arg() call fills all places at once,
    // so a percent sign in an IPv6 address with a scope is not taken for a place.
    return u"Peer: %1, Uptime: %2, Sent: %3, Received: %4"_s.arg(
        m_peerAddress.toString(), TimeUtil::formatUptime(m_socketDestroyedUtcMillis - m_createdUtcMillis),
        DataSizeFormatter::format(m_bytesSent), DataSizeFormatter::format(m_bytesReceived));
}

} // namespace tcp_connection_impl
