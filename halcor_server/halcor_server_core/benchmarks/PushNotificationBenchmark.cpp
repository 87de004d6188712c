#include "PushNotificationSender.h"
#include "PushServiceFixture.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserSession.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTest>
#include <QThread>

#include <benchmark/benchmark.h>

namespace {

// A server with a room whose members all have a sleeping phone.
struct World {
    PushServiceFixture service;
    ServerFixture server{config(service)};
    QList<PushRecipient> phones;
    qint64 author = server.engine.addUser(QStringLiteral("ann"));
    qint64 roomId = 0;

    explicit World(qint64 phoneCount) {
        FlatSet<qint64> members{author};
        for (qint64 i = 0; i < phoneCount; ++i) {
            members.insert(server.engine.addUser(QString::number(i)));
            const UserSession* session =
                server.addSession(members.last(), ClientType::Android, QString::number(i));
            phones.append(session->pushDeliveryContext());
        }
        roomId = server.engine.addRoom(RoomType::Public, members);
        // Before the access token has come, pushes are dropped.
        const auto isPush = [](const PushServiceFixture::Request& request) {
            return request.path.startsWith(QStringLiteral("/v1/"));
        };
        do {
            server->pushNotificationSender()->sendTestPushNotification(phones.constFirst());
            QTest::qWait(1000);
        } while (!std::ranges::any_of(service.takeRequests(), isPush));
    }

    static HalcorServerConfig config(const PushServiceFixture& service) {
        HalcorServerConfig config;
        config.pushServices = service.services();
        return config;
    }
};

// The longest time for which the main thread does nothing else, from one message to a large room until the
// last push has arrived. The counter tells when that was; the first five seconds are waited on purpose.
void longestTurnOfOneMessage(benchmark::State& state) {
    World world(state.range());
    for (auto _ : state) {
        qint64 longestTurn = 0;
        QElapsedTimer timer;
        const auto measure = [&](const auto& turn) {
            timer.start();
            turn();
            longestTurn = std::max(longestTurn, timer.nsecsElapsed());
        };
        QElapsedTimer sinceMessage;
        sinceMessage.start();
        measure([&] {
            world.server.engine->textMessageEngine()->createTextMessage(
                world.author, world.roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                QStringLiteral("hello"), TextMessageProperties());
        });
        for (qsizetype received = 0; received < state.range();
             received += world.service.takeRequests().size()) {
            measure([] { QCoreApplication::processEvents(); });
            QThread::usleep(100);
        }
        state.SetIterationTime(double(longestTurn) / 1e9);
        state.counters["lastPushAfterSeconds"] = double(sinceMessage.elapsed()) / 1e3;
    }
}
BENCHMARK(longestTurnOfOneMessage)
    ->Arg(10'000)
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// How long a call takes to a phone while a nudge goes to everybody's.
void callBehindNudges(benchmark::State& state) {
    World world(state.range());
    PushNotificationSender* sender = world.server->pushNotificationSender();
    for (auto _ : state) {
        state.PauseTiming();
        sender->sendNudgePushNotification(world.author, world.roomId, world.phones);
        while (world.service.takeRequests().isEmpty())
            QCoreApplication::processEvents();
        state.ResumeTiming();
        sender->sendVoIpPushNotification(world.roomId, world.author, world.phones.constFirst());
        const auto isCall = [](const PushServiceFixture::Request& push) {
            return push.body.contains("calleeUserId");
        };
        while (!std::ranges::any_of(world.service.takeRequests(), isCall))
            QCoreApplication::processEvents();
    }
}
BENCHMARK(callBehindNudges)->Arg(10'000)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
