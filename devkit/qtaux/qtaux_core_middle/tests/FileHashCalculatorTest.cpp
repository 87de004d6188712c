/*
 * Runs the calculator on real files and reads its results from the finished signal, which carries
 * the digest first and the error text second. Work happens in the background, so each test
 * attaches its spy before the start and then lets the event loop run. The calculators get the test
 * object as parent, which frees them if a check fails early.
 */
#include "FileHashCalculator.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QPointer>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QThreadPool>

using namespace Qt::StringLiterals;

class FileHashCalculatorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void hashes_data() {
        QTest::addColumn<QByteArray>("content");
        QTest::addColumn<QByteArray>("digest");
        QTest::newRow("empty") << ""_ba
                               << "da39a3ee5e6b4b0d3255bfef95601890afd80709"_ba;
        QTest::newRow("short") << "abc"_ba
                               << "a9993e364706816aba3e25717850c26c9cd0d89d"_ba;
        QTest::newRow("several reads")
            << QByteArray(25'000'000, 'a') << "4b148935e1652b447dab18352fc02207b2af7902"_ba;
    }

    void hashes() {
        QFETCH(QByteArray, content);
        QFETCH(QByteArray, digest);
        const QString path = m_directory.filePath(u"file"_s);
        QFile file(path);
        // Opening for writing empties the file, so nothing of the previous row stays at this
        // shared path.
        QVERIFY(file.open(QIODeviceBase::WriteOnly) && file.write(content) == content.size());
        file.close();

        // The pointer turns null when the calculator deletes itself, which the test checks below.
        const QPointer calculator(new FileHashCalculator(path, this));
        QSignalSpy finished(calculator, &FileHashCalculator::finished);
        calculator->startAndDeleteWhenFinished();
        {
            LogCapture log;
            // A second start while the first is running must log one line and do nothing else.
            calculator->startAndDeleteWhenFinished();
            QCOMPARE(log.take().size(), 1);
        }
        QVERIFY(finished.wait());
        QCOMPARE(finished[0], QVariantList({QByteArray::fromHex(digest), QString()}));
        // Deletion may come a little after the signal, so this polls. Counting the signals only
        // afterwards proves that the second start added none.
        QTRY_VERIFY(!calculator);
        QCOMPARE(finished.size(), 1);
    }

    void reportsFailures_data() {
        QTest::addColumn<QString>("path");
        QTest::addColumn<QString>("error");
        // The path contains %1 on purpose: a message built with successive arg() calls would put
        // the next argument there.
        QTest::newRow("missing") << u"/none/%1"_s << u"Cannot open file: /none/%1; "_s;
        // This Linux file can be opened but not synced.
        QTest::newRow("not synced") << u"/proc/version"_s << u"Cannot sync file: /proc/version; "_s;
    }

    void reportsFailures() {
        QFETCH(QString, path);
        QFETCH(QString, error);
        auto* calculator = new FileHashCalculator(path, this);
        QSignalSpy finished(calculator, &FileHashCalculator::finished);
        calculator->startAndDeleteWhenFinished();
        QVERIFY(finished.wait());
        QVERIFY(finished[0][0].toByteArray().isEmpty());
        // Only the beginning is compared, because the system's own reason may follow.
        QVERIFY(finished[0][1].toString().startsWith(error));
    }

    // A sparse file of a terabyte: only interruption ends the work.
    void deletionStopsTheWork() {
        QFile file(m_directory.filePath(u"huge"_s));
        // 1LL keeps the shift in 64 bits; 2 to the power of 40 does not fit an int.
        QVERIFY(file.open(QIODeviceBase::WriteOnly) && file.resize(1LL << 40));
        auto* calculator = new FileHashCalculator(file.fileName(), this);
        QSignalSpy progress(calculator, &FileHashCalculator::progress);
        calculator->startAndDeleteWhenFinished();
        // Progress proves that the work has begun, so the deletion hits a running task.
        QVERIFY(progress.wait());
        delete calculator;
        QVERIFY(QThreadPool::globalInstance()->waitForDone(10'000));
    }

private:
    QTemporaryDir m_directory;
};

REGISTER_TEST(FileHashCalculatorTest)

#include "FileHashCalculatorTest.moc"
