#include "AttachmentSerializer.h"
#include "AudioFrameSerializer.h"
#include "LogCapture.h"
#include "NetworkMessageUtil.h"
#include "ServerHealthSerializer.h"
#include "SvcVideoFrameSerializer.h"
#include "TestRegistry.h"
#include "TextMessageSerializer.h"
#include "UserSerializer.h"
#include "VideoFrameSerializer.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

QByteArray hex(const char* text) {
    return QByteArray::fromHex(text);
}

TextMessage textMessage(qint64 id, const QString& text) {
    return TextMessage(id, 2, 3, 0, TextMessageType(), TextMarkupType(), text, TextMessageProperties(), 4, 5);
}

} // namespace

class RecordSerializerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void attachmentBytes() {
        const Attachment attachment(1, 2, 3, AttachmentState::ReadyForDownloadFromServerToClient, u"f"_s, 4,
                                    "\xaa"_ba, AttachmentProperties(), 5, 6);
        const QByteArray properties = AttachmentProperties().toByteArray();
        const QByteArray bytes = AttachmentSerializer::toByteArray(attachment);
        QCOMPARE(bytes, hex("080100000000000000 080200000000000000 080300000000000000 020f 1a0100000066"
                            "080400000000000000 1801000000aa 18") +
                            char(properties.size()) + hex("000000") + properties +
                            hex("080500000000000000 080600000000000000"));
        Attachment copy;
        QVERIFY(AttachmentSerializer::fromByteArray(bytes + hex("0101"), &copy));
        QCOMPARE(copy.toString(), attachment.toString());
        QCOMPARE(AttachmentSerializer::toByteArray(Attachment()), QByteArray());
        QVERIFY(AttachmentSerializer::fromByteArray(QByteArray(), &copy) && copy.isNull());
    }

    void refusedRecordsLeaveTheOutput() {
        LogCapture log;
        AttachmentSet set;
        set.insert(Attachment(9, 0, 0, AttachmentState::Initial, QString(), 0, QByteArray(),
                              AttachmentProperties(), 0, 0));
        QVERIFY(!AttachmentSerializer::fromByteArray(hex("1802000000 0101"), &set));
        QCOMPARE(log.take(), QStringList(u"\"Cannot read qint64 by index 0\""_s));
        QVERIFY(!AttachmentSerializer::fromByteArray(hex("18"), &set));
        QCOMPARE(log.take(), QStringList(u"\"Cannot create ArgList from QByteArray\""_s));
        QCOMPARE(set.size(), 1);
    }

    void cutsTextMessagesToTheLimit() {
        TextMessageSet set;
        for (qint64 id = 1; id <= 3; ++id)
            set.insert(textMessage(id, u"text"_s));
        const QByteArray whole = TextMessageSerializer::toByteArray(set);
        int count = 0;
        QCOMPARE(TextMessageSerializer::toByteArray(set, int(whole.size()), &count), whole);
        QCOMPARE(count, 3);
        const QByteArray cut = TextMessageSerializer::toByteArray(set, int(whole.size()) - 1, &count);
        QCOMPARE(count, 2);
        QVERIFY(cut.size() < whole.size() && whole.startsWith(cut));
        QCOMPARE(TextMessageSerializer::toByteArray(set, -1, &count), QByteArray());
        QCOMPARE(count, 0);
    }

    void rawMaps() {
        const QMap<qint64, qint64> map{{1, 2}, {-1, 3}};
        const QByteArray bytes = hex("ffffffffffffffff 0300000000000000 0100000000000000 0200000000000000");
        QCOMPARE(NetworkMessageUtil::toByteArray(map), bytes);
        QMap<qint64, qint64> read;
        QVERIFY(NetworkMessageUtil::fromByteArray(bytes.last(16) + bytes.first(16), &read));
        QCOMPARE(read, map);
        // The first of two equal keys stays.
        QVERIFY(NetworkMessageUtil::fromByteArray(hex("0100000000000000 0700000000000000") + bytes.last(16),
                                                  &read));
        QCOMPARE(read, (QMap<qint64, qint64>{{1, 7}}));

        LogCapture log;
        UsersToRoomsChart chart;
        QVERIFY(!NetworkMessageUtil::fromByteArray(
            hex("080100000000000000 1801000000aa 1800000000 1800000000"), &chart));
        QCOMPARE(log.take(),
                 QStringList({u"Invalid byteArray.length(): 1"_s,
                              u"Wrong args: \"ArgList[Int64:1, ByteArray(1)[-86], ByteArray(0)[], "
                              "ByteArray(0)[]]\""_s}));

        QMap<qint64, PresenceStatus> statuses;
        QVERIFY(NetworkMessageUtil::fromByteArray(hex("0500000000000000 01 0600"), &statuses));
        QCOMPARE(statuses.keys(), QList<qint64>{5});
    }

    void oldAudioFrames() {
        const OldHalcorAudioFrame frame("xy"_ba, 2, 1);
        const QByteArray bytes = hex("010180bb010a00 0100000000000000 0200000000000000 7879");
        QCOMPARE(AudioFrameSerializer::toByteArray(frame), bytes);
        OldHalcorAudioFrame read;
        QVERIFY(!AudioFrameSerializer::fromByteArray(bytes.first(22), &read) && read.isNull());
        QVERIFY(AudioFrameSerializer::fromByteArray(bytes.first(23), &read));
        QVERIFY(read.encodedData().isEmpty() && read.sequenceNumber() == 2 && read.timestampUtcMillis() == 1);
    }

    void videoFrames() {
        const SvcVideoFrame frame(7, true, {SvcVideoFrameLayer(QSize(1, 2), 3, "d"_ba)}, QSize(4, 5));
        const QByteArray bytes = hex("0607000000 0101 0601000000 1e0100000002000000 0603000000 180100000064"
                                     "1e0400000005000000");
        QCOMPARE(SvcVideoFrameSerializer::toByteArray(frame), bytes);
        SvcVideoFrame read;
        QVERIFY(SvcVideoFrameSerializer::fromByteArray(bytes, &read));
        QCOMPARE(read.toString(), frame.toString());
        QVERIFY(!SvcVideoFrameSerializer::fromByteArray(bytes.chopped(9), &read));

        LogCapture log;
        HalcorVideoFrame videoFrame;
        QVERIFY(!VideoFrameSerializer::fromByteArray(hex("040100"), &videoFrame));
        QVERIFY(log.take().isEmpty());
    }

    void serverHealth() {
        const HalcorServerHealth health(1, 2, 3, 16, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15);
        const QByteArray bytes = ServerHealthSerializer::toByteArray(health);
        QVERIFY(bytes.endsWith(hex("060f000000 081000000000000000")));
        HalcorServerHealth read;
        QVERIFY(ServerHealthSerializer::fromByteArray(bytes, &read));
        QCOMPARE(read.toString(), health.toString());
        QVERIFY(ServerHealthSerializer::fromByteArray(bytes.chopped(9), &read));
        QCOMPARE(read.freeDiskSpaceInBytes(), -1);
        QVERIFY(!ServerHealthSerializer::fromByteArray(bytes.chopped(14), &read));
    }
};

REGISTER_TEST(RecordSerializerTest)

#include "RecordSerializerTest.moc"
