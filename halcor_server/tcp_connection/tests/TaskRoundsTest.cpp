/*
 * Checks in which order ClientTasks objects that share one TaskRounds get their tasks done. The
 * tests enqueue tasks that add a name to a common list, let the event loop run and compare the
 * list. Beyond fair turns they check how the rounds fit in with other events: timers must still
 * fire, and work that arrives between two events must be done before a timer that is already due.
 */
#include "TaskRounds.h"
#include "ClientTasks.h"
#include "DataLayerException.h"
#include "TestRegistry.h"

#include <QThread>

using namespace Qt::StringLiterals;
using tcp_connection_impl::ClientTasks;
using tcp_connection_impl::TaskRounds;

class TaskRoundsTest : public QObject {
    Q_OBJECT

    TaskRounds m_rounds;
    QStringList m_done;

    ClientTasks::Task task(const QString& name) {
        return [this, name] { m_done.append(name); };
    }

private Q_SLOTS:
    void init() { m_done.clear(); }

    void letsClientsTakeTurnsWhateverTheirTasksDo() {
        ClientTasks busy(&m_rounds, nullptr);
        ClientTasks failing(&m_rounds, nullptr);
        auto* ending = new ClientTasks(&m_rounds, nullptr);
        for (const QString& name : {u"busy 1"_s, u"busy 2"_s, u"busy 3"_s})
            busy.enqueue(task(name));
        failing.enqueue([] { throw DataLayerException(u"here"_s, u"The disk is full"_s); });
        failing.enqueue(task(u"after failure"_s));
        ending->enqueue([ending] { delete ending; });
        // Enqueueing runs nothing at once, so ending still exists here. When its first task has
        // deleted it, this one must be dropped with it.
        ending->enqueue(task(u"after end"_s));
        // New clients and old ones alternate: busy 1, busy 2, the failure, busy 3, the deletion,
        // after failure, quiet.
        ClientTasks quiet(&m_rounds, nullptr);
        quiet.enqueue(task(u"quiet"_s));
        // Every second turn belongs to those who have had one.
        QTRY_COMPARE(m_done,
                     QStringList({u"busy 1"_s, u"busy 2"_s, u"busy 3"_s, u"after failure"_s, u"quiet"_s}));
        quiet.enqueue(task(u"later"_s));
        QTRY_COMPARE(m_done.last(), u"later"_s);
    }

    void nobodyWaitsForThoseWhoSendFaster_data() {
        QTest::addColumn<bool>("isAllThereAtOnce");
        QTest::newRow("everything there at once") << true;
        QTest::newRow("the next found in the turn of the last") << false;
    }
    void nobodyWaitsForThoseWhoSendFaster() {
        QFETCH(bool, isAllThereAtOnce);
        std::vector<std::unique_ptr<ClientTasks>> flood;
        ClientTasks quiet(&m_rounds, nullptr);
        // A std::function, because it calls itself: either right here for all six tasks, or from
        // within each task for the next one. Then a client has nothing enqueued at the moment its
        // task begins, and must not count as a new one afterwards.
        const std::function<void(ClientTasks*, int)> enqueue = [&](ClientTasks* queue, int count) {
            // queue and count are copied, for they are gone when the task runs. The rest is taken
            // by reference and lives as long as the test function.
            queue->enqueue([&, queue, count] {
                m_done.append(u"flood"_s);
                if (!isAllThereAtOnce && count > 1)
                    enqueue(queue, count - 1);
                // Each task adds one name, so the size is 250 exactly once and quiet gets a single
                // task.
                if (m_done.size() == 250)
                    quiet.enqueue(task(u"quiet"_s));
            });
            if (isAllThereAtOnce && count > 1)
                enqueue(queue, count - 1);
        };
        for (int i = 0; i < 100; ++i) {
            flood.push_back(std::make_unique<ClientTasks>(&m_rounds, nullptr));
            enqueue(flood.back().get(), 6);
        }
        // 100 clients with six tasks each, and the quiet one.
        QTRY_COMPARE(m_done.size(), 601);
        // The quiet task was enqueued when 250 names were there. Index 250 means that it came
        // next, 251 that one other task was done before it.
        QVERIFY(m_done.indexOf(u"quiet"_s) <= 251);
    }

    void whoComesMeanwhileSharesTheCommit() {
        ClientTasks first(&m_rounds, nullptr);
        ClientTasks second(&m_rounds, nullptr);
        QTimer commit;
        commit.setSingleShot(true);
        connect(&commit, &QTimer::timeout, this, task(u"commit"_s));
        first.enqueue([&] {
            // The timer is due at once, yet the queued call below and the task that it enqueues
            // must both come before it.
            commit.start(0);
            // It runs after this task has ended, which is fine: it refers only to the test object
            // and to second, not to anything local to the task.
            const auto speak = [&] { second.enqueue(task(u"second"_s)); };
            QMetaObject::invokeMethod(this, speak, Qt::QueuedConnection);
        });
        QTRY_COMPARE(m_done, QStringList({u"second"_s, u"commit"_s}));
    }

    void letsTheEventLoopGoOn() {
        ClientTasks queue(&m_rounds, nullptr);
        for (int i = 0; i < 20; ++i)
            queue.enqueue([] { QThread::msleep(1); });
        queue.enqueue(task(u"last"_s));
        // The 20 tasks sleep for at least 20 ms, so a timer of 1 ms can only come before the last
        // one if the rounds let the event loop run in between.
        QTimer::singleShot(1, this, task(u"timer"_s));
        QTRY_COMPARE(m_done, QStringList({u"timer"_s, u"last"_s}));
    }
};

REGISTER_TEST(TaskRoundsTest)
#include "TaskRoundsTest.moc"
