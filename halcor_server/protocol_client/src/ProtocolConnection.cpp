/*
 * Turns a TLS socket into a source of whole message frames. The constructor only starts
 * connecting; later, arriving bytes pass through onReadyRead() into the receiver, and each
 * completed frame leaves as a frameReceived signal. An event loop or waitForFrames() drives this,
 * so slots must be connected before either gets its turn.
 */
#include "ProtocolConnection.h"

#include "core/NetworkMessage.h"
#include "diagnostics/ping/TcpPingRequest.h"

#include <QSslConfiguration>
#include <QTimer>

#include <chrono>

using namespace client_server_protocol;
using namespace std::chrono_literals;

namespace {

constexpr int MaxPayloadSize = 64 * 1024 * 1024;

} // namespace

ProtocolConnection::ProtocolConnection(const HostPort& server, QObject* parent)
    : QObject(parent), m_socket(new QSslSocket(this)), m_receiver(MaxPayloadSize) {
    connect(m_socket, &QIODevice::readyRead, this, &ProtocolConnection::onReadyRead);
    // The option needs an open socket, which exists only once the connection stands.
    connect(m_socket, &QAbstractSocket::connected, this,
            [this] { m_socket->setSocketOption(QAbstractSocket::LowDelayOption, 1); });
    connect(m_socket, &QAbstractSocket::stateChanged, this, [this](QAbstractSocket::SocketState state) {
        if (state == QAbstractSocket::UnconnectedState)
            Q_EMIT ended();
    });
    QSslConfiguration configuration = m_socket->sslConfiguration();
    configuration.setPeerVerifyMode(QSslSocket::VerifyNone);
    configuration.setCaCertificates({}); // preparing hundreds takes longer than all the rest of connecting
    m_socket->setSslConfiguration(configuration);
    m_socket->connectToHostEncrypted(server.host(), server.port());
}

void ProtocolConnection::send(const NetworkMessage& message) {
    m_socket->write(message.toFrame(false));
}

void ProtocolConnection::keepAlive() {
    auto* timer = new QTimer(this);
    connect(timer, &QTimer::timeout, this, [this] { send(TcpPingRequest(Request::nextRequestId(), 0, 0)); });
    timer->start(15s);
}

bool ProtocolConnection::waitForFrames(const QDeadlineTimer& deadline) {
    // True means only that bytes came, perhaps not yet a whole frame, so callers wait in a loop.
    return m_socket->waitForReadyRead(int(deadline.remainingTime()));
}

void ProtocolConnection::onReadyRead() {
    m_receiver.append(m_socket->readAll());
    // One read can hold several frames or a piece of one; an unfinished piece stays in the
    // receiver for the next read.
    for (DataFrame frame = m_receiver.takeFrame(); !frame.isNull(); frame = m_receiver.takeFrame())
        Q_EMIT frameReceived(frame.data());
}
