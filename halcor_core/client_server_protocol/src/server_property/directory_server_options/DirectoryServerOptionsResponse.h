#pragma once

#include "core/Message.h"

#include "DirectoryServerOptions.h"

namespace client_server_protocol {

// Carries the options without the administrator password.
class DirectoryServerOptionsResponse : public Response {
    RESPONSE(DirectoryServerOptionsResponse, (directoryServerOptions, SelfEncoded<DirectoryServerOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
