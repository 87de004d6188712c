/*
 * Checks requests that change properties or read times of text messages: their optional parts,
 * their record sizes and what is logged on refusal. Argument lists start with the request id;
 * argsOf adds a single message id, and the tests append what follows or leave it out. A LogCapture
 * is created ahead of a refusal so that its lines can be compared.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "text_message/read_timestamps/SetTextMessagesReadTimestampsRequest.h"
#include "text_message/update/SetIssueStatusRequest.h"
#include "text_message/update/SetMeetingDateTimeDurationRequest.h"
#include "text_message/update/SetTextMessageUserReactionRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class TextMessagePropertyMessagesTest : public QObject {
    Q_OBJECT

    static ArgList argsOf(qint64 textMessageId) {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(textMessageId);
        return args;
    }

private Q_SLOTS:
    void readTimestampsMatchTheirMessages() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64List(QList<qint64>{8, 5});
        QCOMPARE(SetTextMessagesReadTimestampsRequest::fromArgs(args).textMessageIds(),
                 QList<qint64>({8, 5}));

        // A copy, so that args stays at two elements for the mismatch below, where one time meets
        // two ids.
        ArgList withTimestamps = args;
        withTimestamps.appendInt64List(QList<qint64>{200, 100});
        QCOMPARE(SetTextMessagesReadTimestampsRequest::fromArgs(withTimestamps).readTimestamps(),
                 QList<qint64>({200, 100}));

        LogCapture log;
        args.appendInt64List(QList<qint64>{200});
        QVERIFY(SetTextMessagesReadTimestampsRequest::fromArgs(args).isNull());
        QCOMPARE(log.take(), QStringList(u"Wrong readTimestamps size"_s));
    }

    void meetingNeedsItsTime() {
        const SetMeetingDateTimeDurationRequest request(1, 7, DateTimeDuration(256, 2));
        // The record is 16 bytes (10) without tags: two 64-bit numbers, low byte first, so 256 is
        // 00 01 and six zeros.
        QCOMPARE(request.toByteArray(false),
                 QByteArray::fromHex("1c01 0601000000 080700000000000000"
                                     "1810000000 0001000000000000 0200000000000000"));
        QCOMPARE(SetMeetingDateTimeDurationRequest::fromArgs(request.toArgs()).meetingDateTimeDuration(),
                 DateTimeDuration(256, 2));

        LogCapture log;
        ArgList args = argsOf(7);
        // The element exists but lacks the 16 bytes, so the request is refused rather than given a
        // default duration.
        args.appendByteArray(QByteArray());
        QVERIFY(SetMeetingDateTimeDurationRequest::fromArgs(args).isNull());
        QCOMPARE(log.take().size(), 1);
    }

    void refusedReactionTellsWhatIsMissing() {
        LogCapture log;
        QVERIFY(SetTextMessageUserReactionRequest::fromArgs(argsOf(7)).isNull());
        // The list ends at index 1, so the text at index 2 is what cannot be read. The inner
        // quotation marks belong to the logged line.
        QCOMPARE(log.take(), QStringList(u"\"Cannot read QString by index 2\""_s));
    }

    void nullMessagesPrintTheirMembers() {
        QCOMPARE(SetIssueStatusRequest().toString(),
                 u"SetIssueStatusRequest[requestId()=0, m_textMessageId=-1, m_issueStatus.name()=Backlog]"_s);
        QCOMPARE(
            SetTextMessageUserReactionRequest(5, 7, u"+"_s).toString(),
            u"SetTextMessageUserReactionRequest[m_requestId=5, m_textMessageId=7, m_reactionUnicodeText=+]"_s);
    }
};

REGISTER_TEST(TextMessagePropertyMessagesTest)
#include "TextMessagePropertyMessagesTest.moc"
