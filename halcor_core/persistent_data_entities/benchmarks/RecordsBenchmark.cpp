#include "UserSet.h"
#include "UserToRoomRelationProperties.h"

#include <benchmark/benchmark.h>

namespace {

void membershipPropertiesToBytes(benchmark::State& state) {
    UserToRoomRelationProperties properties;
    properties.setPinned(true);
    for (auto _ : state)
        benchmark::DoNotOptimize(properties.toByteArray());
}
BENCHMARK(membershipPropertiesToBytes);

void membershipPropertiesFromBytes(benchmark::State& state) {
    const QByteArray bytes = UserToRoomRelationProperties().toByteArray();
    for (auto _ : state)
        benchmark::DoNotOptimize(UserToRoomRelationProperties::fromByteArray(bytes));
}
BENCHMARK(membershipPropertiesFromBytes);

// Of 10,000 users, every nth one.
void usersByUserIds(benchmark::State& state) {
    UserSet users;
    FlatSet<qint64> userIds;
    for (qint64 userId = 0; userId < 10'000; ++userId) {
        users.insert(User(userId, QString(), QString(), UserStatus::Active, false, UserProperties(), 0, 0));
        if (userId % state.range() == 0)
            userIds.insert(userId);
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(users.usersByUserIds(userIds));
}
BENCHMARK(usersByUserIds)->Arg(1)->Arg(3)->Arg(1000);

} // namespace
