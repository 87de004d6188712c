/*
 * Keeps one TLS-capable socket to the configured server and takes it through Connecting, Connected
 * and Ready. Once TCP is up, a session establisher talks to the server, and its result either
 * makes the socket ready or ends the connection. Socket errors, disconnects and failed sessions
 * all meet in end(), which tears the socket down, plans a new attempt if the error is recoverable,
 * and announces Disconnected. Complete reply lines leave through lineReceived.
 */
#include "SmtpSocket.h"

#include "SmtpSessionEstablisher.h"

#include <QPointer>
#include <QSslSocket>
#include <QTimer>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace email_kit_impl {

namespace {

// No reply comes near it, but what answers at the address may be no mail server.
constexpr qint64 MaxUnreadSize = 64 * 1024;

} // namespace

SmtpSocket::SmtpSocket(const SmtpClientConfig& config, QObject* parent) : QObject(parent), m_config(config) {
    // Started from the event loop, so that the creator can connect to the signals before the first
    // state change.
    QTimer::singleShot(0, this, &SmtpSocket::connectToServer);
}

SmtpSocket::~SmtpSocket() {
    if (m_state != Disconnected)
        closeConnection();
}

void SmtpSocket::write(const QByteArray& bytes) {
    // Bytes offered before the session is ready are dropped, not queued.
    if (m_state == Ready)
        m_sslSocket->write(bytes);
}

void SmtpSocket::connectToServer() {
    qInfo().noquote() << "Connecting to:" << server();
    m_lastError = SmtpSocketError();
    m_sslSocket = new QSslSocket(this);
    connect(m_sslSocket, &QAbstractSocket::connected, this, &SmtpSocket::establishSession);
    connect(m_sslSocket, &QAbstractSocket::errorOccurred, this, &SmtpSocket::onSocketError);
    // A close without an error passes None, which is recoverable, so it also leads to a new
    // attempt.
    connect(m_sslSocket, &QAbstractSocket::disconnected, this, [this] { end(SmtpSocketError()); });
    connect(m_sslSocket, &QSslSocket::sslErrors, this,
            [](const QList<QSslError>& errors) { qWarning() << "SSL Handshake failed:" << errors; });
    connect(m_sslSocket, &QIODevice::readyRead, this, &SmtpSocket::onReadyRead);
    // Limits what the socket holds while no line end arrives.
    m_sslSocket->setReadBufferSize(MaxUnreadSize);
    m_sslSocket->setPeerVerifyName(m_config.host);
    setState(Connecting);
    m_sslSocket->connectToHost(m_config.host, m_config.port);
}

void SmtpSocket::establishSession() {
    qInfo().noquote() << "Connected to:" << server();
    m_sslSocket->setSocketOption(QAbstractSocket::KeepAliveOption, 1);
    m_sessionEstablisher = new SmtpSessionEstablisher(this);
    connect(m_sessionEstablisher, &SmtpSessionEstablisher::finished, this, [this](SmtpSocketError error) {
        if (!(error == SmtpSocketError()))
            return end(error);
        delete std::exchange(m_sessionEstablisher, nullptr);
        setState(Ready);
    });
    setState(Connected);
}

void SmtpSocket::closeConnection() {
    qInfo().noquote() << "Connection closed:" << server();
    delete std::exchange(m_sessionEstablisher, nullptr);
    if (m_state == Ready && m_lastError == SmtpSocketError()) {
        m_sslSocket->write("QUIT\r\n");
        m_sslSocket->flush();
    }
    // Comes first because disconnectFromHost() may emit disconnected, which would lead into end()
    // again.
    m_sslSocket->disconnect();
    m_sslSocket->disconnectFromHost();
    m_sslSocket->setParent(nullptr); // it may be what has called, and must outlive this
    std::exchange(m_sslSocket, nullptr)->deleteLater();
}

void SmtpSocket::setState(State state) {
    m_state = state;
    Q_EMIT stateChanged();
}

void SmtpSocket::onReadyRead() {
    // Whoever hears of a line may end this connection.
    const QPointer<QSslSocket> sslSocket(m_sslSocket);
    const QPointer<SmtpSocket> self(this);
    while (self && sslSocket == m_sslSocket && sslSocket->canReadLine()) {
        if (const std::optional<SmtpLine> line = SmtpLine::fromByteArray(sslSocket->readLine()))
            Q_EMIT lineReceived(*line);
    }
}

void SmtpSocket::onSocketError(QAbstractSocket::SocketError error) {
    qWarning() << "Socket Error:" << error;
    end(SmtpSocketError::createFrom(error));
}

void SmtpSocket::end(SmtpSocketError error) {
    m_lastError = error;
    closeConnection();
    // The timer is bound to this object, so its deletion cancels the attempt.
    if (error.isRecoverable())
        QTimer::singleShot(5s, this, &SmtpSocket::connectToServer);
    // Stays last: a receiver may delete this object, and no member is touched afterwards.
    setState(Disconnected);
}

QString SmtpSocket::server() const {
    return u"%1:%2"_s.arg(m_config.host).arg(m_config.port);
}

} // namespace email_kit_impl
