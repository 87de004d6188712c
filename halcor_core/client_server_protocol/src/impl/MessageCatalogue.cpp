/*
 * Finds the static operations of a message class by its type number. Two tables, filled at compile
 * time from macro lists, are indexed by that number: one for the message itself, one for the
 * response that refuses a request. Both lookups go through find, which guards the bounds.
 */
#include "MessageCatalogue.h"

#include "AllMessages.h"

#include <array>

namespace client_server_protocol {

namespace {

using Table = std::array<const MessageOperations*, NetworkMessageType::LargestNumber + 1>;

// Numbers that no row sets stay null, so a gap in the numbering reads as no class.
constexpr Table operationsByType = [] {
    Table table{};
#define MESSAGE(number, Name, compression) table[number] = &Name::operations;
    HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE)
#undef MESSAGE
    return table;
}();

// Indexed by the request's number, but holds the operations of its response.
constexpr Table refusalsByRequestType = [] {
    Table table{};
#define REQUEST_ROW(RequestClass, ResponseClass)                                                             \
    table[NetworkMessageType::RequestClass] = &ResponseClass::operations;
    HALCOR_REFUSABLE_REQUESTS(REQUEST_ROW)
#undef REQUEST_ROW
    return table;
}();

const MessageOperations* find(const Table& table, NetworkMessageType type) {
    const int number = type.value();
    return number >= 0 && number < int(table.size()) ? table[number] : nullptr;
}

} // namespace

const MessageOperations* messageOperations(NetworkMessageType type) {
    return find(operationsByType, type);
}

const MessageOperations* refusalOperations(NetworkMessageType requestType) {
    return find(refusalsByRequestType, requestType);
}

} // namespace client_server_protocol
