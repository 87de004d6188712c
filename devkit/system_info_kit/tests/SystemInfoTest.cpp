/*
 * Compares the kit's figures with those the system gives by other ways: sysinfo(), statvfs() and
 * std::clock(). The monitors are tested with real samples, which arrive through the event loop, so
 * the tests have to wait for them or process events. Only the formula for the use of the machine
 * is tested with made-up ticks.
 */
#include "CpuUseInfoMonitor.h"
#include "CpuUseInfoWorker.h"
#include "DiskUseInfoMonitor.h"
#include "RamInfo.h"
#include "TestRegistry.h"

#include <QDir>
#include <QSignalSpy>
#include <QTemporaryDir>

#include <ctime>
#include <sys/statvfs.h>
#include <sys/sysinfo.h>

using namespace Qt::StringLiterals;
using namespace system_info_kit_impl;

namespace {

void createFile(const QString& path, int size) {
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(QByteArray(size, 'x')) != size)
        qFatal("Cannot write %s", qPrintable(path));
}

template <class Monitor>
auto nextSample(const Monitor& monitor) {
    // The wait runs an event loop until the signal comes. Half a minute is far more than the
    // second or so between samples, to allow for a busy machine.
    QSignalSpy changes(&monitor, &Monitor::changed);
    if (!changes.wait(30'000))
        qFatal("There is no sample.");
    return monitor.info();
}

double processorSeconds() {
    // This clock counts the processor time of the whole process, not the time that passes.
    return double(std::clock()) / CLOCKS_PER_SEC;
}

} // namespace

class SystemInfoTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tellsTheUseOfMemory() {
        struct sysinfo system;
        QCOMPARE(::sysinfo(&system), 0);
        const RamInfo before = RamInfo::fetch();
        QCOMPARE(before.totalRam(), qint64(system.totalram) * system.mem_unit);
        QVERIFY(before.freeRam() > 0 && before.freeRam() < before.totalRam());

        constexpr qint64 size = 100'000'000;
        // Writing to all the bytes makes the system provide the pages; memory that is merely
        // reserved would not count as resident.
        const QByteArray memory(size, 'x');
        const qint64 growth = RamInfo::fetch().ramUsedByCurrentProcess() - before.ramUsedByCurrentProcess();
        // Other allocations and whole pages blur the figure, so growth between 80 and 120 million
        // bytes will do.
        QVERIFY2(qAbs(growth - memory.size()) < size / 5, qPrintable(QString::number(growth)));
    }

    void tellsTheUseOfADisk_data() {
        QTest::addColumn<QString>("path");
        QTest::addColumn<qint64>("spaceUsed");
        QTest::newRow("file") << u"directory/file"_s << 1000LL;
        // The files of 1000 and 200 bytes count, the latter from two levels further down. The
        // hidden one of 30 bytes and the link don't.
        QTest::newRow("directory") << u"directory"_s << 1200LL;
        QTest::newRow("empty directory") << u"directory/empty"_s << 0LL;
    }

    void tellsTheUseOfADisk() {
        QFETCH(QString, path);
        const QTemporaryDir directory;
        QVERIFY(QDir(directory.path()).mkpath(u"directory/empty"_s));
        QVERIFY(QDir(directory.path()).mkpath(u"directory/deep/down"_s));
        createFile(directory.filePath(u"directory/file"_s), 1000);
        createFile(directory.filePath(u"directory/deep/down/file"_s), 200);
        createFile(directory.filePath(u"directory/.hidden"_s), 30);
        QVERIFY(
            QFile::link(directory.filePath(u"directory/file"_s), directory.filePath(u"directory/link"_s)));

        // The temporary monitor lives until the end of this statement, long enough for
        // nextSample() to return a copy of its information.
        const DiskUseInfo info = nextSample(DiskUseInfoMonitor(directory.filePath(path), nullptr));
        struct statvfs volume;
        QCOMPARE(::statvfs(directory.path().toLocal8Bit().constData(), &volume), 0);
        QCOMPARE(info.path(), directory.filePath(path));
        // Blocks are counted in units of f_frsize, which may differ from f_bsize.
        QCOMPARE(info.totalSpace(), qint64(volume.f_blocks * volume.f_frsize));
        QVERIFY(info.freeSpace() > 0 && info.freeSpace() < info.totalSpace());
        QTEST(info.spaceUsedByPath(), "spaceUsed");
    }

    void followsAFileUntilItIsGone() {
        const QTemporaryDir directory;
        const QString path = directory.filePath(u"file"_s);
        createFile(path, 1);
        const DiskUseInfoMonitor monitor(path, nullptr);
        // No events have been processed since the monitor was made, so no sample can have reached
        // it yet.
        QVERIFY(monitor.info().isNull());
        {
            // This second monitor of the same path ends with the block, and the first must still
            // get samples afterwards.
            const DiskUseInfoMonitor other(path, nullptr);
            QCOMPARE(nextSample(other).spaceUsedByPath(), 1);
        }
        createFile(path, 2);
        // The change shows up with a later sample, so the test looks again and again instead of
        // once.
        QTRY_COMPARE_WITH_TIMEOUT(monitor.info().spaceUsedByPath(), 2, 30'000);
        QVERIFY(QFile::remove(path));
        QTRY_VERIFY_WITH_TIMEOUT(monitor.info().isNull(), 30'000);
    }

    void tellsTheUseOfTheProcessors() {
        const CpuUseInfoMonitor monitor(nullptr);
        // The first sample covers the time before the test and says nothing of the load made
        // below, so it is passed over.
        nextSample(monitor);
        int sampleCount = 0;
        connect(&monitor, &CpuUseInfoMonitor::changed, this, [&] { ++sampleCount; });
        QElapsedTimer timer;
        timer.start();
        const double secondsBefore = processorSeconds();
        // Processing events without a pause keeps this thread busy until the next sample, so about
        // one whole processor is in use.
        while (sampleCount == 0)
            QCoreApplication::processEvents(); // and never sleep
        // Seconds over nanoseconds, in percent: 1e9 times 100 is 1e11. With 0.95 seconds of work
        // in 1e9 nanoseconds, 95 is expected.
        const double expected = (processorSeconds() - secondsBefore) * 1e11 / double(timer.nsecsElapsed());

        const CpuUseInfo info = monitor.info();
        // The sample and this loop don't begin and end at the same moments, so the two may differ
        // by up to 20.
        QVERIFY2(qAbs(info.cpuUseByCurrentProcess() - expected) < 20,
                 qPrintable(u"%1, not %2"_s.arg(info.cpuUseByCurrentProcess()).arg(expected)));
        QVERIFY(info.totalCpuUse() > 0 && info.totalCpuUse() <= 100);
        // The worker doesn't measure the main thread and passes 0 for it.
        QCOMPARE(info.cpuUseByMainThread(), 0);
    }

    void keepsTheUseOfTheMachineWithinBounds_data() {
        QTest::addColumn<MachineTicks>("now");
        QTest::addColumn<double>("use");
        // The rows follow on from 1000 ticks, 500 of them idle. Here 400 have passed and 300 were
        // idle, so 100 of 400 were work.
        QTest::newRow("a quarter") << MachineTicks{.total = 1400, .idle = 800} << 25.0;
        QTest::newRow("no time has passed") << MachineTicks{.total = 1000, .idle = 500} << 0.0;
        QTest::newRow("idle time taken back") << MachineTicks{.total = 1010, .idle = 499} << 100.0;
        // The total itself has gone back by one, which counts like no time at all.
        QTest::newRow("more of it than has passed") << MachineTicks{.total = 999, .idle = 490} << 0.0;
    }

    void keepsTheUseOfTheMachineWithinBounds() {
        QFETCH(MachineTicks, now);
        QTEST(CpuUseInfoWorker::machineUse({.total = 1000, .idle = 500}, now), "use");
    }
};

REGISTER_TEST(SystemInfoTest)
#include "SystemInfoTest.moc"
