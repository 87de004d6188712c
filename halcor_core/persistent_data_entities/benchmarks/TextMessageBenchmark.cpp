#include "EntityIdToLastModifiedMap.h"
#include "TextMessageProperties.h"

#include <benchmark/benchmark.h>

namespace {

TextMessageProperties propertiesReadBy(qint64 userCount) {
    TextMessageProperties properties;
    for (qint64 userId = 1; userId <= userCount; ++userId)
        properties.mutableTextMessageReadTimestamps().insert(userId, 1700000000000 + userId);
    return properties;
}

EntityIdToLastModifiedMap bigRoom() {
    EntityIdToLastModifiedMap map;
    for (qint64 textMessageId = 1; textMessageId <= 666667; ++textMessageId)
        map.insert(map.cend(), textMessageId, 1700000000000 + textMessageId);
    return map;
}

void writeTextMessageProperties(benchmark::State& state) {
    const TextMessageProperties properties = propertiesReadBy(state.range(0));
    for (auto _ : state)
        benchmark::DoNotOptimize(properties.toByteArray());
}
BENCHMARK(writeTextMessageProperties)->Arg(10);

void readTextMessageProperties(benchmark::State& state) {
    const QByteArray bytes = propertiesReadBy(state.range(0)).toByteArray();
    for (auto _ : state)
        benchmark::DoNotOptimize(TextMessageProperties::fromByteArray(bytes));
}
BENCHMARK(readTextMessageProperties)->Arg(10);

void findReaderInTextMessageProperties(benchmark::State& state) {
    const QByteArray bytes = propertiesReadBy(state.range(0)).toByteArray();
    for (auto _ : state)
        benchmark::DoNotOptimize(TextMessageProperties::isReadBy(bytes, state.range(0)));
}
BENCHMARK(findReaderInTextMessageProperties)->Arg(10)->Arg(200);

void paginateBigRoom(benchmark::State& state) {
    const EntityIdToLastModifiedMap map = bigRoom();
    for (auto _ : state)
        benchmark::DoNotOptimize(map.paginate(10));
}
BENCHMARK(paginateBigRoom)->Unit(benchmark::kMillisecond);

void summaryChecksumOfBigRoom(benchmark::State& state) {
    const EntityPageList pages = bigRoom().paginate(10);
    for (auto _ : state)
        benchmark::DoNotOptimize(pages.calculateChecksum());
}
BENCHMARK(summaryChecksumOfBigRoom)->Unit(benchmark::kMillisecond);

} // namespace
