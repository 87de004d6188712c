/*
 * Declares the request for the checksums of user pictures, without parameters.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserPicturesChecksumRequest : public Request {
    REQUEST(UserPicturesChecksumRequest)
};

} // namespace client_server_protocol
