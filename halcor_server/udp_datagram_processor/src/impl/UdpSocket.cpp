#include "UdpSocket.h"

#include <QDebug>
#include <QUdpSocket>

#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace udp_datagram_processor_impl {

namespace {

constexpr int WantedBufferSize = 4 * 1024 * 1024;
constexpr timeval SendTimeout{0, 100'000};

void logError() {
    const int error = errno;
    qCritical().noquote() << "UdpListener socket error:" << error << qt_error_string(error);
}

template <class Value>
void setOption(int descriptor, int option, const Value& value) {
    if (::setsockopt(descriptor, SOL_SOCKET, option, &value, sizeof(value)) != 0)
        logError();
}

// Gives what the kernel grants, which may be less. It doubles the number for its own needs.
int enlargeBuffer(int descriptor, int option) {
    setOption(descriptor, option, WantedBufferSize);
    int grantedSize = 0;
    socklen_t size = sizeof(grantedSize);
    if (::getsockopt(descriptor, SOL_SOCKET, option, &grantedSize, &size) != 0)
        logError();
    return grantedSize / 2;
}

// Otherwise the answer would have to leave by the interface at which the datagram came in.
void forgetInterface(msghdr* message) {
    cmsghdr* const note = CMSG_FIRSTHDR(message);
    if (!note)
        return;
    if (note->cmsg_level == IPPROTO_IP)
        reinterpret_cast<in_pktinfo*>(CMSG_DATA(note))->ipi_ifindex = 0;
    else
        reinterpret_cast<in6_pktinfo*>(CMSG_DATA(note))->ipi6_ifindex = 0;
}

} // namespace

UdpSocket::UdpSocket(QObject* parent) : QObject(parent), m_inBuffer(new char[MaxDatagramSize]) {}

UdpSocket::~UdpSocket() {
    close();
}

// Qt binds, so that UDP reads an address as TCP does, and lets go of the socket. Two processes that shared
// the address would each get some of the datagrams.
bool UdpSocket::bind(const QHostAddress& address, quint16 port) {
    close();
    QUdpSocket socket;
    if (address.isNull() || !socket.bind(address, port, QUdpSocket::DontShareAddress))
        return false;
    m_descriptor = ::fcntl(int(socket.socketDescriptor()), F_DUPFD_CLOEXEC, 0);
    if (m_descriptor < 0)
        return false;

    // Sending waits for a slow network: otherwise the last listeners of a large room would hear nothing.
    ::fcntl(m_descriptor, F_SETFL, ::fcntl(m_descriptor, F_GETFL) & ~O_NONBLOCK);
    setOption(m_descriptor, SO_SNDTIMEO, SendTimeout);
    enlargeBuffers();
    m_notifier = std::make_unique<QSocketNotifier>(m_descriptor, QSocketNotifier::Read);
    connect(m_notifier.get(), &QSocketNotifier::activated, this, &UdpSocket::readyRead);
    return true;
}

void UdpSocket::close() {
    m_notifier.reset();
    if (m_descriptor >= 0)
        ::close(std::exchange(m_descriptor, -1));
}

void UdpSocket::enlargeBuffers() {
    const int receiveSize = enlargeBuffer(m_descriptor, SO_RCVBUF);
    const int sendSize = enlargeBuffer(m_descriptor, SO_SNDBUF);
    const bool isEnough = std::min(receiveSize, sendSize) >= WantedBufferSize;
    (isEnough ? qInfo() : qWarning()).noquote()
        << "The buffers for voice have" << receiveSize / 1024 << "KiB to receive and" << sendSize / 1024
        << "KiB to send of" << WantedBufferSize / 1024
        << "wanted; net.core.rmem_max and net.core.wmem_max are the limits.";
}

bool UdpSocket::receive(QByteArray* datagram, UdpRoute* route) {
    iovec part{m_inBuffer.get(), size_t(MaxDatagramSize)};
    msghdr message{};
    message.msg_name = &route->peer;
    message.msg_namelen = sizeof(route->peer);
    message.msg_iov = &part;
    message.msg_iovlen = 1;
    message.msg_control = route->control;
    message.msg_controllen = sizeof(route->control);
    const ssize_t size = ::recvmsg(m_descriptor, &message, MSG_DONTWAIT);
    if (size < 0) {
        if (errno != EAGAIN && errno != EINTR)
            logError();
        return false;
    }
    forgetInterface(&message);
    route->peerSize = message.msg_namelen;
    route->controlSize = message.msg_controllen;
    *datagram = QByteArray(m_inBuffer.get(), size);
    return true;
}

void UdpSocket::send(std::span<mmsghdr> datagrams) {
    while (!datagrams.empty()) {
        const int sentCount = ::sendmmsg(m_descriptor, datagrams.data(), unsigned(datagrams.size()), 0);
        if (sentCount < 0 && errno == EINTR)
            continue;
        if (sentCount < 0 && errno == EAGAIN)
            return; // the network stands still
        if (sentCount < 0)
            logError();
        // The others behind the one that fails may have a way.
        datagrams = datagrams.subspan(size_t(std::max(sentCount, 1)));
    }
}

} // namespace udp_datagram_processor_impl
