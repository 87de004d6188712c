/*
 * Supplies the function bodies of the log-in request, with a text form that names its fields one
 * by one.
 */
#include "LoginRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(LoginRequest)

void LoginRequest::describe(ToStringHelper& text) const {
    // The password is deliberately absent from this list.
    text.append("requestId()", requestId())
        .append("m_userName", m_userName)
        .append("m_clientType.name()", m_clientType)
        .append("m_clientDeviceToken", m_clientDeviceToken)
        .append("m_isClientSignedByProductionCertificate", m_isClientSignedByProductionCertificate);
}

} // namespace client_server_protocol
