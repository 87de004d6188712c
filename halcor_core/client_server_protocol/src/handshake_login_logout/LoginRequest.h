/*
 * Carries the credentials and details about the client.
 */
#pragma once

#include "ClientType.h"
#include "core/Message.h"

namespace client_server_protocol {

class LoginRequest : public Request {
    // Client type and device token have a minimum of 5, the certificate flag one of 6.
    REQUEST(LoginRequest, (userName, String), (password, String),
            (clientType, WhenAtLeast<5, Enum<ClientType>>), (clientDeviceToken, WhenAtLeast<5, String>),
            (isClientSignedByProductionCertificate, WhenAtLeast<6, Bool, true>))
    static constexpr bool CarriesSecrets = true;
    // Names the fields to show, without the password.
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
