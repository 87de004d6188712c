/*
 * Supplies the function bodies of the messages that open, authenticate and end a session. Most
 * come whole from one macro. Written by hand are the reading of a redirect address and the text
 * forms that leave fields out.
 */
#include "HandshakeRequest.h"
#include "HandshakeResponse.h"
#include "InitConnectionRequest.h"
#include "InitConnectionResponse.h"
#include "LoginRequest.h"
#include "LoginResponse.h"
#include "LogoutRequest.h"
#include "RenewWebApiAccessTokenRequest.h"
#include "RenewWebApiAccessTokenResponse.h"

namespace client_server_protocol {

// Listed in parts because this request takes the brief reader in place of the usual one.
DEFINE_MESSAGE_WRITER(HandshakeRequest)
DEFINE_BRIEF_MESSAGE_READER(HandshakeRequest)
DEFINE_MESSAGE_TEXT(HandshakeRequest)
DEFINE_MESSAGE_OPERATIONS(HandshakeRequest)
DEFINE_MESSAGE(HandshakeResponse)
DEFINE_MESSAGE(InitConnectionRequest)
DEFINE_MESSAGE(InitConnectionResponse)
DEFINE_MESSAGE(LoginRequest)
DEFINE_MESSAGE(LoginResponse)
DEFINE_MESSAGE(LogoutRequest)
DEFINE_MESSAGE(LogoutResponse)
DEFINE_MESSAGE(RenewWebApiAccessTokenRequest)
DEFINE_MESSAGE(RenewWebApiAccessTokenResponse)

bool RedirectAddress::read(const ArgList& args, qint64 index, HostPort* address) {
    // Read into a local first, so the caller's address stays untouched when reading fails. An
    // invalid address, such as an empty host with port 0, becomes a default HostPort and still
    // counts as read.
    HostPort received;
    if (!HostAndPort::read(args, index, &received))
        return false;
    *address = received.isValid() ? received : HostPort();
    return true;
}

void InitConnectionResponse::describe(ToStringHelper& text) const {
    text.append("m_status", m_status.value());
}

void LoginRequest::describe(ToStringHelper& text) const {
    // The password is left out, so it cannot reach whatever the text is written to.
    text.append("requestId()", requestId())
        .append("m_userName", m_userName)
        .append("m_clientType.name()", m_clientType)
        .append("m_clientDeviceToken", m_clientDeviceToken)
        .append("m_isClientSignedByProductionCertificate", m_isClientSignedByProductionCertificate);
}

} // namespace client_server_protocol
