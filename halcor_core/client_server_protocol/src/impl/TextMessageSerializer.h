/*
 * Defines the byte form of a text message as a field list and adds a writer for sets with a size
 * limit. That writer encodes each message with the inherited overload for a single one.
 */
#pragma once

#include "RecordSerializer.h"
#include "TextMessageSet.h"

namespace client_server_protocol {

using TextMessageRecordSerializer = RecordSerializer<
    TextMessage, Field<Int64, &TextMessage::textMessageId>, Field<Int64, &TextMessage::userId>,
    Field<Int64, &TextMessage::roomId>, Field<Int64, &TextMessage::parentTextMessageId>,
    Field<Enum<TextMessageType, Int16>, &TextMessage::textMessageType>,
    Field<Enum<TextMarkupType>, &TextMessage::textMarkupType>, Field<String, &TextMessage::text>,
    Field<SelfEncoded<TextMessageProperties>, &TextMessage::properties>,
    Field<Int64, &TextMessage::createdUtcMillis>, Field<Int64, &TextMessage::lastModifiedUtcMillis>>;

// The using declaration keeps the inherited toByteArray overloads visible beside the new one;
// fromByteArray isn't redeclared and needs none.
class TextMessageSerializer : public TextMessageRecordSerializer {
public:
    using TextMessageRecordSerializer::toByteArray;

    // The first messages that fit into so many bytes; the optional count tells how many they are.
    static QByteArray toByteArray(const TextMessageSet& textMessages, qsizetype maxSize,
                                  int* serializedCount);
};

} // namespace client_server_protocol
