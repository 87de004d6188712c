#pragma once

#include "PingTimes.h"
#include "core/Message.h"

namespace client_server_protocol {

// Two elements for each session, a user id and its times, up to the end of the list.
// A damaged one reads as zero or empty.
struct PingTimesElements {
    using Value = PingTimes;
    static constexpr std::array<ArgType::Value, 0> elements{};

    static void write(ArgList* args, const PingTimes& times);
    static bool read(const ArgList& args, qint64 index, PingTimes* times);
};

class PingTimesResponse : public Response {
    DATA_RESPONSE(PingTimesResponse, (pingTimes, PingTimesElements))
};

} // namespace client_server_protocol
