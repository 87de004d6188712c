/*
 * Declares the response that returns the user id and the new temporary password, shown by its
 * length alone.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ForceUserToChangeItsPasswordResponse : public Response {
    RESPONSE(ForceUserToChangeItsPasswordResponse, (userId, Int64),
             (newTemporaryPassword, ShownByLength<String>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
