#pragma once

#include "NetworkTurns.h"

#include <QSslSocket>

namespace tcp_connection_impl {

// Clients that had their turn before they had greeted in full. As soon as they send the rest, the server
// computes its part of the handshake, past everybody who waits for a turn. So there may only be a few of
// them: the oldest of the network with most of them has to go.
class HesitantClients : public QObject {
public:
    using QObject::QObject;

    // For a socket that has just started its encryption. It counts until the server has computed its part.
    void watch(QSslSocket* socket);

private:
    NetworkTurns<QSslSocket*> m_sockets;
};

} // namespace tcp_connection_impl
