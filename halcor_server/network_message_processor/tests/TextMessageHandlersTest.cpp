#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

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
};

REGISTER_TEST(TextMessageHandlersTest)
#include "TextMessageHandlersTest.moc"
