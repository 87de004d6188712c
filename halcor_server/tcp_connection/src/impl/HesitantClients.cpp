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
    const auto forget = [=, this] {
        socket->disconnect(this);
        m_sockets.remove(network, socket);
    };
    connect(socket, &QObject::destroyed, this, [=, this] { m_sockets.remove(network, socket); });
    connect(socket, &QSslSocket::encrypted, this, forget); // from now on it may belong to another thread
    connect(socket, &QSslSocket::encryptedBytesWritten, this, [=](qint64 size) {
        if (size > MaxCheapAnswerSize)
            forget();
    });
    if (m_sockets.size() > MaxCount)
        m_sockets.takeOldestOfLargest()->abort();
}

} // namespace tcp_connection_impl
