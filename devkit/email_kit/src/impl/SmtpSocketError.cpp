/*
 * Translates Qt's socket errors into the connection's own codes, and those into what the client
 * reports. The choice in createFrom() also decides about reconnecting, since only None and
 * ConnectionLost are recoverable.
 */
#include "SmtpSocketError.h"

namespace email_kit_impl {

SmtpSocketError SmtpSocketError::createFrom(QAbstractSocket::SocketError error) {
    switch (error) {
    case QAbstractSocket::UnknownSocketError:
        return None;
    case QAbstractSocket::ConnectionRefusedError:
    case QAbstractSocket::RemoteHostClosedError:
    case QAbstractSocket::SocketResourceError:
    case QAbstractSocket::SocketTimeoutError:
    case QAbstractSocket::NetworkError:
    case QAbstractSocket::OperationError:
    case QAbstractSocket::TemporaryError:
        return ConnectionLost;
    case QAbstractSocket::SslHandshakeFailedError:
    case QAbstractSocket::SslInternalError:
    case QAbstractSocket::SslInvalidUserDataError:
        return EncryptionFailed;
    // Whatever is not listed, such as HostNotFoundError, is taken as lasting and not tried again.
    default:
        return SocketFailed;
    }
}

SmtpClientError SmtpSocketError::toSmtpClientError() const {
    switch (m_code) {
    case None:
        return SmtpClientError::NoError;
    case ConnectionLost:
    case EncryptionFailed:
        return SmtpClientError::ConnectionError;
    case ServerFailed:
        return SmtpClientError::SmtpServerError;
    case AuthFailed:
        return SmtpClientError::AuthError;
    case SocketFailed:
        // Listed without a default, so that the compiler can warn when a new code is forgotten.
        break;
    }
    return SmtpClientError::InconsistentStateError;
}

} // namespace email_kit_impl
