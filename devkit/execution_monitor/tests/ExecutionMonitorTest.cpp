/*
 * Checks that ExecutionMonitor turns exceptions into return codes and log lines, and that a crash
 * leaves a report behind. Each crash is run in a forked child, because it ends the process; the
 * parent waits for the child and then reads the report from a directory both know.
 */
#include "ExecutionMonitor.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QDir>
#include <QTemporaryDir>

#include <csignal>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {

using Crash = void (*)();

// The volatile read keeps the compiler from proving that the recursion has no end, and the
// addition after the call leaves work in each frame, so the stack really grows.
int overflowStack() {
    volatile int isEndless = 1;
    return isEndless ? overflowStack() + isEndless : 0;
}

} // namespace

class ExecutionMonitorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsExceptionsFromTheCaller() {
        LogCapture log;
        int calls = 0;
        QCOMPARE(ExecutionMonitor::execute([&] { ++calls; }), 0);
        QCOMPARE(calls, 1);
        QCOMPARE(ExecutionMonitor::execute([] { throw std::runtime_error("disk full"); }), 1);
        QCOMPARE(ExecutionMonitor::execute([] { throw 5; }), 1);
        QCOMPARE(log.take(), QStringList({u"std::exception: disk full"_s, u"Unexpected exception"_s}));
    }

    void reportsCrashes_data() {
        QTest::addColumn<Crash>("crash");
        QTest::newRow("current thread") << &ExecutionMonitor::simulateCrashInCurrentThread;
        // Without pause() the calling thread would return and could end the child before the new
        // thread has crashed.
        QTest::newRow("new thread") << Crash([] {
            ExecutionMonitor::simulateCrashInNewThread();
            pause();
        });
        QTest::newRow("stack overflow") << Crash([] { overflowStack(); });
    }

    void reportsCrashes() {
        QFETCH(Crash, crash);
        const QTemporaryDir storage;
        const QDir directory(storage.filePath(u"crash_reports"_s));
        const pid_t child = fork();
        if (child == 0) {
            std::signal(SIGABRT, SIG_DFL); // Qt Test would start a debugger
            ExecutionMonitor::writeCrashReportsTo(directory.path());
            // _exit() runs no destructors, so the child's copy of storage does not delete the
            // directory the parent is about to read. A crash function that returns ends here too,
            // and fails the WIFSIGNALED check.
            _exit(ExecutionMonitor::execute(crash));
        }
        int status = 0;
        QCOMPARE(waitpid(child, &status, 0), child);
        QVERIFY(WIFSIGNALED(status));

        const QStringList names = directory.entryList(QDir::Files);
        QCOMPARE(names.size(), 1);
        QFile report(directory.filePath(names.constFirst()));
        QVERIFY(report.open(QIODevice::ReadOnly));
        const QByteArray text = report.readAll();
        QVERIFY2(text.startsWith("Segmentation fault in thread "), text.constData());
        QVERIFY2(text.contains("execution_monitor_tests("), text.constData());
    }
};

REGISTER_TEST(ExecutionMonitorTest)
#include "ExecutionMonitorTest.moc"
