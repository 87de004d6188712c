#pragma once

#include "core/Message.h"

#include <QMap>

namespace client_server_protocol {

// A map as one list of its keys and values in turn.
struct FlattenedIdMap {
    using Value = QMap<qint64, qint64>;
    static constexpr auto elements = Int64List::elements;

    static void write(ArgList* args, const QMap<qint64, qint64>& map);
    static bool read(const ArgList& args, qint64 index, QMap<qint64, qint64>* map);
    static void describe(ToStringHelper* text, const char* label, const QMap<qint64, qint64>& map);
};

class TextMessageBundleRequest : public Request {
    REQUEST(TextMessageBundleRequest, (roomIdToMinTextMessageIdMap, FlattenedIdMap))
};

} // namespace client_server_protocol
