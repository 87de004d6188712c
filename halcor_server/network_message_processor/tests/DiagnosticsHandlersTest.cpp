/*
 * Asks for ping statistics and crash reports and checks who gets to see what. The ping test fills
 * the sessions' statistics by hand and asks the handlers directly as bob. The crash report test
 * goes through client connections instead, because asking a handler directly passes over the
 * user's permissions.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "WaitUntil.h"
#include "diagnostics/ping/PingScoresRequest.h"
#include "diagnostics/ping/PingScoresResponse.h"
#include "diagnostics/ping/PingTimesRequest.h"
#include "diagnostics/ping/PingTimesResponse.h"
#include "diagnostics/server_crash_reports/ServerCrashReportsRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class DiagnosticsHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tellsThePingsOfEverybodyInTheSameRooms() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 stranger = server.engine.addUser(u"stranger"_s);
        server.engine.addRoom(RoomType::Public, {ann, bob});
        const auto addSession = [&server](qint64 userId, const QList<qint16>& roundTripTimes) {
            UserSession* session = server.addSession(userId);
            for (const qint16 time : roundTripTimes)
                session->pingStats().appendRoundTripTimeInMillis(time);
            return session;
        };
        // The latency is the mean, (10 + 30 + 20) / 3 = 20. The jitter is the mean step between
        // neighbours, (20 + 10) / 2 = 15. A single time, as on the laptop, has no steps and gives
        // 0.
        const ClientFixture annsDesktop(server.get(), addSession(ann, {10, 30, 20}));
        const ClientFixture annsLaptop(server.get(), addSession(ann, {5}));
        const ClientFixture strangersDesktop(server.get(), addSession(stranger, {7}));
        // Without a connection the session has no score below, but its times are still listed.
        addSession(bob, {1, 2}); // his phone sleeps

        QStringList scores;
        const auto scoresByUserId = server.ask<PingScoresResponse>(PingScoresRequest(1), bob).pingScores();
        // One user can have several scores, one for each session, and they are sorted so that the
        // order of sessions doesn't matter.
        for (const PingScore& score : scoresByUserId.values(ann))
            scores.append(u"%1 %2"_s.arg(score.latencyInMillis()).arg(score.jitterInMillis()));
        scores.sort();
        QCOMPARE(scores, QStringList({u"20 15"_s, u"5 0"_s}));
        // Both are ann's; the stranger shares no room with bob.
        QCOMPARE(scoresByUserId.size(), 2);

        const auto timesOfAll = [&](int maxCount) {
            const PingTimes times =
                server.ask<PingTimesResponse>(PingTimesRequest(1, maxCount), bob).pingTimes();
            QList<QList<qint16>> lists = times.values();
            std::sort(lists.begin(), lists.end());
            return lists;
        };
        // The latest times are kept, in their order: of 10, 30, 20 the last two remain.
        QCOMPARE(timesOfAll(2), QList<QList<qint16>>({{1, 2}, {5}, {30, 20}}));
        // A negative count gives no times, but still one empty list for each of the three
        // sessions.
        QCOMPARE(timesOfAll(-1), QList<QList<qint16>>({{}, {}, {}}));
    }

    void showsCrashReportsToAdministratorsOnly() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        server.settle();
        const auto answerTo = [&server](qint64 userId) {
            ClientFixture client(server.get(), server.addSession(userId));
            client.send(ServerCrashReportsRequest(1, 1));
            QStringList names;
            const auto hasAnswer = [&] {
                names += client.takeMessageNames();
                names.removeAll(u"DataSyncRequiredEvent"_s); // the users are new
                return !names.isEmpty();
            };
            // QVERIFY can't be used here, since it returns nothing from a lambda that must return
            // a list.
            if (!waitUntil(hasAnswer))
                qFatal("No answer");
            return names;
        };
        QCOMPARE(answerTo(ann), QStringList(u"ServerErrorEvent"_s));
        QCOMPARE(answerTo(admin), QStringList(u"ServerCrashReportsResponse"_s));
    }
};

REGISTER_TEST(DiagnosticsHandlersTest)
#include "DiagnosticsHandlersTest.moc"
