#include "DiscussionChart.h"
#include "EngineFixture.h"
#include "RoomEngine.h"
#include "RoomType.h"
#include "Storage.h"
#include "TimeRange.h"
#include "UnreadTextMessagesSummary.h"

#include <benchmark/benchmark.h>

namespace {

// Every tenth message is a comment on the first one; every hundredth has an attachment.
// The times are 1000, 2000 and 3000, for a third of the messages each.
qint64 addRoomWithTextMessages(EngineFixture* engine, qint64 count) {
    const qint64 user = engine->addUser(QStringLiteral("ann"));
    const qint64 room = engine->addRoom(RoomType::Public, {user});
    const qint64 first = engine->addTextMessage(user, room);
    for (qint64 i = 1; i < count; ++i) {
        const qint64 textMessageId =
            engine->addTextMessage(user, room, i % 10 == 0 ? first : 0, 1000 * (1 + i * 3 / count));
        if (i % 100 == 0)
            engine->addAttachment(textMessageId);
    }
    return room;
}

void deleteRoom(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        EngineFixture engine;
        const qint64 room = addRoomWithTextMessages(&engine, state.range());
        state.ResumeTiming();
        engine->roomEngine()->deleteRoomByRoomId(room);
    }
}
BENCHMARK(deleteRoom)->Arg(10'000)->Unit(benchmark::kMillisecond);

// From the middle, while caches know the room. What takes time is to find the messages: only the first of
// them go at once.
void clearChatHistory(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        EngineFixture engine;
        const qint64 room = addRoomWithTextMessages(&engine, state.range());
        engine.storage()->textMessageDao()->discussionChartByRoomId(room);
        engine.storage()->textMessageDao()->unreadTextMessagesSummaryByUserId(1);
        state.ResumeTiming();
        engine->roomEngine()->clearChatHistory(room, TimeRange(2000, 2001));
    }
}
BENCHMARK(clearChatHistory)->Arg(10'000)->Arg(100'000)->Unit(benchmark::kMillisecond);

} // namespace
