/*
 * Answers with the rooms the user was added to, beside the error.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AddUserToPublicRoomsResponse : public Response {
    RESPONSE(AddUserToPublicRoomsResponse, (userAddedToRoomIds, Int64List))
};

} // namespace client_server_protocol
