/*
 * Checks the messages that fetch text messages in bulk: how counts, ids and pairs are packed,
 * where a reader is lenient and where it returns a null message. Argument lists are built element
 * by element to reach shapes the writers do not produce, or taken from toArgs for a round trip.
 * The sets and maps come out in ascending order whatever order they were given in, and the
 * expected bytes and texts rely on that. LogCapture::take empties the capture, so the lines of one
 * refusal can be compared at a time.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"
#include "text_message/sync/LatestTextMessagesInRoomResponse.h"
#include "text_message/sync/TextMessageBundleRequest.h"
#include "text_message/sync/TextMessageBundleResponse.h"
#include "text_message/sync/TextMessagePagesRequest.h"
#include "text_message/sync/TextMessageSummaryChecksumsResponse.h"
#include "text_message/sync/TextMessagesRequest.h"
#include "text_message/sync/TextMessagesResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class TextMessageSyncMessagesTest : public QObject {
    Q_OBJECT

    static TextMessage textMessage(qint64 id, const QString& text) {
        return TextMessage(id, 2, 3, 0, TextMessageType(), TextMarkupType(), text, TextMessageProperties(), 4,
                           5);
    }

    // Fills the five elements ahead of the counts with values the reader accepts, so a null result
    // can only come from the counts at index 5.
    static TextMessagesInRoomResponse withCommentCounts(const QByteArray& counts) {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(7);
        args.appendInt64(0);
        args.appendByteArray(QByteArray());
        args.appendByteArray(QByteArray());
        args.appendByteArray(counts);
        return TextMessagesInRoomResponse::fromArgs(args);
    }

private Q_SLOTS:
    void commentCounts() {
        const TextMessagesInRoomResponse response(1, 7, 0, TextMessageSet(), AttachmentSet(),
                                                  {{9, 0}, {4, 2}});
        QByteArray counts;
        QVERIFY(response.toArgs().getByteArray(5, &counts));
        // First the number of pairs, 2, then id and count for each, ascending by id: 4 with 2,
        // then 9 with 0.
        QCOMPARE(counts, QByteArray::fromHex("0602000000 080400000000000000 0602000000"
                                             "080900000000000000 0600000000"));
        QCOMPARE(withCommentCounts(counts).commentCountByMessageId(), response.commentCountByMessageId());

        const auto hex = [](const char* text) { return QByteArray::fromHex(text); };
        // After a count of zero the surplus flag is ignored. A missing count, -1 (ffffffff) and
        // 2147483647 (ffffff7f) with no pairs behind it are refused.
        QVERIFY(!withCommentCounts(hex("0600000000 0101")).isNull());
        QVERIFY(withCommentCounts(QByteArray()).isNull());
        QVERIFY(withCommentCounts(hex("06ffffffff")).isNull());
        QVERIFY(withCommentCounts(hex("06ffffff7f")).isNull());
    }

    void leavesOutTextMessagesBeyondTheLimit() {
        const QString megabytes(4'000'000, u'x');
        const TextMessagesResponse response(
            1,
            TextMessageSet({textMessage(3, u"c"_s), textMessage(1, megabytes), textMessage(2, megabytes)}));
        LogCapture log;
        const TextMessagesResponse received = TextMessagesResponse::fromArgs(response.toArgs());
        // Messages are written by ascending id. Message 1 fits, 2 does not, and 3 is left out with
        // it though it is a single letter: writing stops at the first message beyond the limit.
        QCOMPARE(log.take(), QStringList(u"2 TextMessages were not serialized due to buffer overflow."_s));
        QCOMPARE(received.textMessages().size(), 1);
        QCOMPARE(received.textMessages().at(0).textMessageId(), 1);
    }

    void unusedElementMustOnlyBeThere() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(7);
        args.appendByteArray(QByteArray());
        args.appendInt32(0);
        QVERIFY(LatestTextMessagesInRoomResponse::fromArgs(args).isNull());
        // The same list becomes readable once a fifth element follows, even an empty one.
        args.appendByteArray(QByteArray());
        QVERIFY(!LatestTextMessagesInRoomResponse::fromArgs(args).isNull());
    }

    void packedIdsBecomeASet() {
        ArgList args;
        args.appendInt32(1);
        // Three ids of 8 bytes and one byte left over: 25 / 8 gives 3, and the last byte is
        // dropped. The doubled 9 then collapses in the set, so writing gives 16 bytes (10).
        args.appendByteArray(QByteArray::fromHex("0900000000000000 0300000000000000 0900000000000000 07"));
        const TextMessagesRequest request = TextMessagesRequest::fromArgs(args);
        QCOMPARE(request.textMessageIds(), FlatSet<qint64>({3, 9}));
        QCOMPARE(request.toByteArray(false),
                 QByteArray::fromHex("7800 0601000000 1810000000 0300000000000000 0900000000000000"));
    }

    void bundleRequestNeedsPairs() {
        ArgList args;
        args.appendInt32(3);
        ArgList odd = args;
        odd.appendInt64List(QList<qint64>{9, 0, 7});
        QVERIFY(TextMessageBundleRequest::fromArgs(odd).isNull());
        // Three pairs of room id and message id. Room 9 comes twice, and its later value, 0,
        // replaces 5.
        args.appendInt64List(QList<qint64>{9, 5, 7, 100, 9, 0});
        QCOMPARE(TextMessageBundleRequest::fromArgs(args).toString(),
                 u"TextMessageBundleRequest[requestId()=3, m_roomIdToMinTextMessageIdMap=[7=100, 9=0]]"_s);
    }

    void refusedBundleLeavesTheSerializersLineOnly() {
        ArgList args;
        args.appendInt32(3);
        LogCapture log;
        QVERIFY(TextMessageBundleResponse::fromArgs(args).isNull());
        QVERIFY(log.take().value(0).startsWith(u"Wrong args:"_s));
        args.appendByteArray("no messages");
        args.appendByteArray(QByteArray());
        QVERIFY(TextMessageBundleResponse::fromArgs(args).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot create ArgList from QByteArray\""_s));
    }

    void pageSizeCountsOnlyAtTheEnd() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(7);
        QCOMPARE(TextMessagePagesRequest::fromArgs(args).textMessagesPerPage(), 10);
        args.appendInt32(50);
        QCOMPARE(TextMessagePagesRequest::fromArgs(args).textMessagesPerPage(), 50);
        // A fourth element moves the 50 away from the end, so the default of 10 applies again
        // without an error. A default-constructed request holds 0 instead.
        args.appendInt32(50);
        QCOMPARE(TextMessagePagesRequest::fromArgs(args).textMessagesPerPage(), 10);
        QCOMPARE(TextMessagePagesRequest().textMessagesPerPage(), 0);
    }

    void checksumsPrintAsHexadecimalDigits() {
        // The checksums are raw bytes and print as two digits per byte, so 01 keeps its leading
        // zero.
        QCOMPARE(TextMessageSummaryChecksumsResponse(4, {{7, "\xa1\xb2"_ba}, {9, "\x01"_ba}}).toString(),
                 u"TextMessageSummaryChecksumsResponse[m_requestId=4, m_error=ResponseError[m_errorCode=0, "
                 "m_errorText=], m_roomIdToChecksumMap={7:a1b2, 9:01}]"_s);
    }
};

REGISTER_TEST(TextMessageSyncMessagesTest)
#include "TextMessageSyncMessagesTest.moc"
