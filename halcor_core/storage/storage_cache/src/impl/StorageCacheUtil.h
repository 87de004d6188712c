#pragma once

#include <QByteArray>
#include <QHash>

namespace storage_cache_impl {

// Maps from ids to bytes, as their keys and values in turn.
class StorageCacheUtil {
public:
    static QByteArray toByteArray(const QHash<qint64, QByteArray>& map);
    static QByteArray toByteArray(const QHash<qint64, QHash<qint64, QByteArray>>& map);

    // False, a log line and no change of the map, when the bytes are damaged.
    static bool fromByteArray(const QByteArray& bytes, QHash<qint64, QByteArray>* map);
    static bool fromByteArray(const QByteArray& bytes, QHash<qint64, QHash<qint64, QByteArray>>* map);
};

} // namespace storage_cache_impl
