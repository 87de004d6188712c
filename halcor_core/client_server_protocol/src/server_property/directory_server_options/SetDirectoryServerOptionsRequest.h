#pragma once

#include "core/Message.h"

#include "DirectoryServerOptions.h"

namespace client_server_protocol {

// The administrator password counts only when it is said to change.
class SetDirectoryServerOptionsRequest : public Request {
    REQUEST(SetDirectoryServerOptionsRequest, (directoryServerOptions, SelfEncoded<DirectoryServerOptions>),
            (changeAdminPassword, Bool))
    static constexpr bool CarriesSecrets = true;
    static constexpr bool HidesNullMark = true;
};

class SetDirectoryServerOptionsResponse : public Response {
    RESPONSE(SetDirectoryServerOptionsResponse)
};

} // namespace client_server_protocol
