/*
 * A socket that limits the time for connecting and logs what happens to it. The constructor ties
 * the socket's own signals to its methods, and state changes start and stop a single timer. When
 * that expires, it is reported through errorOccurred like any other socket error, so the logging
 * and the owner's handling need no second path.
 */
#include "LdapSocket.h"

using namespace Qt::StringLiterals;

namespace ldap_impl {

namespace {

constexpr int ConnectTimeoutMillis = 15'000;

} // namespace

LdapSocket::LdapSocket(QObject* parent) : QSslSocket(parent) {
    m_serviceTimer.setSingleShot(true);
    m_serviceTimer.setInterval(ConnectTimeoutMillis);
    connect(&m_serviceTimer, &QTimer::timeout, this, &LdapSocket::onServiceTimerTimeout);
    connect(this, &QAbstractSocket::stateChanged, this, &LdapSocket::onStateChanged);
    connect(this, &QAbstractSocket::connected, this,
            [this] { qInfo().noquote() << "Connected to:" << peer(); });
    connect(this, &QSslSocket::encrypted, this,
            [this] { qInfo().noquote() << "Encrypted connection:" << peer(); });
    connect(this, &QAbstractSocket::errorOccurred, this,
            [this] { qCritical().noquote() << u"Error %1, connection: %2"_s.arg(errorString(), peer()); });
    connect(this, &QSslSocket::sslErrors, this, &LdapSocket::onSslErrors);
}

LdapSocket::~LdapSocket() {
    disconnect(); // closing would tell a half destroyed socket and its owner
}

void LdapSocket::onStateChanged(QAbstractSocket::SocketState state) {
    const bool isConnecting = state == HostLookupState || state == ConnectingState;
    // Going from host lookup to connecting changes nothing here, so both phases share the 15
    // seconds instead of getting 15 each.
    if (isConnecting == m_serviceTimer.isActive())
        return;
    if (isConnecting)
        m_serviceTimer.start();
    else
        m_serviceTimer.stop();
}

void LdapSocket::onServiceTimerTimeout() {
    // The text has to be set first, because the logging lambda reads errorString() while the
    // signal is emitted.
    setErrorString(u"The socket operation timed out."_s);
    Q_EMIT errorOccurred(SocketTimeoutError);
}

void LdapSocket::onSslErrors(const QList<QSslError>& errors) {
    qWarning().noquote().nospace() << "Ignored SSL Errors: " << errors << ", connection: " << peer();
    ignoreSslErrors();
}

QString LdapSocket::peer() const {
    return u"%1:%2"_s.arg(peerName()).arg(peerPort());
}

} // namespace ldap_impl
