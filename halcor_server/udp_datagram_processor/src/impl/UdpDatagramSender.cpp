/*
 * Builds datagrams one behind the other in a single buffer and hands up to 256 of them to the
 * socket at once. Each has its own IV and its receiver's key.
 */
#include "UdpDatagramSender.h"

#include "UdpConnection.h"
#include "UdpSocket.h"

#include <cstring>

namespace udp_datagram_processor_impl {

namespace {

constexpr int MaxCount = 256;
constexpr qsizetype BufferSize = 256 * 1024;

} // namespace

UdpDatagramSender::UdpDatagramSender(UdpSocket* socket) : m_socket(socket), m_buffer(new char[BufferSize]) {
    m_headers.reserve(MaxCount);
    m_routes.reserve(MaxCount);
    m_parts.reserve(MaxCount);
}

void UdpDatagramSender::send(const QByteArray& messageElement, const UdpConnection* receiver) {
    const QByteArray& idElement = receiver->userSessionIdElement();
    const qsizetype plainSize = idElement.size() + messageElement.size();
    const qsizetype size = AesCrypt::IvSize + plainSize;
    if (size > UdpSocket::MaxDatagramSize)
        return;
    // Has to come before the place in the buffer is taken, because flush() starts again at its
    // beginning.
    if (m_headers.size() == MaxCount || m_usedSize + size > BufferSize)
        flush();

    char* const datagram = m_buffer.get() + m_usedSize;
    char* const plain = datagram + AesCrypt::IvSize;
    std::memcpy(plain, idElement.constData(), idElement.size());
    std::memcpy(plain + idElement.size(), messageElement.constData(), messageElement.size());
    const char* const iv = nextIv();
    // If there is no IV or the encryption fails, m_usedSize stays as it is and the next datagram
    // overwrites this one.
    if (iv && m_aesCrypt.encrypt(QByteArrayView(plain, plainSize), receiver->udpCryptKey(), iv, datagram))
        enqueue(receiver, datagram, size);
}

void UdpDatagramSender::flush() {
    m_socket->send(m_headers);
    m_headers.clear();
    m_routes.clear();
    m_parts.clear();
    m_usedSize = 0;
}

// Null when there is none: a second use would give away what is said.
const char* UdpDatagramSender::nextIv() {
    // After a failure both sizes are 0, so the next call tries again.
    if (m_usedIvsSize == m_ivs.size()) {
        m_ivs = AesCrypt::generateIvs(MaxCount);
        m_usedIvsSize = 0;
    }
    if (m_ivs.isEmpty())
        return nullptr;
    return m_ivs.constData() + std::exchange(m_usedIvsSize, m_usedIvsSize + AesCrypt::IvSize);
}

void UdpDatagramSender::enqueue(const UdpConnection* receiver, char* datagram, qsizetype size) {
    // The header points to this copy, so the datagram keeps its route even if the receiver's
    // changes before the flush.
    UdpRoute& route = m_routes.emplace_back(receiver->route());
    iovec& part = m_parts.emplace_back(iovec{datagram, size_t(size)});
    msghdr& header = m_headers.emplace_back().msg_hdr;
    header.msg_name = &route.peer;
    header.msg_namelen = route.peerSize;
    header.msg_iov = &part;
    header.msg_iovlen = 1;
    header.msg_control = route.control;
    header.msg_controllen = route.controlSize;
    m_usedSize += size;
}

} // namespace udp_datagram_processor_impl
