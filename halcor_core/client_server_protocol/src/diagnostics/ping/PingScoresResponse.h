#pragma once

#include "PingScore.h"
#include "core/Message.h"

namespace client_server_protocol {

// Entries of twelve bytes in a row: user id, latency and jitter.
struct PingScoreList {
    using Value = QMultiMap<qint64, PingScore>;
    static constexpr auto elements = ByteArray::elements;

    static void write(ArgList* args, const Value& scores);
    static bool read(const ArgList& args, qint64 index, Value* scores);
    static void describe(ToStringHelper* text, const char* label, const Value& scores);
};

// One score for each connected session of a user.
class PingScoresResponse : public Response {
    DATA_RESPONSE(PingScoresResponse, (pingScores, PingScoreList))
};

} // namespace client_server_protocol
