/*
 * Asks to add one user to several rooms; as a set, repeated room ids count once.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AddUserToPublicRoomsRequest : public Request {
    REQUEST(AddUserToPublicRoomsRequest, (userId, Int64), (roomIds, Int64Set))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
