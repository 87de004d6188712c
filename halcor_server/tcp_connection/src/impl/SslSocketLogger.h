#pragma once

#include <QSslSocket>

namespace tcp_connection_impl {

// Writes a socket's TLS problems to the log and does nothing about them.
class SslSocketLogger {
public:
    static void attachTo(QSslSocket* socket);

private:
    static void onPeerVerifyError(const QSslError& error);
    static void onPreSharedKeyAuthenticationRequired();
    static void onSslErrors(const QList<QSslError>& errors);
};

} // namespace tcp_connection_impl
