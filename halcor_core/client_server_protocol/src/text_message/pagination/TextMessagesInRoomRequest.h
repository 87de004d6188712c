#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// From the boundary towards older messages, or towards newer ones.
enum class MessageFetchDirection { Previous, Next };

struct FetchDirection {
    using Value = MessageFetchDirection;
    static constexpr auto elements = Bool::elements;

    static void write(ArgList* args, MessageFetchDirection direction);
    static bool read(const ArgList& args, qint64 index, MessageFetchDirection* direction);
    static void describe(ToStringHelper* text, const char* label, MessageFetchDirection direction);
};

// Comments on the parent, or top-level messages when it is 0.
class TextMessagesInRoomRequest : public Request {
    REQUEST(TextMessagesInRoomRequest, (roomId, Int64), (parentTextMessageId, Int64),
            (boundaryTextMessageId, Int64), (maxTextMessagesLimit, Int32), (direction, FetchDirection))
};

} // namespace client_server_protocol
