/*
 * Connects a socket's TLS signals to static functions that write to the debug log.
 */
#include "SslSocketLogger.h"

#include <QDebug>
#include <QSslPreSharedKeyAuthenticator>

namespace tcp_connection_impl {

// Without a receiver object the connections last as long as the socket, and run in whichever
// thread emits.
void SslSocketLogger::attachTo(QSslSocket* socket) {
    QObject::connect(socket, &QSslSocket::peerVerifyError, &onPeerVerifyError);
    QObject::connect(socket, &QSslSocket::preSharedKeyAuthenticationRequired,
                     &onPreSharedKeyAuthenticationRequired);
    QObject::connect(socket, &QSslSocket::sslErrors, &onSslErrors);
}

void SslSocketLogger::onPeerVerifyError(const QSslError& error) {
    qDebug() << error.errorString();
}

// Leaves the authenticator that the signal carries unfilled.
void SslSocketLogger::onPreSharedKeyAuthenticationRequired() {
    qDebug("onPreSharedKeyAuthenticationRequired");
}

void SslSocketLogger::onSslErrors(const QList<QSslError>& errors) {
    for (const QSslError& error : errors)
        qDebug() << error.errorString();
}

} // namespace tcp_connection_impl
