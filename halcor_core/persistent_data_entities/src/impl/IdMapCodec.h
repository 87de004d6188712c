#pragma once

#include "ArgReader.h"

#include <QMap>

// Maps from ids to ids, times or sets of ids, as their entries' keys and values in turn.
class IdMapCodec {
public:
    template <class Value>
    static void append(const QMap<qint64, Value>& map, ArgList* args) {
        for (auto it = map.cbegin(); it != map.cend(); ++it) {
            args->appendInt64(it.key());
            appendValue(it.value(), args);
        }
    }

    // Takes all that is left in the reader; a failure stays in the reader.
    template <class Value>
    static QMap<qint64, Value> readRemaining(ArgReader* reader) {
        QMap<qint64, Value> map;
        while (reader->hasNext()) {
            const qint64 id = reader->nextInt64();
            Value value;
            readValue(reader, &value);
            map.insert(map.cend(), id, value);
        }
        return map;
    }

private:
    static void appendValue(qint64 value, ArgList* args) { args->appendInt64(value); }
    static void appendValue(const FlatSet<qint64>& ids, ArgList* args) { args->appendInt64List(ids); }

    static void readValue(ArgReader* reader, qint64* value) { *value = reader->nextInt64(); }
    static void readValue(ArgReader* reader, FlatSet<qint64>* ids) {
        *ids = FlatSet<qint64>(reader->nextInt64List());
    }
};
