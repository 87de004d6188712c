/*
 * Checks in which order the calls of several queues run when they share one CallRounds. Each test
 * fills its queues first and then lets the event loop run, while the calls write their names into
 * one list whose order is compared. Queues and calls work on the thread of the test, so the list
 * needs no lock.
 */
#include "CallRounds.h"
#include "CallQueue.h"
#include "DataLayerException.h"
#include "TestRegistry.h"

#include <QThread>

using namespace Qt::StringLiterals;
using tcp_connection_impl::CallQueue;
using tcp_connection_impl::CallRounds;

class CallRoundsTest : public QObject {
    Q_OBJECT

    CallRounds m_rounds;
    QStringList m_calls;

    CallQueue::Call call(const QString& name) {
        return [this, name] { m_calls.append(name); };
    }

private Q_SLOTS:
    void init() { m_calls.clear(); }

    void letsQueuesTakeTurnsWhateverTheirCallsDo() {
        CallQueue busy(&m_rounds, nullptr);
        CallQueue failing(&m_rounds, nullptr);
        auto* ending = new CallQueue(&m_rounds, nullptr);
        for (const QString& name : {u"busy 1"_s, u"busy 2"_s, u"busy 3"_s})
            busy.enqueue(call(name));
        failing.enqueue([] { throw DataLayerException(u"here"_s, u"The disk is full"_s); });
        failing.enqueue(call(u"after failure"_s));
        ending->enqueue([ending] { delete ending; });
        // This is valid only because enqueue does not run a call at once: ending still exists
        // here. Its first call deletes it, and then this second one must not run any more.
        ending->enqueue(call(u"after end"_s));
        // With new and old queues in turn, the order is busy 1, busy 2, the failure, busy 3, the
        // deletion, after failure, quiet.
        CallQueue quiet(&m_rounds, nullptr);
        quiet.enqueue(call(u"quiet"_s));
        // Every second turn belongs to those who have had one.
        QTRY_COMPARE(m_calls,
                     QStringList({u"busy 1"_s, u"busy 2"_s, u"busy 3"_s, u"after failure"_s, u"quiet"_s}));
        quiet.enqueue(call(u"later"_s));
        QTRY_COMPARE(m_calls.last(), u"later"_s);
    }

    void nobodyWaitsForThoseWhoSendFaster() {
        std::vector<std::unique_ptr<CallQueue>> flood;
        CallQueue quiet(&m_rounds, nullptr);
        qsizetype countBefore = 0;
        for (int i = 0; i < 100; ++i) {
            flood.push_back(std::make_unique<CallQueue>(&m_rounds, nullptr));
            flood.back()->enqueue(call(u"flood"_s));
        }
        flood.back()->enqueue([&] {
            countBefore = m_calls.size();
            quiet.enqueue(call(u"quiet"_s));
        });
        for (const auto& queue : flood) {
            for (int number = 0; number < 5; ++number)
                queue->enqueue(call(u"flood"_s));
        }
        // 100 first calls, 500 later ones and the quiet one; the call that counts adds no name.
        QTRY_COMPARE(m_calls.size(), 601);
        // countBefore is the index that the next name gets, so at most one other call may come
        // between.
        QVERIFY(m_calls.indexOf(u"quiet"_s) <= countBefore + 1);
    }

    void letsTheEventLoopGoOn() {
        CallQueue queue(&m_rounds, nullptr);
        for (int i = 0; i < 20; ++i)
            queue.enqueue([] { QThread::msleep(1); });
        queue.enqueue(call(u"last"_s));
        // The sleeping calls take at least 20 ms together, so this timer can only come before the
        // last call if the queue returns to the event loop in between.
        QTimer::singleShot(1, this, call(u"timer"_s));
        QTRY_COMPARE(m_calls, QStringList({u"timer"_s, u"last"_s}));
    }
};

REGISTER_TEST(CallRoundsTest)
#include "CallRoundsTest.moc"
