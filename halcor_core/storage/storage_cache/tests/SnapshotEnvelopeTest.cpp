/*
 * Checks the envelope that SnapshotEnvelope puts around a snapshot: a version, the content and a
 * digest of the content. One test fixes the exact bytes in both directions, so a change of format
 * shows up here. The other feeds altered envelopes to unwrap, which must return nothing and log a
 * line.
 */
#include "SnapshotEnvelope.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;
using namespace storage_cache_impl;

class SnapshotEnvelopeTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void wrapsWithVersionAndDigest() {
        const QByteArray wrapped = QByteArray::fromHex("040100"
                                                       "1803000000616263"
                                                       "1814000000a9993e364706816aba3e25717850c26c9cd0d89d");
        QCOMPARE(SnapshotEnvelope::wrap("abc"_ba), wrapped);
        QCOMPARE(SnapshotEnvelope::unwrap(wrapped), "abc"_ba);
        // A later version may append to it.
        QCOMPARE(SnapshotEnvelope::unwrap(wrapped + QByteArray::fromHex("040100")), "abc"_ba);
    }

    void refusesWhatItCannotTrust_data() {
        const QByteArray wrapped = SnapshotEnvelope::wrap("abc"_ba);
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QString>("logged");
        // Byte 0 is the type of the first element and byte 1 the low byte of the version, so this
        // turns version 1 into 2.
        QTest::newRow("other version")
            << QByteArray(wrapped).replace(1, 1, "\2") << u"Wrong serialization version: 2 ,  1 expected"_s;
        QTest::newRow("damaged content")
            << QByteArray(wrapped).replace("abc", "abd") << u"Checksum mismatch"_s;
        ArgList shortDigest;
        shortDigest.appendInt16(1);
        shortDigest.appendByteArray("abc"_ba);
        shortDigest.appendByteArray(wrapped.last(20).chopped(1));
        QTest::newRow("short digest") << shortDigest.data() << u"Checksum mismatch"_s;
        // The digest element takes 25 bytes: five of head and twenty of digest. Chopping them
        // leaves version and content whole.
        QTest::newRow("no digest") << wrapped.chopped(25) << QString();
        QTest::newRow("no list") << "abc"_ba << QString();
    }

    void refusesWhatItCannotTrust() {
        QFETCH(const QByteArray, bytes);
        QFETCH(const QString, logged);
        LogCapture log;
        QVERIFY(!SnapshotEnvelope::unwrap(bytes));
        const QStringList lines = log.take();
        QVERIFY(!lines.isEmpty());
        // An empty expectation means that some line must be logged, whatever it says.
        if (!logged.isEmpty())
            QCOMPARE(lines, QStringList(logged));
    }
};

REGISTER_TEST(SnapshotEnvelopeTest)

#include "SnapshotEnvelopeTest.moc"
