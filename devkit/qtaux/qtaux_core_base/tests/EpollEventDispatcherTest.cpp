/*
 * Checks that an event dispatcher based on epoll behaves as Qt's own do. Global test data runs the
 * tests with each of three dispatchers, and makeThread() gives a new thread the one in question.
 * Most bodies run in such a thread through run(), with local socket pairs, timers and notifiers.
 * They cover readiness of sockets, changes made from within handlers, timers, exceptions, nested
 * event loops and calls from other threads.
 */
#include "EpollEventDispatcher.h"
#include "LogCapture.h"
#include "TestRegistry.h"
#include "WaitUntil.h"

#include <QElapsedTimer>
#include <QFile>
#include <QPointer>
#include <QSemaphore>
#include <QSocketNotifier>
#include <QTimer>

#include <functional>
#include <stdexcept>

#include <sys/socket.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

// Two connected sockets that don't block. Notifiers watch the first end, and what is written to
// the second makes it readable.
class SocketPair {
public:
    SocketPair() {
        if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, m_ends) != 0)
            qFatal("No sockets");
    }
    ~SocketPair() {
        hangUp();
        ::close(m_ends[0]);
    }
    SocketPair(const SocketPair&) = delete;
    SocketPair& operator=(const SocketPair&) = delete;

    int descriptor() const { return m_ends[0]; }
    void send() { QCOMPARE(::write(m_ends[1], "x", 1), 1); }
    void receive() {
        char byte = 0;
        QCOMPARE(::read(m_ends[0], &byte, 1), 1);
    }
    // May be called before the destructor does: the -1 left behind keeps the descriptor from being
    // closed twice, when its number may belong to something else.
    void hangUp() {
        if (m_ends[1] >= 0)
            ::close(std::exchange(m_ends[1], -1));
    }
    // The number of our end now belongs to the end of another pair.
    void useAgainFor(const SocketPair& other) { QVERIFY(::dup2(other.m_ends[0], m_ends[0]) >= 0); }

private:
    int m_ends[2] = {-1, -1};
};

class Notifier : public QSocketNotifier {
public:
    Notifier(const SocketPair& sockets, Type type, const std::function<void()>& handler)
        : QSocketNotifier(sockets.descriptor(), type) {
        connect(this, &QSocketNotifier::activated, this, handler);
    }
};

void processPendingEvents() {
    for (int turn = 0; turn < 3; ++turn)
        QCoreApplication::processEvents();
}

// A turn sleeps until there is something to do, so a thread at rest takes few of them. A source
// that is ready all the time would make it very many. The timer wakes the last one.
int countTurnsIn50Millis() {
    QTimer timer;
    timer.setSingleShot(true);
    timer.start(50);
    int turns = 0;
    for (; timer.isActive(); ++turns)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    return turns;
}

// Queued even within the same thread: the call runs from the receiver's event loop, not in here.
void post(QObject* receiver, const std::function<void()>& call) {
    QMetaObject::invokeMethod(receiver, call, Qt::QueuedConnection);
}

} // namespace

// What Qt's own dispatchers do is what is expected of ours.
class EpollEventDispatcherTest : public QObject {
    Q_OBJECT

private:
    static bool isOurs() {
        QFETCH_GLOBAL(QString, dispatcher);
        return dispatcher == u"epoll"_s;
    }

    static std::unique_ptr<QThread> makeThread(const std::function<void()>& function) {
        QFETCH_GLOBAL(QString, dispatcher);
        // Qt looks when a thread starts.
        if (dispatcher == u"poll"_s)
            qputenv("QT_NO_GLIB", "1");
        else
            qunsetenv("QT_NO_GLIB");
        std::unique_ptr<QThread> thread(QThread::create(function));
        // Has to be set before the thread starts, since a running one already has a dispatcher.
        // The thread takes ownership.
        if (isOurs())
            thread->setEventDispatcher(new EpollEventDispatcher);
        return thread;
    }

    // Waits for the end, so the function may refer to the caller's locals. A failed check inside
    // leaves just that function.
    static void run(const std::function<void()>& function) {
        const auto thread = makeThread(function);
        thread->start();
        thread->wait();
    }

private Q_SLOTS:
    void initTestCase_data() {
        QTest::addColumn<QString>("dispatcher");
        for (const char* name : {"glib", "poll", "epoll"})
            QTest::newRow(name) << QString::fromLatin1(name);
    }

    void tellsForWhatASocketIsReadyAsLongAsItIs() {
        run([] {
            SocketPair sockets;
            int reads = 0;
            int writes = 0;
            Notifier reader(sockets, QSocketNotifier::Read, [&] { ++reads; });
            Notifier writer(sockets, QSocketNotifier::Write, [&] { ++writes; });
            const Notifier other(sockets, QSocketNotifier::Exception, [] { QFAIL("nothing is urgent"); });
            // Nothing is read or written here, so three calls show that readiness is told again as
            // long as it lasts.
            QVERIFY(waitUntil([&] { return writes >= 3; }));
            QCOMPARE(reads, 0);

            sockets.send();
            QVERIFY(waitUntil([&] { return reads >= 3; }));
            writer.setEnabled(false);
            writes = 0;
            reads = 0;
            QVERIFY(waitUntil([&] { return reads >= 3; }));
            QCOMPARE(writes, 0);

            sockets.receive();
            reads = 0;
            processPendingEvents();
            QCOMPARE(reads, 0);
            reader.setEnabled(false);
            sockets.send();
            processPendingEvents();
            QCOMPARE(reads, 0);
            reader.setEnabled(true);
            QVERIFY(waitUntil([&] { return reads > 0; }));
        });
    }

    void sleepsWhenNobodyListensToASocketThatHasEnded() {
        run([] {
            SocketPair sockets;
            int reads = 0;
            Notifier reader(sockets, QSocketNotifier::Read, [&] { ++reads; });
            // epoll reports a hang-up even where no event is asked for. With the notifier disabled
            // the descriptor has to be dropped altogether, or each wait would return at once.
            sockets.hangUp();
            QVERIFY(waitUntil([&] { return reads > 0; }));
            reader.setEnabled(false);

            const int turns = countTurnsIn50Millis();
            QVERIFY2(turns < 10, qPrintable(QString::number(turns)));
        });
    }

    void aHandlerMayChangeTheNotifiersOfOthers_data() {
        QTest::addColumn<QString>("change");
        for (const char* name : {"delete", "disable", "make anew", "use again"})
            QTest::newRow(name) << QString::fromLatin1(name);
    }

    void aHandlerMayChangeTheNotifiersOfOthers() {
        QFETCH(QString, change);
        run([&change] {
            SocketPair sockets[2];
            const SocketPair silent;
            // Declared after the sockets, so they are destroyed before their descriptors are
            // closed.
            std::unique_ptr<Notifier> notifiers[2];
            int calls = 0;
            int newCalls = 0;
            // Both are ready, and the first one to hear of it sees to the other.
            for (const int index : {0, 1}) {
                notifiers[index] =
                    std::make_unique<Notifier>(sockets[index], QSocketNotifier::Read, [&, index] {
                        ++calls;
                        sockets[index].receive();
                        SocketPair& otherSockets = sockets[1 - index];
                        std::unique_ptr<Notifier>& other = notifiers[1 - index];
                        if (change == u"disable"_s)
                            return other->setEnabled(false);
                        other.reset();
                        if (change == u"delete"_s)
                            return;
                        // For the remaining two, a new notifier takes the same descriptor number:
                        // with the old socket, where a byte still waits, or with the silent one in
                        // its place.
                        if (change == u"use again"_s)
                            otherSockets.useAgainFor(silent);
                        other = std::make_unique<Notifier>(otherSockets, QSocketNotifier::Read,
                                                           [&] { ++newCalls; });
                    });
                sockets[index].send();
            }
            processPendingEvents();
            QCOMPARE(calls, 1);
            // What was found ready for the old notifier must not reach the new one, which is
            // called only if its own socket has a byte.
            QCOMPARE(newCalls > 0, change == u"make anew"_s);
        });
    }

    void aDescriptorIsUsedAgainBeforeItsOldNotifierIsGone() {
        run([] {
            const LogCapture log; // Qt's own finds that strange
            SocketPair sockets;
            SocketPair next;
            auto old = std::make_unique<Notifier>(sockets, QSocketNotifier::Read, [] {});
            processPendingEvents();
            // The old socket is closed by this, and epoll forgets it, while the old notifier still
            // holds the number.
            sockets.useAgainFor(next);
            int reads = 0;
            const Notifier reader(sockets, QSocketNotifier::Read, [&] { ++reads; });
            next.send();
            QVERIFY(waitUntil([&] { return reads > 0; }));
            // Must not end the watch for the new notifier, which has the same descriptor and type.
            old.reset();
            reads = 0;
            QVERIFY(waitUntil([&] { return reads > 0; }));
        });
    }

    void refusesWhatIsAlwaysReady() {
        if (!isOurs())
            return;
        LogCapture log;
        QFile file(QCoreApplication::applicationFilePath());
        QVERIFY(file.open(QFile::ReadOnly));
        QSocketNotifier notifier(file.handle(), QSocketNotifier::Read);
        EpollEventDispatcher dispatcher;
        dispatcher.registerSocketNotifier(&notifier);
        QCOMPARE(log.take(),
                 QStringList(u"Cannot wait for descriptor %1 Operation not permitted"_s.arg(file.handle())));
        dispatcher.unregisterSocketNotifier(&notifier);
    }

    void aTimerMakesUpForNothing() {
        run([] {
            constexpr int Interval = 60;
            // 4 ms: coarse timers, the default of QTimer, may be 5 percent off, plus one for
            // rounding.
            constexpr int Inexactness = Interval / 20 + 1;
            QTimer timer;
            int calls = 0;
            connect(&timer, &QTimer::timeout, &timer, [&] {
                // The first call, at 60 ms, sleeps for 150 and ends at 210. By then 120 and 180
                // have passed.
                if (++calls == 1)
                    QThread::msleep(Interval * 5 / 2);
            });
            QElapsedTimer clock;
            clock.start();
            timer.start(Interval);
            QVERIFY(timer.remainingTime() > 0 && timer.remainingTime() <= Interval + Inexactness);
            QVERIFY(waitUntil([&] { return calls == 1; }));
            QVERIFY(clock.elapsed() >= Interval * 7 / 2 - Inexactness);
            QVERIFY(waitUntil([&] { return calls == 3; }));
            // One late call may follow at 210, but the next has to wait until 270. Making up for
            // 180 too would bring it at once.
            QVERIFY(clock.elapsed() >= Interval * 9 / 2 - 2 * Inexactness);
            timer.stop();
            QCOMPARE(timer.remainingTime(), -1);
        });
    }

    void timersWithoutATimeLeaveRoomForOthers() {
        run([] {
            SocketPair sockets;
            bool wasRead = false;
            const Notifier reader(sockets, QSocketNotifier::Read, [&] { wasRead = true; });
            QObject context;
            int calls = 0;
            const std::function<void()> startNext = [&] {
                ++calls;
                QTimer::singleShot(0, Qt::PreciseTimer, &context, startNext);
            };
            startNext();
            for (int turn = 0; turn < 5; ++turn)
                QCoreApplication::processEvents();
            // One call came directly, and each of the five turns may add one at most: a timer
            // started by a handler waits for the next turn.
            QVERIFY(calls > 1 && calls <= 6);
            sockets.send();
            QVERIFY(waitUntil([&] { return wasRead; }));
        });
    }

    void aTimerMayBeStoppedByAnotherOrItself() {
        run([] {
            QTimer timers[2];
            int calls = 0;
            for (QTimer& timer : timers) {
                connect(&timer, &QTimer::timeout, &timer, [&] {
                    ++calls;
                    for (QTimer& each : timers)
                        each.stop();
                });
                timer.start(1);
            }
            // Both are overdue now, so the first to fire must keep the other from being sent in
            // the same turn.
            QThread::msleep(3);
            processPendingEvents();
            QCOMPARE(calls, 1);
        });
    }

    void aTimerWaitsForItsOwnEventLoop() {
        run([] {
            QTimer timer;
            int calls = 0;
            int turnsInside = 0;
            connect(&timer, &QTimer::timeout, &timer, [&] {
                // While this loop runs, the timer of 0 ms is due all along. It must neither be
                // sent again nor keep the loop from sleeping.
                if (++calls == 1)
                    turnsInside = countTurnsIn50Millis();
            });
            timer.start(0);
            QVERIFY(waitUntil([&] { return turnsInside > 0; }));
            QCOMPARE(calls, 1);
            QVERIFY(turnsInside < 10);
            QVERIFY(waitUntil([&] { return calls > 1; }));
        });
    }

    void exceptionsStopNobodyElse() {
        if (!isOurs())
            return; // Qt's own lose a timer that has thrown
        run([] {
            SocketPair sockets[3];
            int calls = 0;
            std::vector<std::unique_ptr<Notifier>> notifiers;
            for (SocketPair& each : sockets) {
                notifiers.push_back(std::make_unique<Notifier>(each, QSocketNotifier::Read, [&] {
                    ++calls;
                    each.receive();
                    throw std::runtime_error("socket");
                }));
                each.send();
            }
            QTimer timer;
            int ticks = 0;
            connect(&timer, &QTimer::timeout, &timer, [&] {
                ++ticks;
                throw std::runtime_error("timer");
            });
            timer.start(1);
            // Each exception ends one wait, so the loop goes round until the three sockets and
            // three ticks have had theirs.
            while (calls < 3 || ticks < 3)
                QVERIFY_THROWS_EXCEPTION(std::runtime_error, (void)waitUntil([] { return false; }));
            QCOMPARE(calls, 3);
        });
    }

    void anEventPostedAtTheLastMomentIsNotForgotten() {
        run([] {
            const auto takeTurn = [] { QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents); };
            QEventLoop loop;
            QObject lastMoment;
            // aboutToBlock comes after the last look for events. An event posted right then must
            // keep the thread from sleeping.
            connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock,
                    &lastMoment, [&] { post(&loop, [&] { loop.quit(); }); });
            // The inner call runs within the turn taken by the outer one and takes a turn itself.
            // That one ends with the quit still unsent and its wake-up used, so the event loops
            // around it must look for events again before they wait.
            post(&loop, [&] {
                post(&loop, [&] {
                    takeTurn(); // answers the call for the event, but doesn't send it any more
                    QAbstractEventDispatcher::instance()->disconnect(&lastMoment);
                });
                takeTurn();
            });
            QTimer::singleShot(10'000, &loop, [] { QFAIL("It slept."); });
            loop.exec();
        });
    }

    void deletesLaterWhatItsHandlerStillNeeds() {
        run([] {
            QPointer<QObject> object = new QObject;
            QEventLoop outerLoop;
            QTimer::singleShot(0, object, [&] {
                // Deferred deletion waits until control is back in the loop that called this
                // handler; the inner loop must not carry it out.
                object->deleteLater();
                QEventLoop innerLoop;
                QTimer::singleShot(1, &innerLoop, &QEventLoop::quit);
                innerLoop.exec();
                QVERIFY(object);
            });
            connect(object, &QObject::destroyed, &outerLoop, &QEventLoop::quit);
            outerLoop.exec();
            QVERIFY(!object);
        });
    }

    void hearsOtherThreadsAtAnyMoment() {
        for (int round = 0; round < 100; ++round) {
            const auto thread = makeThread([] { QEventLoop().exec(); });
            QObject receiver;
            receiver.moveToThread(thread.get());
            thread->start();
            QSemaphore answers;
            // Waiting for each answer sends the thread back to sleep, so the next call often meets
            // it on the way there. A lost wake-up would show as 30 seconds without an answer.
            for (int call = 0; call < 50; ++call) {
                post(&receiver, [&] { answers.release(); });
                QVERIFY(answers.tryAcquire(1, 30'000));
            }
            thread->quit();
            // The receiver lives in this thread, so it may be destroyed only after the thread has
            // ended.
            QVERIFY(thread->wait(30'000));
        }
    }
};

REGISTER_TEST(EpollEventDispatcherTest)

#include "EpollEventDispatcherTest.moc"
