/*
 * Times three stages of getting one user's rooms chart: constructing the builder from the engine,
 * building the chart with the builder, and taking the chart's checksum. All three share one
 * engine, which is filled on first use and kept until the process ends, so the long setup is paid
 * once. Each later stage runs the earlier ones before its timing loop and so measures its own work
 * alone.
 */
#include "EngineFixture.h"
#include "RoomType.h"
#include "Storage.h"
#include "UsersToRoomsChart.h"
#include "UsersToRoomsChartBuilder.h"

#include <benchmark/benchmark.h>

namespace {

constexpr qint64 userId = 1;

// 2,000 users in 30 rooms, all of them in each.
const Engine* bigOrganisation() {
    static EngineFixture engine;
    // The engine is static, so finding the user means that an earlier call has filled it. This
    // relies on the first user added to a new database getting the id 1.
    if (engine.storage()->userDao()->findUserByUserId(userId).isNull()) {
        FlatSet<qint64> userIds;
        for (int i = 0; i < 2000; ++i)
            userIds.insert(engine.addUser(QString::number(i)));
        for (int i = 0; i < 30; ++i)
            engine.addTextMessage(userId, engine.addRoom(RoomType::Public, userIds));
    }
    return engine.get();
}

// What the engine's thread does of it for each user.
void prepareChart(benchmark::State& state) {
    const Engine* engine = bigOrganisation();
    for (auto _ : state)
        benchmark::DoNotOptimize(UsersToRoomsChartBuilder(userId, engine));
}
BENCHMARK(prepareChart)->Unit(benchmark::kMillisecond);

void buildChart(benchmark::State& state) {
    const UsersToRoomsChartBuilder builder(userId, bigOrganisation());
    for (auto _ : state)
        benchmark::DoNotOptimize(builder.buildMasterChart());
}
BENCHMARK(buildChart)->Unit(benchmark::kMillisecond);

void chartChecksum(benchmark::State& state) {
    const UsersToRoomsChart chart = UsersToRoomsChartBuilder(userId, bigOrganisation()).buildMasterChart();
    for (auto _ : state)
        benchmark::DoNotOptimize(chart.checksum());
}
BENCHMARK(chartChecksum)->Unit(benchmark::kMillisecond);

} // namespace
