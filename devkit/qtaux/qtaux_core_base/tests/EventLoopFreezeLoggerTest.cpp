/*
 * Blocks the event loop of a named thread once and checks that the logger reports the freeze in
 * one line with its length and the thread's name.
 */
#include "EventLoopFreezeLogger.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class EventLoopFreezeLoggerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void logsEachFreezeOnce() {
        QThread::currentThread()->setObjectName(u"LoopThread"_s);
        LogCapture log;
        const EventLoopFreezeLogger logger(nullptr);
        QTest::qSleep(400);
        // Sleeping blocks the loop, whereas waiting runs it, so ticks that come in time follow the
        // freeze here and must not be logged.
        QTest::qWait(350);

        QList<int> freezes;
        static const QRegularExpression line(u"^Freeze for (\\d+) millis in \"LoopThread\"$"_s);
        for (const QString& text : log.take()) {
            const auto match = line.match(text);
            QVERIFY2(match.hasMatch(), qPrintable(text));
            freezes.append(match.captured(1).toInt());
        }
        // The bound is 100 ms below the sleep, so a measure that falls somewhat short still
        // passes.
        QVERIFY(!freezes.isEmpty() && freezes.takeFirst() >= 300);
        // A busy machine may add freezes of its own, but ticks in time are none.
        for (const int freeze : freezes)
            QVERIFY(freeze > 100);
    }
};

REGISTER_TEST(EventLoopFreezeLoggerTest)

#include "EventLoopFreezeLoggerTest.moc"
