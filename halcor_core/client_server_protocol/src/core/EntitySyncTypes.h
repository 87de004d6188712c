#pragma once

#include "EntityIdRange.h"
#include "WireTypes.h"

#include <QMap>

// What the messages have in common by which a client brings its copy of text messages
// and attachments level with the server's.
namespace client_server_protocol {

class NetworkMessageUtil;

using RoomChecksums = ShownAsMap<Encoded<QMap<qint64, QByteArray>, NetworkMessageUtil>>;

// Both ends as two elements, so a range that arrives is never null.
struct IdRange {
    using Value = EntityIdRange;
    static constexpr std::array<ArgType::Value, 2> elements{ArgType::Int64, ArgType::Int64};

    static void write(ArgList* args, const EntityIdRange& range);
    static bool read(const ArgList& args, qint64 index, EntityIdRange* range);
};

// Ids in a row, eight bytes each.
struct PackedIds {
    using Value = FlatSet<qint64>;
    static constexpr auto elements = ByteArray::elements;

    static void write(ArgList* args, const FlatSet<qint64>& ids);
    static bool read(const ArgList& args, qint64 index, FlatSet<qint64>* ids);
};

} // namespace client_server_protocol
