/*
 * Declares the request that changes a user's password; the current and the new one are both shown
 * by their length.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetUserPasswordRequest : public Request {
    REQUEST(SetUserPasswordRequest, (userId, Int64), (currentPassword, ShownByLength<String>),
            (newPassword, ShownByLength<String>))
    static constexpr bool HidesRequestId = true;
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
