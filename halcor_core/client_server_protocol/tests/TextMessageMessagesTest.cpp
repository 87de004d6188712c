/*
 * Checks how a created text message travels as a record inside an event, and how a create request
 * prints. Events are written with toArgs or toByteArray and read with fromArgs, which looks inside
 * the record and yields a null event if that fails.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/TextMessageCreatedEvent.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class TextMessageMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void eventsEndInAnUnusedElement() {
        QCOMPARE(TextMessageCreatedEvent(TextMessage()).toByteArray(false),
                 QByteArray::fromHex("7700 1800000000 1800000000"));

        const TextMessage comment(7, 2, 3, 5, TextMessageType::Issue, TextMarkupType::TextCode, u"Hi"_s,
                                  TextMessageProperties(), 100, 200);
        QByteArray record;
        // Only the record at index 0 is taken over, so the first read gets a list without the
        // trailing element that the writer adds. The second read finds a number there instead of a
        // byte array and still succeeds: neither the presence nor the type of that element
        // matters.
        TextMessageCreatedEvent(comment).toArgs().getByteArray(0, &record);
        ArgList args;
        args.appendByteArray(record);
        QCOMPARE(TextMessageCreatedEvent::fromArgs(args).textMessage().toString(), comment.toString());
        args.appendInt32(1);
        QCOMPARE(TextMessageCreatedEvent::fromArgs(args).textMessage().toString(), comment.toString());
    }

    void refusedRecordLeavesNoEvent() {
        ArgList args;
        args.appendByteArray("no record");
        LogCapture log;
        QVERIFY(TextMessageCreatedEvent::fromArgs(args).isNull());
        QCOMPARE(log.take().size(), 2);
    }

    void propertiesPrintTheirLength() {
        const CreateTextMessageRequest request(5, 7, 0, TextMessageType::Meeting, TextMarkupType::TextHtml,
                                               u"Hi"_s, "abc");
        QCOMPARE(request.toString(),
                 u"CreateTextMessageRequest[requestId()=5, m_roomId=7, m_parentTextMessageId=0, "
                 "m_textMessageType.name()=Meeting, m_textMarkupType.name()=TextHtml, m_text=Hi, "
                 "m_properties.length()=3]"_s);
    }
};

REGISTER_TEST(TextMessageMessagesTest)
#include "TextMessageMessagesTest.moc"
