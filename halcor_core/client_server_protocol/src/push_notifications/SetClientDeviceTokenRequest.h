/*
 * Carries the device token of a client as a string, with CarriesSecrets on; the response has no
 * fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetClientDeviceTokenRequest : public Request {
    REQUEST(SetClientDeviceTokenRequest, (clientDeviceToken, String))
    static constexpr bool CarriesSecrets = true;
};

class SetClientDeviceTokenResponse : public Response {
    RESPONSE(SetClientDeviceTokenResponse)
};

} // namespace client_server_protocol
