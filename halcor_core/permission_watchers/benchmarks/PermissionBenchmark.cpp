#include "EngineImpl.h"
#include "IntercomPermissionRules.h"
#include "Requester.h"
#include "Room.h"
#include "RoomEngine.h"
#include "StorageCache.h"
#include "StorageImpl.h"
#include "UserEngine.h"
#include "UserToRoomRelationSet.h"

#include <benchmark/benchmark.h>

using namespace Qt::StringLiterals;

namespace {

// A member of one of 1,000 rooms with 20 members each asks whether screens may be shared there.
void permissionDecision(benchmark::State& state) {
    engine_impl::EngineImpl engine(StorageCache::createImpl(new StorageImpl(u":memory:"_s, nullptr), nullptr),
                                   nullptr);
    for (qint64 userId = 1; userId <= 1000; ++userId)
        engine.userEngine()->createUser(User(userId, QString::number(userId), QString(), UserStatus::Active,
                                             false, UserProperties(), 1, 1));
    for (qint64 roomId = 1; roomId <= 1000; ++roomId) {
        UserToRoomRelationSet members;
        for (qint64 n = 0; n < 20; ++n)
            members.insert(
                UserToRoomRelation((roomId + n * 50) % 1000 + 1, roomId, UserToRoomRelationProperties()));
        engine.roomEngine()->createRoom(Room(roomId, RoomType::Public, QString(), RoomProperties(), 1, 1),
                                        members);
    }
    const Requester requester(501, &engine);
    for (auto _ : state) {
        if (permission_rules::shareScreen(requester, 500).isDenied())
            state.SkipWithError("denied");
    }
}
BENCHMARK(permissionDecision)->Name("a permission decision");

} // namespace
