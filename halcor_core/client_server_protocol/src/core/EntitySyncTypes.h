#pragma once

#include "EntityIdRange.h"
#include "WireTypes.h"

#include <QMap>

// What the messages have in common by which a client brings its copy of text messages
// and attachments level with the server's.
namespace client_server_protocol {

using namespace wire;

class NetworkMessageUtil;

using RoomChecksums = ShownAsMap<Encoded<QMap<qint64, QByteArray>, NetworkMessageUtil>>;

// A range that arrives is never null.
using IdRange = Spread<EntityIdRange, Field<Int64, &EntityIdRange::fromEntityId>,
                       Field<Int64, &EntityIdRange::toEntityId>>;

// Ids in a row, eight bytes each.
struct PackedIds {
    using Value = FlatSet<qint64>;
    static constexpr auto elements = ByteArray::elements;

    static void write(ArgList* args, const FlatSet<qint64>& ids);
    static bool read(const ArgList& args, qint64 index, FlatSet<qint64>* ids);
};

} // namespace client_server_protocol
