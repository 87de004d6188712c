/*
 * Asks a server for messages by page, by room, by id and by the steps of a sync, and checks which
 * ones come back, in what order and with which attachments. A sync narrows down the differences:
 * checksums for each room, then pages of one room, then the change times in a range of ids, then
 * the messages themselves. Many tests use Rooms, where bob's own room stands for what ann must not
 * see. Expected ids are often computed from others, which works because messages get consecutive
 * ids in the order they are added.
 */
#include "AttachmentEngine.h"
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessageEngine.h"
#include "UnreadableTable.h"
#include "text_message/pagination/TextMessagesInRoomRequest.h"
#include "text_message/pagination/TextMessagesInRoomResponse.h"
#include "text_message/sync/LatestTextMessagesInRoomRequest.h"
#include "text_message/sync/LatestTextMessagesInRoomResponse.h"
#include "text_message/sync/TextMessageBundleRequest.h"
#include "text_message/sync/TextMessageBundleResponse.h"
#include "text_message/sync/TextMessageIdToLastModifiedRequest.h"
#include "text_message/sync/TextMessageIdToLastModifiedResponse.h"
#include "text_message/sync/TextMessagePagesRequest.h"
#include "text_message/sync/TextMessagePagesResponse.h"
#include "text_message/sync/TextMessageSummaryChecksumsRequest.h"
#include "text_message/sync/TextMessageSummaryChecksumsResponse.h"
#include "text_message/sync/TextMessagesRequest.h"
#include "text_message/sync/TextMessagesResponse.h"

#include <QSemaphore>
#include <QThreadPool>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// Keeps the order of the set, so comparisons also check how an answer is sorted.
QList<qint64> idsOf(const TextMessageSet& textMessages) {
    QList<qint64> ids;
    for (const TextMessage& textMessage : textMessages)
        ids.append(textMessage.textMessageId());
    return ids;
}

// Ann is in two rooms, bob in the second one and in a third.
struct Rooms {
    // Members are initialized in the order they are declared, so the server must come first and
    // the users before their rooms. The order of the rooms matters too: ann's gets the lowest id
    // and bob's the third, and the bundle test counts on both.
    HandlerFixture server;
    const qint64 ann = server.engine.addUser(u"ann"_s);
    const qint64 bob = server.engine.addUser(u"bob"_s);
    const qint64 annsRoom = server.engine.addRoom(RoomType::Public, {ann});
    const qint64 sharedRoom = server.engine.addRoom(RoomType::Public, {ann, bob});
    const qint64 bobsRoom = server.engine.addRoom(RoomType::Public, {bob});

    // Gives the last one's id.
    qint64 addMessages(qint64 roomId, int count, qint64 parentId = 0) {
        // Stays -1 if the count is 0. Bob writes all of them, even in ann's room where he is no
        // member, because this goes straight to the engine and past the handlers.
        qint64 id = -1;
        for (int i = 0; i < count; ++i)
            id = server.engine.addTextMessage(bob, roomId, parentId);
        return id;
    }
};

} // namespace

class TextMessageFetchHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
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
        // Asks as ann for two messages at most; the boundary message itself is not part of the
        // page.
        const auto page = [&](qint64 parentId, qint64 boundaryId, MessageFetchDirection direction) {
            return server.ask<TextMessagesInRoomResponse>(
                TextMessagesInRoomRequest(7, roomId, parentId, boundaryId, 2, direction), ann);
        };

        // The boundary lies above all ids, so this is the newest page. It is still sorted upwards
        // and leaves the comments out, but counts them: two for the second message, and an
        // explicit 0 for the third.
        const auto latest = page(0, 1000, MessageFetchDirection::Previous);
        QCOMPARE(idsOf(latest.textMessages()), QList<qint64>({second, third}));
        QCOMPARE(latest.attachments().attachmentIds(), FlatSet<qint64>{attachment});
        QCOMPARE(latest.commentCountByMessageId(), (QMap<qint64, int>{{second, 2}, {third, 0}}));

        // The third message does not fit on this page, so its attachment must not come along.
        const auto oldest = page(0, 0, MessageFetchDirection::Next);
        QCOMPARE(idsOf(oldest.textMessages()), QList<qint64>({first, second}));
        QVERIFY(oldest.attachments().isEmpty());

        // With a parent given, the page holds its comments. The first comment is the boundary,
        // which leaves the last one.
        const auto comments = page(second, comment, MessageFetchDirection::Next);
        QCOMPARE(comments.roomId(), roomId);
        QCOMPARE(comments.parentMessageId(), second);
        QCOMPARE(comments.commentCountByMessageId(), (QMap<qint64, int>{{lastComment, 0}}));
    }

    // Unlike the pages of a room, this answer mixes comments with top-level messages and takes the
    // newest by id.
    void givesTheLatestMessagesWithComments() {
        Rooms rooms;
        const qint64 topLevel = rooms.addMessages(rooms.annsRoom, 3);
        const qint64 comment = rooms.addMessages(rooms.annsRoom, 1, topLevel);
        const qint64 attachment = rooms.server.engine.addAttachment(comment);
        const auto latest = [&](qint64 greaterThanId) {
            return rooms.server.ask<LatestTextMessagesInRoomResponse>(
                LatestTextMessagesInRoomRequest(7, rooms.annsRoom, greaterThanId, 2), rooms.ann);
        };
        // If the three messages have the ids 1 to 3 and the comment has 4, a limit of two gives 3
        // and 4. Above 3, only 4 is left.
        QCOMPARE(idsOf(latest(0).textMessages()), QList<qint64>({topLevel, comment}));
        QCOMPARE(idsOf(latest(topLevel).textMessages()), QList<qint64>({comment}));
        QCOMPARE(latest(0).attachments().attachmentIds(), FlatSet<qint64>{attachment});
        QCOMPARE(latest(0).roomId(), rooms.annsRoom);
    }

    // Ann asks for 700 messages of the shared room and 600 of her own, 1300 in all, but a bundle
    // ends at 1000.
    void bundlesAThousandMessagesOfOwnRooms() {
        Rooms rooms;
        const qint64 skipped = rooms.addMessages(rooms.sharedRoom, 1);
        const qint64 firstShared = rooms.addMessages(rooms.sharedRoom, 1);
        const qint64 lastShared = rooms.addMessages(rooms.sharedRoom, 699, firstShared);
        const qint64 firstOfAnn = rooms.addMessages(rooms.annsRoom, 1);
        const qint64 lastOfAnn = rooms.addMessages(rooms.annsRoom, 599);
        const qint64 attachment = rooms.server.engine.addAttachment(firstOfAnn);
        rooms.addMessages(rooms.bobsRoom, 1);

        // Maps each room to the lowest message id wanted from it; that message is included.
        const auto bundle = [&](const QMap<qint64, qint64>& minIds) {
            return rooms.server.ask<TextMessageBundleResponse>(TextMessageBundleRequest(7, minIds),
                                                               rooms.ann);
        };
        // Ann's room has the lower id, so its 600 messages go in whole and leave space for 400 of
        // the shared room. The answer is then sorted by message id, which puts the shared ones at
        // 0 to 399 and ann's from 400 on.
        const auto full = bundle({{rooms.annsRoom, 0}, {rooms.sharedRoom, firstShared}});
        const QList<qint64> ids = idsOf(full.textMessages());
        QCOMPARE(ids.size(), 1000);
        QVERIFY(!ids.contains(skipped));
        QCOMPARE(ids.first(), firstShared);
        QCOMPARE(ids.at(399), firstShared + 399); // the room with the lower id comes first, and whole
        QCOMPARE(ids.at(400), firstOfAnn);
        QCOMPARE(ids.last(), lastOfAnn);
        QCOMPARE(full.attachments().attachmentIds(), FlatSet<qint64>{attachment});

        LogCapture warnings;
        // One foreign room does not spoil the request: it is left out with a warning, and the rest
        // is answered.
        const auto partial = bundle({{rooms.sharedRoom, lastShared}, {rooms.bobsRoom, 0}});
        QCOMPARE(idsOf(partial.textMessages()), QList<qint64>({lastShared}));
        QCOMPARE(warnings.take(), QStringList(u"Attempt to retrieve TextMessage-s from not own room: 3"_s));
    }

    // Each of the twelve messages weighs about a million characters, half in its text and half in
    // its attachment, so seven of them fit into one answer and an eighth does not.
    void answersNoMoreThanClientsCanRead() {
        Rooms rooms;
        const qint64 roomId = rooms.annsRoom;
        const auto add = [&](qsizetype textSize) {
            return rooms.server.engine->textMessageEngine()->createTextMessage(
                rooms.ann, roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                QString(textSize, u'x'), TextMessageProperties());
        };
        QList<qint64> ids;
        for (int i = 0; i < 12; ++i) {
            ids.append(add(500'000));
            rooms.server.engine->attachmentEngine()->createAttachment(ids.last(), QString(500'000, u'x'), 1);
            // Gets the id between the sixth and the seventh message, so an answer that spans both
            // has to skip it and go on filling.
            if (i == 5)
                add(8'000'000); // fits into no answer
        }
        // Takes any response that has messages and attachments. Each message must bring its one
        // attachment, and the serialized answer must keep to the payload limit.
        const auto check = [](const auto& response, const QList<qint64>& expectedIds) {
            QCOMPARE(idsOf(response.textMessages()), expectedIds);
            QCOMPARE(response.attachments().size(), expectedIds.size());
            QVERIFY(response.toByteArray(false).size() <= MessageLimits::MaxPayloadSize);
        };
        const auto page = [&](qint64 boundaryId, MessageFetchDirection direction) {
            return rooms.server.ask<TextMessagesInRoomResponse>(
                TextMessagesInRoomRequest(7, roomId, 0, boundaryId, 1000, direction), rooms.ann);
        };
        // Read from the newest down: six messages, then the oversized one, which is skipped, then
        // the sixth, which makes seven.
        check(rooms.server.ask<LatestTextMessagesInRoomResponse>(
                  LatestTextMessagesInRoomRequest(7, roomId, 0, 1000), rooms.ann),
              ids.last(7));
        check(page(ids.last() + 1, MessageFetchDirection::Previous), ids.last(7));
        // Five messages lie before the sixth and all of them fit, so here the boundary ends the
        // page and not the size.
        check(page(ids.at(5), MessageFetchDirection::Previous), ids.first(5));
        check(page(0, MessageFetchDirection::Next), ids.first(7));
        check(rooms.server.ask<TextMessageBundleResponse>(TextMessageBundleRequest(7, {{roomId, 0}}),
                                                          rooms.ann),
              ids.first(7));

        // The oversized message was created right after the sixth, hence its id. Asked for by id,
        // it is not skipped: the engine's answer ends with it.
        const QList<qint64> tooLong{ids.at(5) + 1};
        const auto response = rooms.server.ask<TextMessagesResponse>(
            TextMessagesRequest(7, FlatSet<qint64>(ids + tooLong)), rooms.ann);
        const LogCapture log;
        // A client that reads the serialized answer drops the oversized message and keeps the six
        // before it.
        QCOMPARE(idsOf(TextMessagesResponse::fromArgs(response.toArgs()).textMessages()), ids.first(6));
        QCOMPARE(idsOf(response.textMessages()), ids.first(6) + tooLong); // nothing is read behind it
    }

    void comparesCopiesStepByStep() {
        Rooms rooms;
        const qint64 last = rooms.addMessages(rooms.sharedRoom, 25);
        const auto checksums = rooms.server
                                   .ask<TextMessageSummaryChecksumsResponse>(
                                       TextMessageSummaryChecksumsRequest(7, 10), rooms.ann)
                                   .roomIdToChecksumMap();
        // Ann's room is listed although it is empty; bob's is missing because she is not in it.
        QCOMPARE(checksums.keys(), QList<qint64>({rooms.annsRoom, rooms.sharedRoom}));

        const auto pages =
            rooms.server
                .ask<TextMessagePagesResponse>(TextMessagePagesRequest(7, rooms.sharedRoom, 10), rooms.ann)
                .textMessagePages();
        // 25 messages in pages of ten make 10, 10 and 5, so the last page starts at last - 4.
        QCOMPARE(pages.size(), 3);
        QCOMPARE(pages.last().firstEntityId(), last - 4);
        QCOMPARE(pages.last().lastEntityId(), last);
        // Both requests use the same page size. A client whose own checksum equals the room's can
        // therefore skip asking for the pages.
        QCOMPARE(pages.calculateChecksum(), checksums.value(rooms.sharedRoom));

        // The range reaches five ids past the last message. Only existing ids are listed, but the
        // range comes back as it was asked.
        const auto times = rooms.server.ask<TextMessageIdToLastModifiedResponse>(
            TextMessageIdToLastModifiedRequest(7, rooms.sharedRoom, EntityIdRange(last - 1, last + 5)),
            rooms.ann);
        QCOMPARE(times.textMessageIdToLastModifiedMap().keys(), QList<qint64>({last - 1, last}));
        QCOMPARE(times.requestedTextMessageIdRange().toEntityId(), last + 5);
    }

    // Blocks every thread of the global pool and then asks for pages. An answer shows that the
    // request does not wait for a place in that pool.
    void waitsForNobodysFiles() {
        Rooms rooms;
        rooms.addMessages(rooms.annsRoom, 1);
        QThreadPool* commonPool = QThreadPool::globalInstance();
        const int threadCount = commonPool->maxThreadCount();
        QSemaphore end;
        for (int i = 0; i < threadCount; ++i)
            commonPool->start([&end] { end.acquire(); });
        const auto pages = rooms.server.ask<TextMessagePagesResponse>(
            TextMessagePagesRequest(7, rooms.annsRoom, 10), rooms.ann);
        // The threads are released before anything is compared, because a failed QCOMPARE returns
        // at once and would leave them blocked. The wait comes next, since the tasks use the
        // semaphore on this stack.
        end.release(threadCount);
        commonPool->waitForDone();
        QCOMPARE(pages.textMessagePages().size(), 1);
    }

    void tellsStrangersNothingAboutARoom() {
        Rooms rooms;
        const qint64 own = rooms.addMessages(rooms.sharedRoom, 1);
        const qint64 foreign = rooms.addMessages(rooms.bobsRoom, 1);
        const auto pages = rooms.server.ask<TextMessagePagesResponse>(
            TextMessagePagesRequest(7, rooms.bobsRoom, 10), rooms.ann);
        // The answer names the room and is empty, with no error to tell a stranger more.
        QCOMPARE(pages.roomId(), rooms.bobsRoom);
        QVERIFY(pages.textMessagePages().isEmpty());
        QVERIFY(rooms.server
                    .ask<TextMessageIdToLastModifiedResponse>(
                        TextMessageIdToLastModifiedRequest(7, rooms.bobsRoom, EntityIdRange(0, foreign)),
                        rooms.ann)
                    .textMessageIdToLastModifiedMap()
                    .isEmpty());
        // A foreign message and an id that does not exist are treated alike: both are simply
        // missing from the answer.
        QCOMPARE(idsOf(rooms.server
                           .ask<TextMessagesResponse>(TextMessagesRequest(7, {own, foreign, 99}), rooms.ann)
                           .textMessages()),
                 QList<qint64>({own}));
    }

    // The table is made unreadable after the message has been stored. The empty answer then shows
    // that the stranger was turned away without a look at the messages.
    void readsNothingForStrangers() {
        HandlerFixture server({}, EngineFixture::InFile);
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 stranger = server.engine.addUser(u"stranger"_s);
        const qint64 textMessageId =
            server.engine.addTextMessage(ann, server.engine.addRoom(RoomType::Public, {ann}));
        const UnreadableTable table(server.engine, u"TEXT_MESSAGE"_s);
        QVERIFY(server.ask<TextMessagesResponse>(TextMessagesRequest(7, {textMessageId}), stranger)
                    .textMessages()
                    .isEmpty());
    }
};

REGISTER_TEST(TextMessageFetchHandlersTest)
#include "TextMessageFetchHandlersTest.moc"
