#include "PingStats.h"
#include "PingTimes.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class PingStatsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsTheLatest() {
        PingStats stats;
        for (qint16 i = 1; i <= 70; ++i)
            stats.appendRoundTripTimeInMillis(i);
        QCOMPARE(stats.roundTripTimesInMillis().size(), 64);
        QCOMPARE(stats.roundTripTimesInMillis().first(), 7);
        QCOMPARE(stats.tail(2).roundTripTimesInMillis(), QList<qint16>({69, 70}));
        QCOMPARE(stats.tail(100).roundTripTimesInMillis().size(), 64);
        QVERIFY(stats.tail(-1).roundTripTimesInMillis().isEmpty());
    }

    void score() {
        const std::tuple<QList<qint16>, int, int> cases[] = {
            {{}, 0, 0}, {{25}, 25, 0}, {{10, 30}, 20, 20}, {{10, 20, 40}, 23, 15}, {{40, 20, 10}, 23, 15},
        };
        for (const auto& [times, latency, jitter] : cases) {
            const PingScore score = PingStats(times).pingScore();
            QCOMPARE(score.latencyInMillis(), latency);
            QCOMPARE(score.jitterInMillis(), jitter);
        }
    }

    void timesOfSeveralSessions() {
        PingTimes times;
        times.insert(7, {1, 2});
        times.insert(3, {});
        times.insert(7, {5});
        QCOMPARE(times.toString(), u"QString PingTimes[3={}, 7={5}, 7={1,2}]"_s);
    }
};

REGISTER_TEST(PingStatsTest)

#include "PingStatsTest.moc"
