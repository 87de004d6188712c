#include "HesitantClients.h"

namespace tcp_connection_impl {

namespace {

constexpr qsizetype MaxCount = 50;
// What costs the server time comes with its certificate, which is longer than this. A request for another
// greeting is shorter.
constexpr qint64 MaxCheapAnswerSize = 512;

} // namespace

void HesitantClients::watch(QSslSocket* socket) {
    if (socket->encryptedBytesToWrite() > MaxCheapAnswerSize)
        return;
    const NetworkId network = networkIdOf(socket->peerAddress());
    m_sockets.append(network, socket);
    connect(socket, &QObject::destroyed, this, [=, this] { m_sockets.remove(network, socket); });
    connect(socket, &QSslSocket::encryptedBytesWritten, this, [=, this](qint64 size) {
        if (size <= MaxCheapAnswerSize)
            return;
        socket->disconnect(this);
        m_sockets.remove(network, socket);
    });
    if (m_sockets.size() > MaxCount)
        m_sockets.takeOldestOfLargest()->abort();
}

} // namespace tcp_connection_impl
