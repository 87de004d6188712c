/*
 * Hands the server a device token for VoIP and marks the request as one that carries secrets.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetVoIPDeviceTokenRequest : public Request {
    REQUEST(SetVoIPDeviceTokenRequest, (voIPDeviceToken, String))
    static constexpr bool CarriesSecrets = true;
};

class SetVoIPDeviceTokenResponse : public Response {
    RESPONSE(SetVoIPDeviceTokenResponse)
};

} // namespace client_server_protocol
