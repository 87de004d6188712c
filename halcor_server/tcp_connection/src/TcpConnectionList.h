#pragma once

#include "TcpConnection.h"

#include <QList>

// Connections that are to get the same message. Null entries and repeated ones are
// logged and left out.
class TcpConnectionList : public QList<TcpConnection*> {
public:
    using QList<TcpConnection*>::QList;

    TcpConnectionList allByClientProtocolVersionRange(qint16 minVersion, qint16 maxVersion) const;
    // Connections without a handshake get nothing.
    void sendToAll(const client_server_protocol::NetworkMessage& message) const;
    void removeAllByUserSessionId(const QByteArray& userSessionId);
};
