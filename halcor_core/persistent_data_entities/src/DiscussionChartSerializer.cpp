/*
 * Converts a DiscussionChart to an argument list of four values, and back: room id, top-level ids,
 * and the two maps. Each map is an argument list of its own, nested as a byte array, so reading
 * unpacks the outer list first and then the maps. An error at either level gives up the whole
 * chart.
 */
#include "DiscussionChartSerializer.h"

#include "IdMapCodec.h"
#include "ReadErrorLog.h"

namespace {

// True means that there was an error, so callers can log and leave in one condition.
bool logError(const ArgReader& reader) {
    if (reader.hasError())
        ReadErrorLog::critical<DiscussionChart>("Cannot read discussion chart:", reader.errorText());
    return reader.hasError();
}

template <class Value>
QByteArray writeMap(const QMap<qint64, Value>& map) {
    ArgList args;
    IdMapCodec::append(map, &args);
    return args.data();
}

template <class Value>
bool readMap(const QByteArray& bytes, QMap<qint64, Value>* map) {
    ArgReader reader(bytes);
    // A failed read may leave a partial result, so it goes to a local map that replaces the
    // caller's only after the check.
    const QMap<qint64, Value> values = IdMapCodec::readRemaining<Value>(&reader);
    if (logError(reader))
        return false;
    *map = values;
    return true;
}

} // namespace

QByteArray DiscussionChartSerializer::toByteArray(const DiscussionChart& chart) {
    // fromByteArray turns empty bytes back into the null chart without logging, so null survives
    // the round trip.
    if (chart.isNull())
        return {};
    ArgList args;
    args.appendInt64(chart.roomId());
    args.appendInt64List(chart.topLevelTextMessageIds());
    args.appendByteArray(toByteArray(chart.topLevelToChildrenMap()));
    args.appendByteArray(toByteArray(chart.textMessageIdToCreatedUtcMillisMap()));
    return args.data();
}

QByteArray DiscussionChartSerializer::toByteArray(const QMap<qint64, FlatSet<qint64>>& map) {
    return writeMap(map);
}

QByteArray DiscussionChartSerializer::toByteArray(const QMap<qint64, qint64>& map) {
    return writeMap(map);
}

DiscussionChart DiscussionChartSerializer::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    // These reads must keep the order of the appends in toByteArray; the reader is asked for
    // errors once, after the last one.
    const qint64 roomId = reader.nextInt64();
    const FlatSet<qint64> topLevelTextMessageIds(reader.nextInt64List());
    const QByteArray childrenBytes = reader.nextByteArray();
    const QByteArray createdBytes = reader.nextByteArray();

    QMap<qint64, FlatSet<qint64>> topLevelToChildrenMap;
    QMap<qint64, qint64> createdUtcMillisMap;
    // The outer list is checked first, so after an error there the nested bytes are not decoded.
    if (logError(reader) || !fromByteArray(childrenBytes, &topLevelToChildrenMap) ||
        !fromByteArray(createdBytes, &createdUtcMillisMap))
        return {};
    return DiscussionChart(roomId, topLevelTextMessageIds, topLevelToChildrenMap, createdUtcMillisMap);
}

bool DiscussionChartSerializer::fromByteArray(const QByteArray& bytes, QMap<qint64, FlatSet<qint64>>* map) {
    return readMap(bytes, map);
}

bool DiscussionChartSerializer::fromByteArray(const QByteArray& bytes, QMap<qint64, qint64>* map) {
    return readMap(bytes, map);
}
