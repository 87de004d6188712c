#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Some peers leave the room id out or send it in another type: the response counts all the same.
struct LenientRoomId : Initially<Int64, -1> {
    static constexpr std::array<ArgType::Value, 1> elements{ArgType::Invalid};

    static bool isPresent(qint64 index, qint64 size) { return index < size; }
    static bool read(const ArgList& args, qint64 index, qint64* roomId) {
        args.getInt64(index, roomId);
        return true;
    }
};

class CreatePrivateRoomResponse : public Response {
    RESPONSE(CreatePrivateRoomResponse, (createdRoomId, LenientRoomId))
};

} // namespace client_server_protocol
