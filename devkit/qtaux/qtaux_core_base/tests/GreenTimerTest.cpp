/*
 * Checks timers that may fire a little early and share ticks with each other, and the map that
 * orders them by due time. Most cases run real timers in the event loop and wait for their
 * handlers, which stop or delete timers or throw. The last one fills the map by hand and needs no
 * loop.
 */
#include "GreenTimer.h"
#include "GreenTimerMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QPointer>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using green_timer_impl::GreenTimerMap;

namespace {

class Receiver : public QObject {
public:
    void count() { ++calls; }
    int calls = 0;
};

} // namespace

class GreenTimerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void singleShotFiresOnceAroundItsTime() {
        GreenTimer timer;
        timer.setSingleShot(true);
        QSignalSpy spy(&timer, &GreenTimer::timeout);
        bool wasActive = true;
        // The state is recorded inside the handler, since a single shot must already be inactive
        // when its handler runs.
        connect(&timer, &GreenTimer::timeout, this, [&] { wasActive = timer.isActive(); });
        QElapsedTimer clock;
        clock.start();
        timer.start(200);
        QVERIFY(timer.isActive());
        QVERIFY(spy.wait());
        // The timer may fire up to 30 ms before its time, but no earlier.
        QVERIFY(clock.elapsed() >= 170);
        QVERIFY(!wasActive && !timer.isActive());
        QTest::qWait(120);
        QCOMPARE(spy.size(), 1);
    }

    void repeatsUntilItsHandlerStopsIt() {
        GreenTimer timer;
        int calls = 0;
        connect(&timer, &GreenTimer::timeout, this, [&] {
            // Unlike a single shot, a repeating timer is still active in its handler, so stop()
            // has something to stop.
            QVERIFY(timer.isActive());
            if (++calls == 3)
                timer.stop();
        });
        timer.start(0);
        QTRY_COMPARE(calls, 3);
        QTest::qWait(120);
        QCOMPARE(calls, 3);
    }

    void aHandlerMayDeleteTimersOfTheSameTick() {
        QPointer<GreenTimer> victim = new GreenTimer;
        bool fired = false;
        connect(victim, &GreenTimer::timeout, this, [&fired] { fired = true; });
        GreenTimer killer;
        connect(&killer, &GreenTimer::timeout, this, [&victim] { delete victim; });
        // Both timers are due within one tick and the killer comes first. The victim is deleted
        // after it became due but before its turn, so the tick must notice this and skip it.
        killer.start(0);
        victim->start(5);
        QTRY_VERIFY(!victim);
        QVERIFY(!fired);
    }

    void aHandlerThatThrowsStopsNobody() {
        LogCapture log;
        GreenTimer thrower, other;
        int throwerCalls = 0;
        int otherCalls = 0;
        connect(&other, &GreenTimer::timeout, this, [&otherCalls] { ++otherCalls; });
        connect(&thrower, &GreenTimer::timeout, this, [&throwerCalls] {
            ++throwerCalls;
            throw std::runtime_error("disk full");
        });
        other.start(5); // a little later than the other one, in the same tick
        thrower.start(0);
        // Two calls of each show that the exception ends neither the tick nor the repetition of
        // the timer that threw.
        QTRY_VERIFY(throwerCalls >= 2 && otherCalls >= 2);
        QCOMPARE(log.take().constFirst(), u"std::exception: disk full"_s);
    }

    void callsAFunctionOnce() {
        Receiver receiver;
        auto* gone = new Receiver;
        GreenTimer::singleShot(0, &receiver, &Receiver::count);
        GreenTimer::singleShot(0, gone, &Receiver::count);
        // The receiver dies before the loop runs, so its pending call must be dropped and not
        // reach a dangling pointer.
        delete gone;
        QTRY_COMPARE(receiver.calls, 1);
        // No helper object may stay behind as a child of the receiver. It may go slightly later
        // than the call, hence the retry.
        QTRY_VERIFY(receiver.children().isEmpty());
    }

    void ordersTimersByDueTime() {
        GreenTimer a, b, c, d;
        GreenTimerMap map;
        map.reinsert(10, &a);
        map.reinsert(5, &b);
        map.reinsert(10, &c);
        map.reinsert(7, &d);
        // Reinserting moves a timer: its entry at 7 is gone, or the first take below would return
        // it too.
        map.reinsert(20, &d);
        QCOMPARE(map.takeByKeyLessThan(10), QList<GreenTimer*>{&b});
        // The limit itself is excluded, so 10 left these two in the map. With equal keys the timer
        // inserted last comes first.
        QCOMPARE(map.takeByKeyLessThan(11), (QList<GreenTimer*>{&c, &a}));
        QVERIFY(!map.contains(&a) && map.contains(&d));
        map.remove(&d);
        QVERIFY(map.takeByKeyLessThan(100).isEmpty());
    }
};

REGISTER_TEST(GreenTimerTest)

#include "GreenTimerTest.moc"
