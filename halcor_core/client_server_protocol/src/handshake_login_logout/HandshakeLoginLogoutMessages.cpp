#include "HandshakeRequest.h"

#include "ArgReader.h"

namespace client_server_protocol {

DEFINE_MESSAGE_TEXT(HandshakeRequest)
DEFINE_MESSAGE_OPERATIONS(HandshakeRequest)

ArgList HandshakeRequest::toArgs() const {
    return MessageLayout::write(*this);
}

// Old clients leave the address out, or the types.
HandshakeRequest HandshakeRequest::fromArgs(const ArgList& args) {
    ArgReader reader(args);
    const int requestId = reader.nextInt32();
    const int version = reader.nextInt32();
    const bool hasAddress = reader.hasNext();
    const QString host = hasAddress ? reader.nextString() : QString();
    const quint16 port = hasAddress ? reader.nextUInt16() : 0;
    const QList<qint16> types = reader.hasNext() ? reader.nextInt16List() : QList<qint16>();
    if (reader.hasError()) {
        qCritical().noquote() << reader.errorText();
        return HandshakeRequest();
    }
    return HandshakeRequest(requestId, version, HostPort(host, port), FlatSet<qint16>(types));
}

} // namespace client_server_protocol
