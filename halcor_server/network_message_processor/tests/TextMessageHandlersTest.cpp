/*
 * Creates, changes, deletes and marks messages as read through requests and checks what the engine
 * has stored afterwards. Discussion sets up a message by ann with old read times and a reaction,
 * and bob usually acts on it, so traces of either user can be told apart. A change of content
 * makes the message unread for everybody but its author of the moment, whereas a reaction leaves
 * the read times alone. Several tests also count engine events, which is why those caused by the
 * setup are thrown away first.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserSession.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"
#include "text_message/delete/DeleteTextMessageRequest.h"
#include "text_message/read_timestamps/SetTextMessagesReadTimestampsRequest.h"
#include "text_message/update/SetIssueAssigneesRequest.h"
#include "text_message/update/SetIssueStatusRequest.h"
#include "text_message/update/SetIssueTypeRequest.h"
#include "text_message/update/SetMeetingDateTimeDurationRequest.h"
#include "text_message/update/SetTextMessagePriorityRequest.h"
#include "text_message/update/SetTextMessageTypeRequest.h"
#include "text_message/update/SetTextMessageUserReactionRequest.h"
#include "text_message/update/UpdateTextMessageRequest.h"
#include "text_message/update/UpdateTextMessageResponse.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// A message by ann that ann and bob have read long ago, with a reaction of ann's.
struct Discussion {
    // The members depend on each other in this order: the server first, then the users, then a
    // room and message for them.
    HandlerFixture server;
    const qint64 ann = server.engine.addUser(u"ann"_s);
    const qint64 bob = server.engine.addUser(u"bob"_s);
    const qint64 messageId =
        server.engine.addTextMessage(ann, server.engine.addRoom(RoomType::Public, {ann, bob}));
    // Taken before any request is sent, so a time set by a handler can't be lower.
    const qint64 startUtcMillis = QDateTime::currentMSecsSinceEpoch();

    // The read times 1000 and 2000 are far in the past and differ, so a test can see whether they
    // were kept, removed or replaced. The events of this setup are taken out at the end, so that a
    // test counts only its own.
    Discussion() {
        TextMessage textMessage = message();
        TextMessageProperties& properties = textMessage.mutableProperties();
        properties.mutableTextMessageReadTimestamps().insert(ann, 1000);
        properties.mutableTextMessageReadTimestamps().insert(bob, 2000);
        properties.mutableTextMessageUserReactions().toggleUserReaction(ann, u"👍"_s);
        server.engine->textMessageEngine()->updateTextMessage(textMessage);
        server.engine.takeEvents();
    }

    // Reads the stored message anew on each call; a copy taken earlier does not follow later
    // changes.
    TextMessage message() const {
        return server.engine->textMessageEngine()->findTextMessageByTextMessageId(messageId);
    }
    QMap<qint64, qint64> readTimes() const {
        // The local copy keeps the properties alive during the loop. A temporary in the loop's
        // range expression could be gone before the first entry is read.
        const TextMessage textMessage = message();
        QMap<qint64, qint64> times;
        for (const auto& entry : textMessage.properties().textMessageReadTimestamps().entries())
            times.insert(entry.userId, entry.readUtcMillis);
        return times;
    }
    // After a change, the user who made it is the only reader left, with a read time equal to the
    // time of the change. That time must also lie after the start of the test.
    bool isUnreadForAllBut(qint64 userId) const {
        const qint64 changed = message().lastModifiedUtcMillis();
        return changed >= startUtcMillis && readTimes() == QMap<qint64, qint64>{{userId, changed}};
    }
};

} // namespace

class TextMessageHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // A client sends the properties as one block of bytes, so it can put in anything. What belongs
    // to the message is kept, here the replied-to id, but bob's reaction is dropped because ann
    // can't react for him.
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
        // The request names no author; the message belongs to the user who sent it.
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
        // An empty error text means success.
        QCOMPARE(server.errorOf<DeleteTextMessageResponse>(DeleteTextMessageRequest(7, messageId), ann),
                 QString());
        QCOMPARE(server.engine->textMessageEngine()->textMessageCount(), 0);
    }

    void changesOnePropertyAtATime() {
        const LogCapture log;
        const DateTimeDuration meeting(5000, 60);
        // Runs one kind of request against a fresh Discussion, so no case sees the changes of
        // another. The type_identity argument carries no data; it only lets the compiler deduce
        // the response type. makeRequest is called twice, first with the real message and then
        // with id 99, which does not exist.
        const auto check = [&]<class ResponseType>(std::type_identity<ResponseType>, auto makeRequest,
                                                   auto isChanged, const QString& notFoundText) {
            Discussion talk;
            QCOMPARE(talk.server.errorOf<ResponseType>(makeRequest(talk.messageId), talk.bob), QString());
            QVERIFY(isChanged(talk.message().properties()));
            QVERIFY(talk.isUnreadForAllBut(talk.bob));
            // One change gives exactly one event. It has to be counted before the request that
            // fails.
            QCOMPARE(talk.server.engine.takeEvents().size(), 1);
            QCOMPARE(talk.server.errorOf<ResponseType>(makeRequest(99), talk.bob), notFoundText);
        };
        const QString notFound = u"TextMessage not found by textMessageId=99"_s;
        using Properties = TextMessageProperties;

        // The ids are sent as 3 and 1 and compared as a set, so their order does not matter. The
        // error text of this request ends with a full stop, unlike that of the others here.
        check(
            std::type_identity<SetIssueAssigneesResponse>(),
            [](qint64 id) {
                return SetIssueAssigneesRequest(7, id, {3, 1});
            },
            [](const Properties& properties) {
                return properties.issueAssignees() == FlatSet<qint64>{1, 3};
            },
            notFound + u'.');
        check(
            std::type_identity<SetIssueStatusResponse>(),
            [](qint64 id) { return SetIssueStatusRequest(7, id, IssueStatus::InProgress); },
            [](const Properties& properties) { return properties.issueStatus() == IssueStatus::InProgress; },
            notFound);
        check(
            std::type_identity<SetIssueTypeResponse>(),
            [](qint64 id) { return SetIssueTypeRequest(7, id, IssueType::Bug); },
            [](const Properties& properties) { return properties.issueType() == IssueType::Bug; }, notFound);
        check(
            std::type_identity<SetMeetingDateTimeDurationResponse>(),
            [&](qint64 id) { return SetMeetingDateTimeDurationRequest(7, id, meeting); },
            [&](const Properties& properties) { return properties.dateTimeDuration() == meeting; }, notFound);
        check(
            std::type_identity<SetTextMessagePriorityResponse>(),
            [](qint64 id) { return SetTextMessagePriorityRequest(7, id, TextMessagePriority::High); },
            [](const Properties& properties) { return properties.priority() == TextMessagePriority::High; },
            notFound);
        // A regular message ends up with nobody assigned; turning it into an issue is a separate
        // test.
        check(
            std::type_identity<SetTextMessageTypeResponse>(),
            [](qint64 id) { return SetTextMessageTypeRequest(7, id, TextMessageType::Regular); },
            [](const Properties& properties) { return properties.issueAssignees().isEmpty(); }, notFound);
    }

    void turnsMessagesIntoIssuesAndMeetings() {
        Discussion talk;
        // Changes the type as bob and gives the message as it is stored afterwards.
        const auto turnInto = [&](TextMessageType type) {
            talk.server.ask<SetTextMessageTypeResponse>(SetTextMessageTypeRequest(7, talk.messageId, type),
                                                        talk.bob);
            return talk.message();
        };
        // Both users are assigned beforehand to show that the new issue replaces them with bob,
        // who turned the message into an issue.
        talk.server.ask<SetIssueAssigneesResponse>(
            SetIssueAssigneesRequest(7, talk.messageId, {talk.ann, talk.bob}), talk.bob);
        const TextMessage issue = turnInto(TextMessageType::Issue);
        QCOMPARE(issue.textMessageType(), TextMessageType::Issue);
        QCOMPARE(issue.properties().issueAssignees(), FlatSet<qint64>{talk.bob});

        // The old date and duration are set first for the same reason. The new meeting lasts half
        // an hour, 30 * 60 * 1000 ms, and starts no earlier than this test.
        talk.server.ask<SetMeetingDateTimeDurationResponse>(
            SetMeetingDateTimeDurationRequest(7, talk.messageId, DateTimeDuration(5000, 60)), talk.bob);
        const TextMessage meeting = turnInto(TextMessageType::Meeting);
        QCOMPARE(meeting.properties().dateTimeDuration().durationMillis(), 30 * 60 * 1000);
        QVERIFY(meeting.properties().dateTimeDuration().dateTimeUtcMillis() >= talk.startUtcMillis);
        // Becoming a meeting does not touch the assignees, so bob stays from the step before.
        QCOMPARE(meeting.properties().issueAssignees(), FlatSet<qint64>{talk.bob});
    }

    void togglesReactionsAndKeepsReadTimes() {
        Discussion talk;
        // Sends the reaction as bob and counts the groups of reactions.
        const auto reactionsAfter = [&](const QString& reaction) {
            talk.server.ask<SetTextMessageUserReactionResponse>(
                SetTextMessageUserReactionRequest(7, talk.messageId, reaction), talk.bob);
            return talk.message().properties().textMessageUserReactions().groups().size();
        };
        // Ann's reaction from the setup is one group and bob's new one makes two. Sending the same
        // again takes it back, which leaves one.
        QCOMPARE(reactionsAfter(u"🎉"_s), 2);
        QVERIFY(talk.message().lastModifiedUtcMillis() >= talk.startUtcMillis);
        QCOMPARE(reactionsAfter(u"🎉"_s), 1);
        // The change time has moved, but both old read times are still there: a reaction does not
        // make a message unread.
        QCOMPARE(talk.readTimes(), (QMap<qint64, qint64>{{talk.ann, 1000}, {talk.bob, 2000}}));
        const LogCapture log;
        QCOMPARE(talk.server.errorOf<SetTextMessageUserReactionResponse>(
                     SetTextMessageUserReactionRequest(7, 99, u"🎉"_s), talk.bob),
                 u"TextMessage not found by textMessageId=99."_s);
    }

    void editsMessagesWithoutForgedTraces() {
        Discussion talk;
        // These are the properties an editor may set; the forged copy adds an edit time, a read
        // time and a reaction, which only the server may write.
        TextMessageProperties properties;
        properties.setPriority(TextMessagePriority::High);
        properties.setIssueType(IssueType::Bug);
        properties.setIssueStatus(IssueStatus::InProgress);
        properties.setIssueAssignees({talk.ann});
        properties.setDateTimeDuration(DateTimeDuration(5000, 60));
        properties.setRepliedToTextMessageId(42);
        TextMessageProperties forged = properties;
        forged.setLastEditedUtcMillis(1);
        forged.mutableTextMessageReadTimestamps().insert(talk.ann, 1);
        forged.mutableTextMessageUserReactions().toggleUserReaction(talk.ann, u"💩"_s);
        const auto edit = [&](qint64 textMessageId) {
            return talk.server.ask<UpdateTextMessageResponse>(
                UpdateTextMessageRequest(7, textMessageId, TextMessageType::Issue,
                                         TextMarkupType::TextMarkdown, u"new"_s, forged.toByteArray()),
                talk.bob);
        };

        QCOMPARE(edit(talk.messageId).updatedTextMessageId(), talk.messageId);
        const TextMessage message = talk.message();
        QCOMPARE(message.text(), u"new"_s);
        QCOMPARE(message.textMessageType(), TextMessageType::Issue);
        QCOMPARE(message.textMarkupType(), TextMarkupType::TextMarkdown);
        QVERIFY(talk.isUnreadForAllBut(talk.bob));
        QVERIFY(message.properties().lastEditedUtcMillis() >= talk.startUtcMillis);
        // Ann's real reaction has survived and the forged one has not.
        QCOMPARE(message.properties().textMessageUserReactions().groups().first().reactionUnicodeText(),
                 u"👍"_s);
        // The three parts that the server keeps itself are copied from the stored message. The
        // comparison of the whole then shows that everything else was taken over just as it was
        // sent, ann as assignee included, although bob made the edit.
        properties.setLastEditedUtcMillis(message.properties().lastEditedUtcMillis());
        properties.setTextMessageReadTimestamps(message.properties().textMessageReadTimestamps());
        properties.setTextMessageUserReactions(message.properties().textMessageUserReactions());
        QCOMPARE(message.properties(), properties);

        const LogCapture log;
        const UpdateTextMessageResponse refused = edit(99);
        QCOMPARE(refused.error().errorText(), u"TextMessage not found by textMessageId=99."_s);
        // A refused edit names no message, so the id is -1.
        QCOMPARE(refused.updatedTextMessageId(), -1);
    }

    void refusesWhatNobodyCouldFetch() {
        Discussion talk;
        // The text alone is as long as the limit, and that is already too much.
        const QString text(MessageLimits::MaxTextMessageSize, u'x');
        const QString error = u"The message is too long."_s;
        const TextMessage message = talk.message();
        QCOMPARE(talk.server.errorOf<CreateTextMessageResponse>(
                     CreateTextMessageRequest(7, message.roomId(), -1, TextMessageType::Regular,
                                              TextMarkupType::TextPlain, text, {}),
                     talk.ann),
                 error);
        QCOMPARE(talk.server.errorOf<UpdateTextMessageResponse>(
                     UpdateTextMessageRequest(7, talk.messageId, TextMessageType::Regular,
                                              TextMarkupType::TextPlain, text, {}),
                     talk.ann),
                 error);
        QCOMPARE(talk.server.errorOf<SetTextMessageUserReactionResponse>(
                     SetTextMessageUserReactionRequest(7, talk.messageId, QString(1001, u'x')), talk.bob),
                 u"The reaction is too long."_s);
        // The refused requests have neither changed the old message nor added a new one.
        QCOMPARE(talk.message(), message);
        QCOMPARE(talk.server.engine->textMessageEngine()->textMessageCount(), 1);
    }

    void recordsPlausibleReadTimes() {
        // The lowest read time that gets stored; anything earlier is raised to it.
        constexpr qint64 Earliest = 1'658'610'000'000;
        Discussion talk;
        // Pairs ids with times by position, sends them as bob and gives his stored read time.
        const auto readTimeAfter = [&](const QList<qint64>& ids, const QList<qint64>& times) {
            talk.server.ask<SetTextMessagesReadTimestampsResponse>(
                SetTextMessagesReadTimestampsRequest(7, ids, times), talk.bob);
            return talk.readTimes().value(talk.bob);
        };
        const qint64 id = talk.messageId;
        // One id with two times does not match, so nothing is recorded and the 2000 of the setup
        // stays.
        QCOMPARE(readTimeAfter({id}, {Earliest + 1, 0}), 2000);
        QCOMPARE(readTimeAfter({id}, {Earliest + 1}), Earliest + 1);
        // The same id twice: the later entry counts. Its 0 is raised to Earliest, so the stored
        // time even moves back by one.
        QCOMPARE(readTimeAfter({id, id}, {Earliest + 1, 0}), Earliest);
        // A time one hour ahead is cut down to the present, which must lie between the start of
        // the test and that time.
        const qint64 future = talk.startUtcMillis + 3'600'000;
        const qint64 now = readTimeAfter({id}, {future});
        QVERIFY(now >= talk.startUtcMillis && now < future);
        // Moves the read time back first. Without this, the next line would also pass if the
        // request with no times did nothing.
        readTimeAfter({id}, {0});
        // With an empty list of times, the present is recorded.
        QVERIFY(readTimeAfter({id}, {}) >= now);
        QCOMPARE(talk.readTimes().value(talk.ann), 1000);
    }

    void recordsManyReadTimesBeforeItAnswers() {
        Discussion talk;
        TextMessageEngine* textMessageEngine = talk.server.engine->textMessageEngine();
        QList<qint64> textMessageIds;
        for (int i = 0; i < 100; ++i)
            textMessageIds << talk.server.engine.addTextMessage(talk.ann, talk.message().roomId());
        // All hundred must be stored when the answer arrives, which is why the loop below checks
        // them at once without waiting.
        talk.server.ask<SetTextMessagesReadTimestampsResponse>(
            SetTextMessagesReadTimestampsRequest(7, textMessageIds, {}), talk.bob);
        for (const qint64 textMessageId : std::as_const(textMessageIds)) {
            const TextMessage textMessage = textMessageEngine->findTextMessageByTextMessageId(textMessageId);
            QVERIFY(textMessage.properties().textMessageReadTimestamps().contains(talk.bob));
        }
    }

    void recordsARepeatedReadTimeOnce() {
        constexpr qint64 Earliest = 1'658'610'000'000;
        Discussion talk;
        QList<qint64> times(100, Earliest + 1);
        // Only the last of the hundred entries differs, so the result shows which of them was
        // used.
        times.last() = Earliest + 2;
        talk.server.ask<SetTextMessagesReadTimestampsResponse>(
            SetTextMessagesReadTimestampsRequest(7, QList<qint64>(100, talk.messageId), times), talk.bob);
        QCOMPARE(talk.readTimes().value(talk.bob), Earliest + 2);
        // The hundred entries for one message were merged into a single change; otherwise there
        // would be more events.
        QCOMPARE(talk.server.engine.takeEvents().size(), 1);
    }

    void recordsNoMoreReadTimesForWhoeverLeaves() {
        Discussion talk;
        QList<qint64> textMessageIds;
        // A thousand messages make the work long enough for the client to leave in the middle of
        // it.
        for (int i = 0; i < 1000; ++i)
            textMessageIds << talk.server.engine.addTextMessage(talk.ann, talk.message().roomId());
        UserSession* session = talk.server.addSession(talk.bob);
        ClientFixture phone(talk.server.get(), session);
        talk.server.engine.takeEvents();
        // The first recorded read time ends the session. This is connected after the messages and
        // the session have been added, because their events would otherwise end it too early.
        QObject::connect(talk.server.engine.get(), &Engine::engineEvent, session, &QObject::deleteLater);
        phone.send(SetTextMessagesReadTimestampsRequest(7, textMessageIds, {}));
        QTRY_VERIFY(!phone.connection());
        // Gives any recording that is still going on time to show itself in the events.
        QTest::qWait(100);
        // deleteLater waits for the event loop, so a few more read times may be recorded before
        // the session is gone, but far fewer than a thousand.
        QVERIFY(talk.server.engine.takeEvents().size() < 5);
    }
};

REGISTER_TEST(TextMessageHandlersTest)
#include "TextMessageHandlersTest.moc"
