/*
 * Tests the framing of messages in a byte stream: an eight-byte signature, the length and the
 * checksum of the payload, four bytes each, and then the payload. Written frames are compared byte
 * by byte and read back. Damaged streams show how DataFrame::readFrom() gets to the next frame and
 * when a DataFrameReceiver gives up on its peer. The last test covers the reader and writer for
 * plain values.
 */
#include "ByteArrayReader.h"
#include "ByteArrayWriter.h"
#include "DataFrameChecksum.h"
#include "DataFrameReceiver.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {

constexpr int Limit = 1000;

QByteArray header(const char* lengthAndChecksum) {
    return "TOVRNDF:"_ba + QByteArray::fromHex(lengthAndChecksum);
}

} // namespace

class DataFrameTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesAndReads_data() {
        QTest::addColumn<QByteArray>("payload");
        QTest::addColumn<QByteArray>("bytes");
        QTest::newRow("empty") << ""_ba << header("00000000 00000000");
        // The checksum is 31 * (31 * 97 + 98) + 99 = 96354, or 0x17862, written with its low byte
        // first.
        QTest::newRow("abc") << "abc"_ba << header("03000000 62780100") + "abc";
        // Bytes count as signed: 80 adds -128, which is ffffff80.
        QTest::newRow("signed bytes") << "\x80"_ba << header("01000000 80ffffff") + "\x80";
        QTest::newRow("sum that wraps")
            << "\x80\1\2\3\4\5\6\7\xff\t"_ba << header("0a000000 6e971de5") + "\x80\1\2\3\4\5\6\7\xff\t";
    }
    void writesAndReads() {
        QFETCH(QByteArray, payload);
        QFETCH(QByteArray, bytes);
        QCOMPARE(DataFrame(payload).toByteArray(), bytes);
        const DataFrame frame = DataFrame::readFrom(&bytes, Limit);
        QVERIFY(!frame.isNull());
        QCOMPARE(frame.data(), payload);
        QVERIFY(bytes.isEmpty());
    }

    void sumsUpAnyNumberOfBytesAnywhere() {
        QByteArray bytes(200, Qt::Uninitialized);
        for (char& byte : bytes)
            byte = char(QRandomGenerator::global()->generate());
        // Sixteen starts with each length up to the end, so that different alignments and
        // leftovers are met, in case bytes are summed up in blocks.
        for (qsizetype start = 0; start < 16; ++start) {
            quint32 sum = 0;
            for (qsizetype end = start; end <= bytes.size(); ++end) {
                // Compared before the next byte is added, so the first round checks the empty
                // range, whose sum is 0.
                QCOMPARE(dataFrameChecksum(QByteArrayView(bytes).sliced(start, end - start)), qint32(sum));
                if (end < bytes.size())
                    sum = 31 * sum + quint32(qint8(bytes[end]));
            }
        }
    }

    void skipsWhatIsNoFrame_data() {
        QTest::addColumn<QByteArray>("buffer");
        QTest::addColumn<QList<QByteArray>>("frames"); // a null one where readFrom() gives null
        QTest::addColumn<QByteArray>("rest");
        QTest::addColumn<QStringList>("log");

        const QByteArray null;
        const QByteArray good = DataFrame("good"_ba).toByteArray();
        const auto noLog = QStringList();
        const auto invalidLength = [](int length) { return u"Invalid dataLength:  %1"_s.arg(length); };

        QTest::newRow("two frames") << good + DataFrame("b"_ba).toByteArray()
                                    << QList<QByteArray>{"good"_ba, "b"_ba, null} << ""_ba << noLog;
        // One byte short of the 16 of a header. The buffer stays as it is, to be completed later.
        QTest::newRow("incomplete header") << good.left(15) << QList{null} << good.left(15) << noLog;
        QTest::newRow("incomplete payload") << good.left(19) << QList{null} << good.left(19) << noLog;
        QTest::newRow("no signature") << "TOVRNDF;TOVRNDF"_ba << QList{null} << "TOVRNDF;TOVRNDF"_ba << noLog;
        // The three bytes in front go when the signature is found; the x behind the frame stays in
        // the buffer.
        QTest::newRow("stray bytes in front")
            << "abc" + good + "x" << QList{"good"_ba, null} << "x"_ba
            << QStringList(u"Data frame signature  TOVRNDF:  found at index 3  while expected at zero index. "
                           "All previous data will be ignored."_s);
        // The damaged frame gives a null one but is taken out of the buffer, so null doesn't mean
        // that nothing is left to read.
        QTest::newRow("wrong checksum") << header("01000000 05000000") + "a" + good << QList{null, "good"_ba}
                                        << ""_ba << QStringList(u"Wrong checksum:  97 , while 5 expected"_s);
        // Exactly Limit bytes pass; the row below has 1001, which is refused.
        QTest::newRow("longest") << DataFrame(QByteArray(Limit, 'a')).toByteArray()
                                 << QList{QByteArray(Limit, 'a')} << ""_ba << noLog;
        // The length fields that stay behind count as stray bytes before the next signature.
        QTest::newRow("too long and negative")
            << header("e9030000") + header("ffffffff") + good << QList{"good"_ba} << ""_ba
            << QStringList(
                   {invalidLength(1001),
                    u"Data frame signature  TOVRNDF:  found at index 4  while expected at zero index. "
                    "All previous data will be ignored."_s,
                    invalidLength(-1),
                    u"Data frame signature  TOVRNDF:  found at index 4  while expected at zero index. "
                    "All previous data will be ignored."_s});
    }
    void skipsWhatIsNoFrame() {
        QFETCH(QByteArray, buffer);
        QFETCH(QList<QByteArray>, frames);
        LogCapture log;
        for (const QByteArray& expected : frames) {
            const DataFrame frame = DataFrame::readFrom(&buffer, Limit);
            QCOMPARE(frame.isNull(), expected.isNull());
            QCOMPARE(frame.data(), expected);
        }
        QTEST(buffer, "rest");
        QTEST(log.take(), "log");
    }

    void receivesFramesInPieces() {
        const QByteArray good = DataFrame("good"_ba).toByteArray();
        const QByteArray refused = DataFrame(QByteArray(800, 'r')).toByteArray();
        DataFrameReceiver receiver(Limit);
        QList<QByteArray> frames;
        // Byte by byte, so that each frame is seen incomplete at every possible place.
        for (const char byte :
             QByteArray("abc" + good + header("01000000 05000000") + "a" + refused + good)) {
            receiver.append(QByteArray(1, byte));
            // The frame is refused by its announced length, before takeFrame() could give it. It
            // must be missing from the result while the one behind it arrives.
            if (receiver.nextDataLength() == 800)
                receiver.refuseFrame();
            for (DataFrame frame = receiver.takeFrame(); !frame.isNull(); frame = receiver.takeFrame())
                frames.append(frame.data());
        }
        QCOMPARE(frames, QList<QByteArray>({"good"_ba, "good"_ba}));
        QVERIFY(!receiver.isHopeless());
    }

    void givesUpOnAPeer_data() {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<bool>("isHopeless");
        const QByteArray damaged = header("01000000 05000000") + "a";
        const QByteArray good = DataFrame("good"_ba).toByteArray();
        QTest::newRow("signatures without end") << QByteArray("TOVRNDF:").repeated(1000) << true;
        QTest::newRow("damaged frames in a row") << damaged.repeated(16) << true;
        // Fifteen and fifteen: the good frame starts the count anew, otherwise 30 in a row would
        // exceed the 16 above.
        QTest::newRow("damaged frames with a good one between")
            << damaged.repeated(15) + good + damaged.repeated(15) << false;
        // Limit and the 16 bytes of a header make 1016, the length of the longest frame. One byte
        // more without a signature is too much.
        QTest::newRow("garbage as long as a frame") << QByteArray(Limit + 16, 'x') << false;
        QTest::newRow("longer garbage") << QByteArray(Limit + 17, 'x') << true;
    }
    void givesUpOnAPeer() {
        QFETCH(QByteArray, bytes);
        LogCapture log;
        DataFrameReceiver receiver(Limit);
        receiver.append(bytes);
        while (!receiver.takeFrame().isNull()) {
        }
        QTEST(receiver.isHopeless(), "isHopeless");
        // Thirty damaged frames may leave a line each, but the 1000 signatures must not.
        QVERIFY(log.take().size() <= 31);
    }

    void bytesWithoutFrames() {
        ByteArrayWriter writer;
        writer.writeInt8(-1);
        writer.writeInt16(-2);
        writer.writeUInt16(0xff01);
        writer.writeInt64(3);
        writer.writeByteArray("ab"_ba);
        // ff, then feff for -2, 01ff, eight bytes for 3, and the two letters without a length in
        // front.
        QCOMPARE(writer.data().toHex(), "fffeff01ff03000000000000006162"_ba);

        const QByteArray bytes = writer.data().mid(1);
        ByteArrayReader reader(&bytes);
        quint16 word = 0;
        qint64 number = 0;
        QCOMPARE(reader.readInt16(), -2);
        QVERIFY(reader.readUInt16(&word) && word == 0xff01);
        QVERIFY(reader.readInt64(&number) && number == 3);
        // Two bytes are left, too few for eight. The failed read changes neither the number nor
        // the position, so both bytes are still there below.
        QVERIFY(!reader.readInt64(&number) && number == 3);
        QCOMPARE(reader.readInt64(), 0);
        QCOMPARE(reader.bytesLeft(), 2);
        QCOMPARE(reader.readRemaining(), "ab"_ba);
        QCOMPARE(reader.bytesLeft(), 0);
    }
};

REGISTER_TEST(DataFrameTest)

#include "DataFrameTest.moc"
