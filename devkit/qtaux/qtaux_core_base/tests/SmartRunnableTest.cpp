/*
 * Runs small tasks, in a pool or directly, to check that they can be interrupted by id, before or
 * during their work, and that an exception does not leave run(). An id stands for its task in a
 * global set as long as the task lives, so a request for a finished task does no harm.
 */
#include "SmartRunnable.h"
#include "LogCapture.h"
#include "SmartRunnableIdSet.h"
#include "TestRegistry.h"

#include <QSemaphore>
#include <QThreadPool>

#include <functional>
#include <stdexcept>

using namespace Qt::StringLiterals;

namespace {

class Task : public SmartRunnable {
public:
    explicit Task(std::function<void(const Task&)> work) : m_work(std::move(work)) {}
    using SmartRunnable::isInterruptionRequested;

private:
    void runMonitored() override { m_work(*this); }
    std::function<void(const Task&)> m_work;
};

} // namespace

class SmartRunnableTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void stopsWhenAsked() {
        QThreadPool pool;
        QSemaphore started;
        auto* task = new Task([&started](const Task& self) {
            started.release();
            while (!self.isInterruptionRequested())
                QThread::yieldCurrentThread();
        });
        // The id is taken before the start because the pool deletes the task once it has run,
        // after which the pointer must not be used.
        const qint64 id = task->smartRunnableId();
        pool.start(task);
        // Waits until the work has begun, so that the request meets a running task and not a
        // queued one.
        started.acquire();
        SmartRunnable::requestInterruption(id);
        QVERIFY(pool.waitForDone(10000));
        SmartRunnable::requestInterruption(id); // the task is gone
    }

    void neverStartsAfterAnInterruption() {
        bool ran = false;
        Task first([&ran](const Task&) { ran = true; });
        Task second([&ran](const Task&) { ran = true; });
        QCOMPARE(second.smartRunnableId(), first.smartRunnableId() + 1);
        // The request is remembered until run(), which then skips the work. The second task shows
        // that its neighbour is not affected.
        SmartRunnable::requestInterruption(first.smartRunnableId());
        first.run();
        QVERIFY(!ran);
        second.run();
        QVERIFY(ran);
    }

    void survivesExceptions() {
        const LogCapture log;
        qint64 id = -1;
        {
            Task task([](const Task&) { throw std::runtime_error("broken"); });
            id = task.smartRunnableId();
            task.run();
            // The id stays in the set after the run and leaves it when the task is destroyed.
            QVERIFY(SmartRunnableIdSet::global()->contains(id));
        }
        QVERIFY(!SmartRunnableIdSet::global()->contains(id));
    }
};

REGISTER_TEST(SmartRunnableTest)

#include "SmartRunnableTest.moc"
