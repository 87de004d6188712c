#include "PushServiceFixture.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {

// The longest time for which the main thread does nothing else, from one message to a room whose
// members all have a sleeping phone until the last push has arrived.
void longestTurnOfOneMessage(benchmark::State& state) {
    PushServiceFixture service;
    HalcorServerConfig config;
    config.pushServices = service.services();
    ServerFixture server(config);
    FlatSet<qint64> members;
    for (qint64 i = 0; i < state.range(); ++i) {
        members.insert(server.engine.addUser(QString::number(i)));
        server.addSession(members.last(), ClientType::Android, QString::number(i));
    }
    const qint64 author = server.engine.addUser(QStringLiteral("ann"));
    members.insert(author);
    const qint64 roomId = server.engine.addRoom(RoomType::Public, members);
    while (service.takeRequests().isEmpty())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    for (auto _ : state) {
        qint64 longestTurn = 0;
        QElapsedTimer timer;
        const auto measure = [&](const auto& turn) {
            timer.start();
            turn();
            longestTurn = std::max(longestTurn, timer.nsecsElapsed());
        };
        measure([&] {
            server.engine->textMessageEngine()->createTextMessage(
                author, roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                QStringLiteral("hello"), TextMessageProperties());
        });
        for (qsizetype received = 0; received < state.range(); received += service.takeRequests().size()) {
            measure([] { QCoreApplication::processEvents(); });
            QThread::usleep(100);
        }
        state.SetIterationTime(double(longestTurn) / 1e9);
    }
}
BENCHMARK(longestTurnOfOneMessage)->Arg(2'000)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
