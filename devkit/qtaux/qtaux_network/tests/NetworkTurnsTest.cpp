#include "NetworkTurns.h"
#include "TestRegistry.h"

class NetworkTurnsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void networksTakeTurns() {
        NetworkTurns<int> turns;
        for (const int item : {9, 10, 11, 12, 13})
            turns.append(1, item);
        turns.append(2, 20);
        turns.append(3, 30);
        QVERIFY(turns.remove(1, 12));
        QVERIFY(!turns.remove(1, 12) && !turns.remove(4, 12));
        QCOMPARE(turns.takeNewestOfLargest(), 13);
        QCOMPARE(turns.takeOldestOfLargest(), 9);

        QList<int> taken;
        while (!turns.isEmpty())
            taken.append(turns.takeNext());
        QCOMPARE(taken, QList<int>({10, 20, 30, 11}));
    }

    void aNetworkIsWhatOneOwnerHas() {
        const auto isSameNetwork = [](const char* left, const char* right) {
            return networkIdOf(QHostAddress(QLatin1StringView(left))) ==
                   networkIdOf(QHostAddress(QLatin1StringView(right)));
        };
        QVERIFY(isSameNetwork("10.0.0.1", "::ffff:10.0.0.1"));
        QVERIFY(!isSameNetwork("10.0.0.1", "10.0.0.2"));
        QVERIFY(isSameNetwork("2001:db8::1", "2001:db8::ffff:1"));
        QVERIFY(!isSameNetwork("2001:db8::1", "2001:db8:0:1::1"));
    }
};

REGISTER_TEST(NetworkTurnsTest)
#include "NetworkTurnsTest.moc"
