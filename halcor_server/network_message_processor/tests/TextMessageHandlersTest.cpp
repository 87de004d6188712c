#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"
#include "text_message/pagination/TextMessagesInRoomRequest.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

QList<qint64> idsOf(const TextMessageSet& textMessages) {
    QList<qint64> ids;
    for (const TextMessage& textMessage : textMessages)
        ids.append(textMessage.textMessageId());
    return ids;
}

} // namespace

class TextMessageHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void createsMessagesWithoutForgedTraces() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann, bob});
        const qint64 parentId = server.engine.addTextMessage(bob, roomId);
        TextMessageProperties properties;
        properties.setRepliedToTextMessageId(parentId);
        properties.mutableTextMessageUserReactions().toggleUserReaction(bob, u"👍"_s);

        const auto response = server.ask<CreateTextMessageResponse>(
            CreateTextMessageRequest(7, roomId, parentId, TextMessageType::Issue, TextMarkupType::TextPlain,
                                     u"text"_s, properties.toByteArray()),
            ann);
        const TextMessage message = server.engine->textMessageEngine()->findTextMessageByTextMessageId(
            response.createdTextMessageId());
        QCOMPARE(message.userId(), ann);
        QCOMPARE(message.roomId(), roomId);
        QCOMPARE(message.parentTextMessageId(), parentId);
        QCOMPARE(message.textMessageType(), TextMessageType::Issue);
        QCOMPARE(message.text(), u"text"_s);
        QCOMPARE(message.properties().repliedToTextMessageId(), parentId);
        QVERIFY(message.properties().textMessageUserReactions().groups().isEmpty());
    }

    void deletesMessages() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 messageId =
            server.engine.addTextMessage(ann, server.engine.addRoom(RoomType::Public, {ann}));
        QCOMPARE(server.errorOf<DeleteTextMessageResponse>(DeleteTextMessageRequest(7, messageId), ann),
                 QString());
        QCOMPARE(server.engine->textMessageEngine()->textMessageCount(), 0);
    }

    void pagesThroughARoom() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann});
        const auto add = [&](qint64 parentId = 0) {
            return server.engine.addTextMessage(ann, roomId, parentId);
        };
        const qint64 first = add();
        const qint64 second = add();
        const qint64 comment = add(second);
        const qint64 lastComment = add(second);
        const qint64 third = add();
        const qint64 attachment = server.engine.addAttachment(third);
        const auto page = [&](qint64 parentId, qint64 boundaryId, MessageFetchDirection direction) {
            return server.ask<TextMessagesInRoomResponse>(
                TextMessagesInRoomRequest(7, roomId, parentId, boundaryId, 2, direction), ann);
        };

        const auto latest = page(0, 1000, MessageFetchDirection::Previous);
        QCOMPARE(idsOf(latest.textMessages()), QList<qint64>({second, third}));
        QCOMPARE(latest.attachments().attachmentIds(), FlatSet<qint64>{attachment});
        QCOMPARE(latest.commentCountByMessageId(), (QMap<qint64, int>{{second, 2}, {third, 0}}));

        const auto oldest = page(0, 0, MessageFetchDirection::Next);
        QCOMPARE(idsOf(oldest.textMessages()), QList<qint64>({first, second}));
        QVERIFY(oldest.attachments().isEmpty());

        const auto comments = page(second, comment, MessageFetchDirection::Next);
        QCOMPARE(comments.roomId(), roomId);
        QCOMPARE(comments.parentMessageId(), second);
        QCOMPARE(comments.commentCountByMessageId(), (QMap<qint64, int>{{lastComment, 0}}));
    }
};

REGISTER_TEST(TextMessageHandlersTest)
#include "TextMessageHandlersTest.moc"
