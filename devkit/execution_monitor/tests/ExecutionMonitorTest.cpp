#include "ExecutionMonitor.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <stdexcept>

using namespace Qt::StringLiterals;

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
};

REGISTER_TEST(ExecutionMonitorTest)
#include "ExecutionMonitorTest.moc"
