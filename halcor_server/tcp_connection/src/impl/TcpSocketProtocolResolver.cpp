/*
 * Peeks at a socket's first bytes and picks a protocol from them, leaving them unread for whoever
 * takes the socket. Each readyRead runs the decision again until it is no longer Undefined; then
 * the socket's signals are cut off and resolved() follows from the event loop. Eight bytes settle
 * most cases, while a TLS greeting waits for its whole first record and a GET request for its
 * header lines. A resolver that still owns its socket when it is deleted takes the socket with it.
 */
#include "TcpSocketProtocolResolver.h"

#include "DataFrame.h"
#include "GreenTimer.h"

#include <QTimer>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace tcp_connection_impl {

using Protocol = TcpSocketProtocolResolver::Protocol;

namespace {

constexpr int TimeoutMillis = 10'000;
// The TLS check reads this far: five bytes of record header, the handshake type and two of the
// three length bytes.
constexpr qint64 DecisiveSize = 8;
constexpr qsizetype MaxHeaderSize = 32'768;

constexpr qint64 TlsRecordHeaderSize = 5;
constexpr int TlsHandshakeHeaderSize = 4;
// Honest greetings have up to 2 KB. Their lists are compared with each other, and one of 64 KB takes as long
// as thirteen handshakes.
constexpr int MaxGreetingSize = 8 * 1024;

bool isClientHello(QByteArrayView start) {
    constexpr char HandshakeRecord = 0x16;
    constexpr char ClientHello = 0x01;
    return start[0] == HandshakeRecord && start[5] == ClientHello;
}

// Only with all of the first record can the server compute its part at once, when it is this client's turn.
Protocol resolveClientHello(QByteArrayView start, qint64 receivedSize) {
    const int recordSize = qFromBigEndian<quint16>(start.data() + 3);
    // With 0x1F 0xFF this gives 7936, and the missing byte makes it 8191 at most; 0x20 0x00 gives
    // 8192 and is refused. The limit is a multiple of 256, so that byte cannot change the outcome.
    const int greetingSize = qFromBigEndian<quint16>(start.data() + 6) << 8; // its last byte is still to come
    if (recordSize < TlsHandshakeHeaderSize || greetingSize >= MaxGreetingSize)
        return Protocol::Unknown;
    // A record of 512 bytes is complete once 517 have been received.
    return receivedSize < TlsRecordHeaderSize + recordSize ? Protocol::Undefined : Protocol::Ssl;
}

bool startsWithHttpMethod(QByteArrayView start) {
    constexpr const char* methods[] = {"GET",     "HEAD",    "POST",  "PUT",  "DELETE",
                                       "CONNECT", "OPTIONS", "TRACE", "PATCH"};
    return std::any_of(std::begin(methods), std::end(methods),
                       [start](const char* method) { return start.startsWith(method); });
}

} // namespace

TcpSocketProtocolResolver::TcpSocketProtocolResolver(std::unique_ptr<QSslSocket> socket, QObject* parent)
    : QObject(parent), m_socket(std::move(socket)) {
    connect(m_socket.get(), &QAbstractSocket::disconnected, this, &QObject::deleteLater);
    connect(m_socket.get(), &QIODevice::readyRead, this, &TcpSocketProtocolResolver::tryResolveProtocol);
    GreenTimer::singleShot(TimeoutMillis, this, &QObject::deleteLater);
    // Bytes that came before the connections above were made are not signalled again.
    tryResolveProtocol();
}

TcpSocketProtocolResolver::~TcpSocketProtocolResolver() {
    // The socket is destroyed after this body and may still signal its end then. It is null once
    // it has been taken.
    if (m_socket)
        m_socket->disconnect(this);
}

std::unique_ptr<QSslSocket> TcpSocketProtocolResolver::takeSocket() {
    m_socket->disconnect(this);
    return std::move(m_socket);
}

void TcpSocketProtocolResolver::tryResolveProtocol() {
    if (m_socket->state() != QAbstractSocket::ConnectedState) {
        deleteLater();
        return;
    }
    m_protocol = resolve();
    if (m_protocol == Protocol::Undefined)
        return;
    // More bytes must not start a second decision, so resolved() comes once.
    m_socket->disconnect(this);
    QTimer::singleShot(0, this, &TcpSocketProtocolResolver::resolved);
}

Protocol TcpSocketProtocolResolver::resolve() {
    const QByteArray start = m_socket->peek(DecisiveSize);
    if (start.size() < DecisiveSize)
        return Protocol::Undefined;
    if (isClientHello(start))
        return resolveClientHello(start, m_socket->bytesAvailable());
    if (start == DataFrame::DataFrameSignature)
        return Protocol::DataFrame;
    if (start.startsWith("GET"))
        return resolveGetRequest();
    return startsWithHttpMethod(start) ? Protocol::Http : Protocol::Unknown;
}

// An upgrade to WebSocket needs both of its header lines, in exactly this form.
Protocol TcpSocketProtocolResolver::resolveGetRequest() {
    const QByteArray received = m_socket->peek(m_socket->bytesAvailable());
    // Without a line end, indexOf() gives -1 and the sum 0 ends the loop. An unfinished line is
    // looked at again next time: after "GET / HTTP/1.1\r\n", m_readSize is 16.
    while (const qsizetype end = received.indexOf('\n', m_readSize) + 1) {
        const QLatin1StringView line(received.constData() + m_readSize, end - m_readSize);
        if (line == "\r\n"_L1)
            return Protocol::Http;
        m_hasUpgrade |= line.compare("Upgrade: websocket\r\n"_L1, Qt::CaseInsensitive) == 0;
        m_hasConnection |= line.compare("Connection: Upgrade\r\n"_L1, Qt::CaseInsensitive) == 0;
        if (m_hasUpgrade && m_hasConnection)
            return Protocol::WebSocket;
        m_readSize = end;
    }
    return received.size() > MaxHeaderSize ? Protocol::Unknown : Protocol::Undefined;
}

} // namespace tcp_connection_impl
