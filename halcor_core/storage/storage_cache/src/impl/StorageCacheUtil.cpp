/*
 * Turns maps into bytes, key and value in turn, and back. One pair of templates serves both
 * depths: {7: {1: x}} becomes the key 7 followed by a byte array, which itself holds the key 1 and
 * x.
 */
#include "StorageCacheUtil.h"

#include "ArgReader.h"

#include <QDebug>

namespace storage_cache_impl {

namespace {

// These overloads must stand before the templates: their parameter types are from outside this
// namespace, so a later overload would not be found.
QByteArray encode(const QByteArray& value) {
    return value;
}

QByteArray encode(const QHash<qint64, QByteArray>& map) {
    return StorageCacheUtil::toByteArray(map);
}

bool decode(const QByteArray& bytes, QByteArray* value) {
    *value = bytes;
    return true;
}

bool decode(const QByteArray& bytes, QHash<qint64, QByteArray>* map) {
    return StorageCacheUtil::fromByteArray(bytes, map);
}

template <class Value>
QByteArray write(const QHash<qint64, Value>& map) {
    ArgList args;
    for (auto it = map.cbegin(); it != map.cend(); ++it) {
        args.appendInt64(it.key());
        args.appendByteArray(encode(it.value()));
    }
    return args.data();
}

template <class Value>
bool read(const QByteArray& bytes, QHash<qint64, Value>* map) {
    // Filled apart from the caller's map, which is swapped in after the last check, so damaged
    // bytes never leave it half filled.
    QHash<qint64, Value> values;
    ArgReader reader(bytes);
    while (reader.hasNext()) {
        const qint64 id = reader.nextInt64();
        Value value;
        // A damaged inner map makes the whole outer one fail.
        if (!decode(reader.nextByteArray(), &value))
            return false;
        values.insert(id, value);
    }
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return false;
    }
    map->swap(values);
    return true;
}

} // namespace

QByteArray StorageCacheUtil::toByteArray(const QHash<qint64, QByteArray>& map) {
    return write(map);
}

QByteArray StorageCacheUtil::toByteArray(const QHash<qint64, QHash<qint64, QByteArray>>& map) {
    return write(map);
}

bool StorageCacheUtil::fromByteArray(const QByteArray& bytes, QHash<qint64, QByteArray>* map) {
    return read(bytes, map);
}

bool StorageCacheUtil::fromByteArray(const QByteArray& bytes, QHash<qint64, QHash<qint64, QByteArray>>* map) {
    return read(bytes, map);
}

} // namespace storage_cache_impl
