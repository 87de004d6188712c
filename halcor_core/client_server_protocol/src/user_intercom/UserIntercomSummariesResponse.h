/*
 * Declares the data response that returns intercom summaries, and the field type that encodes them
 * as an uncounted list.
 */
#pragma once

#include "UserIntercomSummary.h"
#include "core/Message.h"

namespace client_server_protocol {

// All the elements up to the end of the list.
struct UserIntercomSummaries {
    using Value = QList<UserIntercomSummary>;
    // Empty because no element is certain to be there: an empty list writes none.
    static constexpr std::array<ArgType::Value, 0> elements{};

    static void write(ArgList* args, const Value& summaries);
    static bool read(const ArgList& args, qint64 index, Value* summaries);
    static void describe(ToStringHelper* text, const char* label, const Value& summaries);
};

class UserIntercomSummariesResponse : public Response {
    DATA_RESPONSE(UserIntercomSummariesResponse, (userIntercomSummaries, UserIntercomSummaries))
};

} // namespace client_server_protocol
