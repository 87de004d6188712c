/*
 * Measures how long the text message engine takes to create one message and to delete one. Each
 * benchmark gets a fresh in-memory database with one user in one public room, filled before the
 * timing loop so that the setup isn't counted. Deletion is run in a room of 1,000 and in one of
 * 100,000 messages, which makes the two times comparable.
 */
#include "EngineFixture.h"
#include "RoomType.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"

#include <benchmark/benchmark.h>

namespace {

void createTextMessage(benchmark::State& state) {
    EngineFixture engine;
    const qint64 user = engine.addUser(QStringLiteral("ann"));
    const qint64 room = engine.addRoom(RoomType::Public, {user});
    for (auto _ : state)
        engine->textMessageEngine()->createTextMessage(user, room, 0, TextMessageType::Regular,
                                                       TextMarkupType::TextPlain, QStringLiteral("hello"),
                                                       TextMessageProperties());
}
BENCHMARK(createTextMessage)->Unit(benchmark::kMicrosecond);

// Not to grow with the room.
void deleteTextMessage(benchmark::State& state) {
    EngineFixture engine;
    const qint64 user = engine.addUser(QStringLiteral("ann"));
    const qint64 room = engine.addRoom(RoomType::Public, {user});
    for (qint64 i = 0; i < state.range(); ++i)
        engine.addTextMessage(user, room);
    // Counts on the new database giving out consecutive ids, so that half the count names a
    // message in the middle of the room.
    qint64 textMessageId = state.range() / 2;
    // The first one waits until the room's discussion chart is read; that happens once.
    engine->textMessageEngine()->deleteTextMessageByTextMessageId(textMessageId);
    for (auto _ : state)
        engine->textMessageEngine()->deleteTextMessageByTextMessageId(++textMessageId);
}
// The fixed number of iterations keeps the ids inside the smaller room: of 1,000 messages, 500
// goes before the timing and 501 to 700 go within it.
BENCHMARK(deleteTextMessage)->Arg(1'000)->Arg(100'000)->Iterations(200)->Unit(benchmark::kMicrosecond);

} // namespace
