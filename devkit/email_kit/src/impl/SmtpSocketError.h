/*
 * Wraps the code for why a connection ended, and tells from it whether to try again and what the
 * client reports.
 */
#pragma once

#include "SmtpClientError.h"

#include <QAbstractSocket>

namespace email_kit_impl {

// Why a connection has ended.
class SmtpSocketError {
public:
    enum Code { None, ConnectionLost, EncryptionFailed, ServerFailed, AuthFailed, SocketFailed };

    // Not explicit, so that a bare code can be returned or passed as an error.
    constexpr SmtpSocketError(Code code = None) : m_code(code) {}
    static SmtpSocketError createFrom(QAbstractSocket::SocketError error);

    // Trying again may help.
    bool isRecoverable() const { return m_code == None || m_code == ConnectionLost; }
    SmtpClientError toSmtpClientError() const;

    friend constexpr bool operator==(SmtpSocketError, SmtpSocketError) = default;

private:
    Code m_code;
};

} // namespace email_kit_impl
