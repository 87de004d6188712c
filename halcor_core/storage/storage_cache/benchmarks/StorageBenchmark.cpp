/*
 * Times single storage operations with Google Benchmark, some on the SQL storage itself and some
 * through the cache. All benchmarks share one database, and the messages they insert stay in it,
 * so the big room grows while they run. What stands before or after a state loop is not timed.
 */
#include "BigDatabase.h"
#include "DiscussionChart.h"
#include "Room.h"
#include "TextMessageSet.h"
#include "UnreadTextMessagesSummary.h"
#include "User.h"

#include <benchmark/benchmark.h>

namespace {

// Ids above those of the million.
qint64 newTextMessageId() {
    // Static, because the library may call a benchmark function several times: starting again at
    // 1,000,001 would give out ids that are already stored.
    static qint64 lastId = BigDatabase::messageCount;
    return ++lastId;
}

void replaceUser(benchmark::State& state) {
    UserDao* users = BigDatabase::instance().database()->userDao();
    const User user = users->findUserByUserId(BigDatabase::userId);
    for (auto _ : state)
        users->insertOrReplaceUser(user);
    // Commits outside the timed loop, so that the pending writes are not left to the next
    // benchmark.
    BigDatabase::endTurn();
}
BENCHMARK(replaceUser)->Unit(benchmark::kMillisecond);

void replaceRoom(benchmark::State& state) {
    RoomDao* rooms = BigDatabase::instance().database()->roomDao();
    const Room room = rooms->findRoomByRoomId(BigDatabase::bigRoomId);
    for (auto _ : state)
        rooms->insertOrReplaceRoom(room);
    BigDatabase::endTurn();
}
BENCHMARK(replaceRoom)->Unit(benchmark::kMillisecond);

void firstUnreadSummaryOfUser(benchmark::State& state) {
    // Asks the storage below the cache, so that the cache cannot answer the repeated calls from
    // memory.
    TextMessageDao* messages = BigDatabase::instance().database()->textMessageDao();
    for (auto _ : state)
        benchmark::DoNotOptimize(messages->unreadTextMessagesSummaryByUserId(BigDatabase::userId));
}
BENCHMARK(firstUnreadSummaryOfUser)->Unit(benchmark::kMillisecond);

void latestMessagesOfBigRoom(benchmark::State& state) {
    TextMessageDao* messages = BigDatabase::instance().cache()->textMessageDao();
    for (auto _ : state)
        benchmark::DoNotOptimize(messages->selectLatestTextMessagesInRoom(BigDatabase::bigRoomId, 0, 50));
}
BENCHMARK(latestMessagesOfBigRoom)->Unit(benchmark::kMillisecond);

// User 1 wrote the messages whose ids divide by 100. Those that also divide by 3 lie in other
// rooms, so the fill leaves 10,000 - 3,333 = 6,667 ids to find.
void messageIdsOfOneAuthorInBigRoom(benchmark::State& state) {
    TextMessageDao* messages = BigDatabase::instance().database()->textMessageDao();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            messages->selectTextMessageIdsByUserIdAndRoomId(BigDatabase::userId, BigDatabase::bigRoomId));
}
BENCHMARK(messageIdsOfOneAuthorInBigRoom)->Unit(benchmark::kMillisecond);

void commentsOfOneMessage(benchmark::State& state) {
    TextMessageDao* messages = BigDatabase::instance().cache()->textMessageDao();
    const auto comments = [messages] {
        return messages->selectNextTextMessagesInRoom(BigDatabase::bigRoomId,
                                                      BigDatabase::commentedTextMessageId, 0, 50);
    };
    // The parent's id is a constant that must fit the pattern of the fill, which gives it seven
    // comments in this room. If the two drift apart, this reports an error instead of timing an
    // empty answer; the loop below then does not run.
    if (comments().isEmpty())
        state.SkipWithError("no comments");
    for (auto _ : state)
        benchmark::DoNotOptimize(comments());
}
BENCHMARK(commentsOfOneMessage)->Unit(benchmark::kMillisecond);

void summaryChecksumAfterNewMessage(benchmark::State& state) {
    TextMessageDao* messages = BigDatabase::instance().cache()->textMessageDao();
    const auto checksum = [messages] {
        return messages->textMessageSummaryChecksum(BigDatabase::bigRoomId, 10);
    };
    // Called once beforehand, so that the loop measures the checksum after one more message and
    // not the very first calculation.
    checksum();
    for (auto _ : state) {
        // The insert only sets the scene; its time must not count.
        state.PauseTiming();
        messages->insertTextMessage(BigDatabase::makeMessage(newTextMessageId(), BigDatabase::bigRoomId));
        state.ResumeTiming();
        benchmark::DoNotOptimize(checksum());
    }
    BigDatabase::endTurn();
}
BENCHMARK(summaryChecksumAfterNewMessage)->Unit(benchmark::kMillisecond);

// Through the cache, and with the commit of each turn.
void storeMessages(benchmark::State& state) {
    TextMessageDao* messages = BigDatabase::instance().cache()->textMessageDao();
    for (auto _ : state) {
        // The argument is the number of messages in a turn: 256 inserts share one commit, and both
        // are timed.
        for (int i = 0; i < state.range(0); ++i)
            messages->insertTextMessage(BigDatabase::makeMessage(newTextMessageId(), BigDatabase::bigRoomId));
        BigDatabase::endTurn();
    }
    // Counts messages, not turns, so that the report gives messages per second.
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
// Real time, because processor time would leave out the waiting for the disk.
BENCHMARK(storeMessages)->Arg(256)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
