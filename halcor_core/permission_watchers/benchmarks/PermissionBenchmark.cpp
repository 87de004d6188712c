/*
 * Times one screen-sharing decision against an engine filled beforehand; the setup stays outside
 * the timed loop, and a denial marks the run as failed.
 */
#include "EngineFixture.h"
#include "IntercomPermissionRules.h"
#include "Requester.h"
#include "RoomType.h"

#include <QCoreApplication>

#include <benchmark/benchmark.h>

namespace {

// A member of one of 1,000 rooms with 20 members each asks whether screens may be shared there.
void permissionDecision(benchmark::State& state) {
    int argc = 0;
    const QCoreApplication application(argc, nullptr);
    EngineFixture engine;
    QList<qint64> userIds;
    for (int n = 0; n < 1000; ++n)
        userIds << engine.addUser(QString::number(n));
    qint64 roomId = 0;
    // The rooms share 50 blocks of 20 users: n = 999 gives 49 * 20 = 980, so the last room holds
    // users 980 to 999, among them the requester.
    for (int n = 0; n < 1000; ++n)
        roomId = engine.addRoom(RoomType::Public, FlatSet<qint64>(userIds.mid(n % 50 * 20, 20)));

    const Requester requester(userIds.last(), engine.get());
    for (auto _ : state) {
        if (permission_rules::shareScreen(requester, roomId).isDenied())
            state.SkipWithError("denied");
    }
}
BENCHMARK(permissionDecision)->Name("a permission decision");

} // namespace
