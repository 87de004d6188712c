/*
 * Checks the byte layout of the records that travel inside messages, such as attachments, text
 * messages, users, rooms, pictures, media frames and server health. Records are encoded and
 * compared with hand-written bytes or with a printed list of their elements, then decoded again.
 * The helpers ahead of the class build sample records and the expected texts. Further tests give
 * the readers shortened, lengthened and damaged input, and compare computed sizes with those of
 * real encodings.
 */
#include "AttachmentSerializer.h"
#include "AudioFrameSerializer.h"
#include "Hex.h"
#include "LogCapture.h"
#include "NetworkMessageUtil.h"
#include "PictureSerializers.h"
#include "RoomSerializer.h"
#include "ServerHealthSerializer.h"
#include "SvcVideoFrameSerializer.h"
#include "TestRegistry.h"
#include "TextMessageSerializer.h"
#include "UserSerializer.h"
#include "UserSessionInfoSerializer.h"
#include "VideoFrameSerializer.h"
#include "core/RecordSize.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

TextMessage textMessage(qint64 id, const QString& text) {
    return TextMessage(id, 2, 3, 0, TextMessageType(), TextMarkupType(), text, TextMessageProperties(), 4, 5);
}

// Gives the printed form of a byte array as one element of a list. The bytes are put into a list
// of their own, and the leading "ArgList[" and the closing bracket are cut off: a single byte 0x69
// leaves "ByteArray(1)[105]".
QString elementText(const QByteArray& bytes) {
    ArgList args;
    args.appendByteArray(bytes);
    return args.toString().sliced("ArgList["_L1.size()).chopped(1);
}

// Adds a row with the encoded record, the bytes after decoding and encoding it again, and the
// expected elements. If decoding fails, the second column stays empty, so the failure shows up
// when elementsInTheirOrder compares the two columns. Serializer has to be named by the caller,
// while Record is deduced.
template <class Serializer, class Record>
void addRecord(const char* name, const Record& record, const QString& elements) {
    const QByteArray bytes = Serializer::toByteArray(record);
    Record copy;
    const bool isRead = Serializer::fromByteArray(bytes, &copy);
    QTest::newRow(name) << bytes << (isRead ? Serializer::toByteArray(copy) : QByteArray())
                        << QString(u"ArgList["_s + elements + u']');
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
        // The length of the properties is written as one char and three zero bytes, a
        // little-endian 32-bit number, which holds as long as the default properties encode to
        // fewer than 256 bytes.
        QCOMPARE(bytes, hex("080100000000000000 080200000000000000 080300000000000000 020f 1a0100000066"
                            "080400000000000000 1801000000aa 18") +
                            char(properties.size()) + hex("000000") + properties +
                            hex("080500000000000000 080600000000000000"));
        Attachment copy;
        // The appended 0101 is one more Bool element. Readers have to ignore elements after the
        // ones they know, so that a record can grow at its end.
        QVERIFY(AttachmentSerializer::fromByteArray(bytes + hex("0101"), &copy));
        QCOMPARE(copy.toString(), attachment.toString());
        // A null record and empty bytes stand for each other. Reading empty bytes counts as
        // success and resets the output, which still held the attachment from above.
        QCOMPARE(AttachmentSerializer::toByteArray(Attachment()), QByteArray());
        QVERIFY(AttachmentSerializer::fromByteArray(QByteArray(), &copy) && copy.isNull());
    }

    void elementsInTheirOrder_data() {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QByteArray>("copiedBytes");
        QTest::addColumn<QString>("elements");
        addRecord<TextMessageSerializer>(
            "text message",
            TextMessage(1, 2, 3, 4, TextMessageType::Meeting, TextMarkupType::TextLatex, u"t"_s,
                        TextMessageProperties(), 5, 6),
            u"Int64:1, Int64:2, Int64:3, Int64:4, Int16:512, Int8:5, String[t], %1, Int64:5, Int64:6"_s.arg(
                elementText(TextMessageProperties().toByteArray())));
        addRecord<UserSerializer>(
            "user",
            User(1, u"name"_s, u"hash"_s, UserStatus::DeletionInProgress, true, UserProperties(), 2, 3),
            u"Int64:1, String[name], String[hash], Int8:2, Bool:true, %1, Int64:2, Int64:3"_s.arg(
                elementText(UserProperties().toByteArray())));
        addRecord<RoomSerializer>("room", Room(1, RoomType::Public, u"r"_s, RoomProperties(), 2, 3),
                                  u"Int64:1, Int8:1, String[r], %1, Int64:2, Int64:3"_s.arg(
                                      elementText(RoomProperties().toByteArray())));
        const QString pictureElements = u"Int64:1, ByteArray(1)[105], ByteArray(0)[], Int64:2, Int64:3"_s;
        addRecord<RoomPictureSerializer>("room picture", RoomPicture(1, "i", {}, 2, 3), pictureElements);
        addRecord<UserPictureSerializer>("user picture", UserPicture(1, "i", {}, 2, 3), pictureElements);
        // 4,000,000,000 is above the largest signed 32-bit number, 2,147,483,647, so this row
        // would change if the element were written as Int32.
        addRecord<UserSessionInfoSerializer>("session",
                                             UserSessionInfo("h", 1, 4'000'000'000, ClientType::Web),
                                             u"ByteArray(1)[104], Int64:1, UInt32:4000000000, Int8:6"_s);
        addRecord<AudioFrameSerializer>("audio frame", HalcorAudioFrame("d", 60'000, 4'000'000'000),
                                        u"ByteArray(1)[100], UInt16:60000, UInt32:4000000000"_s);
        addRecord<VideoFrameSerializer>(
            "video frame", HalcorVideoFrame(VideoCodingFormat::VP9, "d", 1, true, 2, 3, 4, QSize(5, 6), "x"),
            u"Int8:3, ByteArray(1)[100], Int32:1, Bool:true, Int64:2, Int64:3, Int64:4, Size[5, 6], "
            "ByteArray(1)[120]"_s);
        addRecord<NetworkMessageUtil>(
            "memberships",
            QList<UserToRoomRelation>{UserToRoomRelation(1, 2, UserToRoomRelationProperties())},
            elementText(hex("080100000000000000 080200000000000000 18") +
                        char(UserToRoomRelationProperties().toByteArray().size()) + hex("000000") +
                        UserToRoomRelationProperties().toByteArray()));
        addRecord<NetworkMessageUtil>("pages", EntityPageList{EntityPage(1, 2, "c")},
                                      elementText(hex("080100000000000000 080200000000000000 180100000063")));
        // The map is filled with key 2 first, but QMap iterates in key order, so key 1 is expected
        // in front.
        addRecord<NetworkMessageUtil>("checksums", QMap<qint64, QByteArray>{{2, "b"}, {1, "a"}},
                                      u"Int64:1, ByteArray(1)[97], Int64:2, ByteArray(1)[98]"_s);
        // The two maps inside the chart are raw pairs of 8-byte numbers without tags, 16 bytes per
        // entry, while the empty set becomes a byte array of length zero.
        addRecord<NetworkMessageUtil>(
            "chart", UsersToRoomsChart(1, {{2, 3}}, {{4, 5}}, UserToRoomRelationSet()),
            u"Int64:1, %1, %2, ByteArray(0)[]"_s.arg(elementText(hex("0200000000000000 0300000000000000")),
                                                     elementText(hex("0400000000000000 0500000000000000"))));
    }
    void elementsInTheirOrder() {
        QFETCH(QByteArray, bytes);
        QFETCH(QByteArray, copiedBytes);
        QFETCH(QString, elements);
        ArgList args;
        QVERIFY(ArgList::fromByteArray(bytes, &args));
        QCOMPARE(args.toString(), elements);
        QCOMPARE(copiedBytes, bytes);
    }

    void refusedRecordsLeaveTheOutput() {
        LogCapture log;
        AttachmentSet set;
        set.insert(Attachment(9, 0, 0, AttachmentState::Initial, QString(), 0, QByteArray(),
                              AttachmentProperties(), 0, 0));
        // The outer list is sound and holds one record of two bytes, but that record starts with a
        // Bool where the id should be. The second input already fails at the outer list, since tag
        // 18 has no length. Neither may touch the attachment that is in the set.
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
        QCOMPARE(TextMessageSerializer::toByteArray(set, whole.size(), &count), whole);
        QCOMPARE(count, 3);
        // One byte less than needed drops the whole last message instead of splitting it, and
        // count tells the caller how many were written, so that the rest can follow later. A
        // negative limit gives no bytes and a count of 0.
        const QByteArray cut = TextMessageSerializer::toByteArray(set, whole.size() - 1, &count);
        QCOMPARE(count, 2);
        QVERIFY(cut.size() < whole.size() && whole.startsWith(cut));
        QCOMPARE(TextMessageSerializer::toByteArray(set, -1, &count), QByteArray());
        QCOMPARE(count, 0);
    }

    void sizesAreThoseOfTheEncodedRecords() {
        // The message is encoded as a set of one, so the expected size includes the five bytes,
        // tag and length, that wrap a record within a set.
        const auto sizeOf = [](const TextMessage& message) {
            return TextMessageSerializer::toByteArray(TextMessageSet(message)).size();
        };
        // The last text has 6 UTF-16 units but takes 12 bytes in UTF-8 (2 + 2 + 3 + 1 + 4), so a
        // size based on QString::size() would come out too small.
        for (const QString& text : {u""_s, u"text"_s, u"\u00fc\u0416\u20ac \U0001f600"_s})
            QCOMPARE(RecordSize::of(textMessage(1, text)), sizeOf(textMessage(1, text)));
        TextMessage message = textMessage(1, u"text"_s);
        TextMessageProperties& properties = message.mutableProperties();
        properties.mutableTextMessageReadTimestamps().insert(2, 3);
        properties.mutableTextMessageReadTimestamps().insert(4, 5);
        properties.setIssueAssignees({6, 7, 8});
        properties.setDateTimeDuration(DateTimeDuration(9, 10));
        properties.mutableTextMessageUserReactions().toggleUserReaction(11, u"\u2764"_s);
        QCOMPARE(RecordSize::of(message), sizeOf(message));

        const Attachment attachment(1, 2, 3, AttachmentState::Initial, u"\u0416.txt"_s, 4, "\xaa\xbb"_ba,
                                    AttachmentProperties(), 5, 6);
        QCOMPARE(RecordSize::of(attachment),
                 AttachmentSerializer::toByteArray(AttachmentSet({attachment})).size());
    }

    void rawMaps() {
        // Keys are ordered as signed numbers, so -1 is written before 1 although its bytes are all
        // ff. Reading does not depend on that order, as the swapped halves below show.
        const QMap<qint64, qint64> map{{1, 2}, {-1, 3}};
        const QByteArray bytes = hex("ffffffffffffffff 0300000000000000 0100000000000000 0200000000000000");
        QCOMPARE(NetworkMessageUtil::toByteArray(map), bytes);
        QMap<qint64, qint64> read;
        QVERIFY(NetworkMessageUtil::fromByteArray(bytes.last(16) + bytes.first(16), &read));
        QCOMPARE(read, map);
        // The first of two equal keys stays.
        QVERIFY(NetworkMessageUtil::fromByteArray(hex("0100000000000000 0700000000000000") + bytes.last(16),
                                                  &read));
        // The key -1 from the previous read is gone as well, so the output is replaced and not
        // merged into.
        QCOMPARE(read, (QMap<qint64, qint64>{{1, 7}}));

        LogCapture log;
        UsersToRoomsChart chart;
        // The second element should be a raw map, but one byte is no multiple of the 16 an entry
        // takes. In the log the byte 0xaa appears as -86 because bytes are printed as signed
        // numbers.
        QVERIFY(!NetworkMessageUtil::fromByteArray(
            hex("080100000000000000 1801000000aa 1800000000 1800000000"), &chart));
        QCOMPARE(log.take(),
                 QStringList({u"Invalid byteArray.length(): 1"_s,
                              u"Wrong args: \"ArgList[Int64:1, ByteArray(1)[-86], ByteArray(0)[], "
                              "ByteArray(0)[]]\""_s}));

        QMap<qint64, PresenceStatus> statuses;
        // The input is an 8-byte key with its status byte, followed by two bytes that make no full
        // entry. They are ignored here and do not make the read fail.
        QVERIFY(NetworkMessageUtil::fromByteArray(hex("0500000000000000 01 0600"), &statuses));
        QCOMPARE(statuses.keys(), QList<qint64>{5});
    }

    void oldAudioFrames() {
        const OldHalcorAudioFrame frame("xy"_ba, 2, 1);
        // This format has no tags: 7 leading bytes, the timestamp 1, the sequence number 2, then
        // the data up to the end. The fixed part is 7 + 8 + 8 = 23 bytes, so 22 bytes are refused
        // and 23 are a valid frame with empty data.
        const QByteArray bytes = hex("010180bb010a00 0100000000000000 0200000000000000 7879");
        QCOMPARE(AudioFrameSerializer::toByteArray(frame), bytes);
        OldHalcorAudioFrame read;
        QVERIFY(!AudioFrameSerializer::fromByteArray(bytes.first(22), &read) && read.isNull());
        QVERIFY(AudioFrameSerializer::fromByteArray(bytes.first(23), &read));
        QVERIFY(read.encodedData().isEmpty() && read.sequenceNumber() == 2 && read.timestampUtcMillis() == 1);
    }

    void videoFrames() {
        const SvcVideoFrame frame(7, true, {SvcVideoFrameLayer(QSize(1, 2), 3, "d"_ba)}, QSize(4, 5));
        // The 0601000000 after the Bool is the number of layers; size, number and data of the
        // single layer follow, and the frame's own size comes last. Chopping 9 bytes removes
        // exactly that last element, tag and two 32-bit numbers, and it is not optional.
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
        // The free disk space is the fourth constructor argument, 16, but the last element on the
        // wire. It may be absent: without its 9 bytes the record is still read and the value is
        // -1. Chopping 14 also removes the Int32 before it, which is required.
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
