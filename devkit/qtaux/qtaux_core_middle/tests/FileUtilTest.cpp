/*
 * Writes and reads whole files, then provokes failures with special Linux files. A failure must
 * give false or null, leave the caller's data alone and log one line.
 */
#include "FileUtil.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QFile>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class FileUtilTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesAndReadsBack_data() {
        QTest::addColumn<QByteArray>("data");
        // The tail holds a line break and a null byte, so newline conversion or stopping at the
        // null would show.
        QTest::newRow("longer than one piece") << QByteArray(1024 * 1024, 'a') + "\r\n\0b"_ba;
        // The rows share one path and run in order, so leftovers of the megabyte would show here.
        QTest::newRow("shorter than before") << "text"_ba;
        QTest::newRow("nothing") << QByteArray();
    }

    void writesAndReadsBack() {
        QFETCH(QByteArray, data);
        const QString path = m_directory.filePath(u"file"_s);
        QVERIFY(FileUtil::writeAll(path, data));
        // Old content must be replaced even when the file is empty.
        QByteArray read = "before"_ba;
        QVERIFY(FileUtil::readAll(path, &read));
        QCOMPARE(read, data);
    }

    void reportsWhatCannotBeRead() {
        const QString directory = m_directory.path();
        // Three stages fail in turn: a missing file, a directory that exists but does not open as
        // a file, and a file that opens but has nothing readable at address 0.
        const std::pair<QString, QString> cases[] = {
            {directory + u"/none"_s, u"File does not exist: \"%1\" ."_s},
            {directory, u"Cannot open file: \"%1\" ; "_s},
            {u"/proc/self/mem"_s, u"Cannot read file: \"%1\" ; "_s},
        };
        for (const auto& [path, text] : cases) {
            LogCapture log;
            QByteArray data = "kept"_ba;
            QVERIFY(!FileUtil::readAll(path, &data));
            QCOMPARE(data, "kept"_ba);
            const QStringList lines = log.take();
            QCOMPARE(lines.size(), 1);
            QVERIFY2(lines[0].startsWith(text.arg(path)), qPrintable(lines[0]));
        }
    }

    void fullDiskIsAnError() {
        // Five bytes fit a usual write buffer, so the error may appear only when it is flushed;
        // 100,000 bytes fail earlier.
        for (const qsizetype size : {5, 100'000}) {
            LogCapture log;
            QVERIFY(!FileUtil::writeAll(u"/dev/full"_s, QByteArray(size, 'a')));
            QCOMPARE(log.take(), QStringList(u"Error write to File: \"/dev/full\""_s));
        }
    }

    void openFailureGivesNull() {
        LogCapture log;
        QVERIFY(!FileUtil::open(m_directory.filePath(u"none"_s), QIODeviceBase::ReadOnly, this));
        // The test object was passed as parent, so a file object left behind would be its child.
        QVERIFY(children().isEmpty());
        QVERIFY(log.take().value(0).startsWith(u"Failed to open File: "_s));
    }

private:
    QTemporaryDir m_directory;
};

REGISTER_TEST(FileUtilTest)

#include "FileUtilTest.moc"
