/*
 * Picks connections out of a list, sends one message to many of them and removes those of a user
 * session. A null entry is logged and passed over, or removed, so that it does not stop the work
 * on the others. The connections themselves are neither closed nor deleted here.
 */
#include "TcpConnectionList.h"

#include <QSet>

#include <limits>

namespace {

bool isNull(const TcpConnection* connection) {
    if (connection)
        return false;
    qCritical("The nullptr encountered while a Connection* expected.");
    return true;
}

} // namespace

TcpConnectionList TcpConnectionList::allByClientProtocolVersionRange(qint16 minVersion,
                                                                     qint16 maxVersion) const {
    TcpConnectionList result;
    result.reserve(size());
    // Holds what is already in the result. A duplicate outside the version range is therefore left
    // out without a log line.
    QSet<TcpConnection*> taken;
    taken.reserve(size());
    for (TcpConnection* connection : *this) {
        if (isNull(connection))
            continue;
        if (taken.contains(connection)) {
            qCritical("Duplicate connection encountered. Ignored.");
            continue;
        }
        const int version = connection->clientProtocolVersion();
        // Both ends of the range belong to it.
        if (version < minVersion || version > maxVersion)
            continue;
        taken.insert(connection);
        result.append(connection);
    }
    return result;
}

void TcpConnectionList::sendToAll(const client_server_protocol::NetworkMessage& message) const {
    // Copied once and shared by the connections. The range from 0 leaves out those before the
    // handshake, whose version is -1.
    const QSharedPointer<const client_server_protocol::NetworkMessage> shared(message.clone());
    for (TcpConnection* connection : allByClientProtocolVersionRange(0, std::numeric_limits<qint16>::max()))
        connection->sendToClient(shared);
}

// An unbound connection has an empty id, so an empty argument would take out those that are not
// logged in yet.
void TcpConnectionList::removeAllByUserSessionId(const QByteArray& userSessionId) {
    removeIf([&userSessionId](const TcpConnection* connection) {
        return isNull(connection) || connection->userSessionId() == userSessionId;
    });
}
