/*
 * Checks how the server's message processor turns an incoming message into exactly one answer,
 * also when permission, storage or the client is missing. Some tests send messages through a
 * connected client and look at what comes back. Others create small handlers, defined below, that
 * misbehave or wait on purpose, and watch their signals and their deletion. Those handlers delete
 * themselves, so tests follow them through a QPointer that turns null, and what must outlive them
 * is kept in static members. The static members are shared by all runs, so a test has to bring
 * them into a known state.
 */
#include "NetworkMessageProcessor.h"
#include "AttachmentEngine.h"
#include "AttachmentState.h"
#include "DirectoryServerOptions.h"
#include "FullDiskFixture.h"
#include "Handler.h"
#include "HandlerFixture.h"
#include "NetworkMessageStatistician.h"
#include "RequestHandlerFactory.h"
#include "RoomType.h"
#include "ServerErrorEvent.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "UnreadableTable.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"
#include "diagnostics/ClearStorageCacheRequest.h"
#include "diagnostics/server_health/ServerHealthRequest.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/HandshakeResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "invitations/SendInviteRequest.h"
#include "room/ClonePublicRoomRequest.h"
#include "room/CreatePublicRoomRequest.h"
#include "room/DeleteRoomRequest.h"
#include "user/create/CreateUserRequest.h"
#include "user_to_room_relation/UsersToRoomsChartRequest.h"

#include <QSemaphore>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QThreadPool>
#include <QTimer>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

// Answers twice.
class HastyHandler : public AsynchronousHandler<DeleteRoomRequest, DeleteRoomResponse> {
    // The first answer has no error and the second has one, so the error text tells which of them
    // got through.
    void start() override {
        finalize(answer());
        finalize(failure(u"second"_s));
    }
};

// Its storage fails while it waits.
class UnluckyHandler : public AsynchronousHandler<DeleteRoomRequest, DeleteRoomResponse> {
    // The exception is thrown from the event loop, after start() has returned, so nothing around
    // the call of start() could catch it. guarded() has to turn it into the failed() signal.
    void start() override {
        QTimer::singleShot(0, this, guarded([] { throw std::runtime_error("disk is full"); }));
    }
};

// Has the pool make its answer.
class ThoroughHandler : public AsynchronousHandler<DeleteRoomRequest, DeleteRoomResponse> {
    void start() override {
        finalizeFromThreadPool([this] {
            // Set inside the function given to the pool, so it stays false when the pool never
            // gets to make the answer.
            hasMadeAnswer = true;
            return answer();
        });
    }

public:
    // Static because the handler is gone by the time the test looks, and atomic because a pool
    // thread writes what the test's thread reads.
    inline static std::atomic<bool> hasMadeAnswer;
};

// Has the pool make its answer, the first of all when the others are ready.
class TardyHandler : public AsynchronousHandler<DeleteRoomRequest, DeleteRoomResponse> {
    void start() override {
        finalizeFromThreadPool([this] {
            // Request 1 holds its pool thread until the test releases the semaphore, while the
            // others return their answers at once.
            if (m_request.requestId() == 1)
                firstMayEnd.acquire();
            return answer();
        });
    }

public:
    // Starts with nothing to acquire, so the first request blocks until a release().
    inline static QSemaphore firstMayEnd{0};
};

// Gives the kind of message and its error as one text; a success ends after the colon, as in
// "HandshakeResponse: ". The event is looked for first, and the cast behind it is unchecked, so
// callers may pass only that event or a response.
QString summary(const NetworkMessage& message) {
    if (const auto* event = dynamic_cast<const ServerErrorEvent*>(&message))
        return "ServerErrorEvent: "_L1 + event->explanation();
    return message.type().name() + ": "_L1 + static_cast<const Response&>(message).error().errorText();
}

} // namespace

// Makes the pointer usable as a column of test data. The macro has to stand outside of any
// namespace.
Q_DECLARE_METATYPE(QSharedPointer<NetworkMessage>)

class NetworkMessageProcessorTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Holds in both directions: a request without a handler fails unless it is listed, and a
    // listed one fails as soon as it gets a handler. Whoever adds such a handler must also take
    // its type off the list.
    void everyRequestHasAHandler() {
        using Type = NetworkMessageType;
        // The ping travels over UDP; the others aren't served yet.
        const FlatSet<qint16> unserved{Type::UdpPingRequest,
                                       Type::SendInviteRequest,
                                       Type::AcceptInviteRequest,
                                       Type::DeclineInviteRequest,
                                       Type::TelemetrySnapshotsRequest,
                                       Type::SetTelemetryEventsEnabledRequest};
        for (const qint16 number : Type::all()) {
            const Type type = Type::fromInt(number);
            // A handler may be in either table, and a result whose create is null counts as not
            // found.
            const bool isServed = RequestHandlerFactory::findStateless(type).create ||
                                  RequestHandlerFactory::findStateful(type).create;
            // Types whose names don't end in "Request" pass without a look at the tables.
            QVERIFY2(!type.name().endsWith("Request"_L1) || isServed != unserved.contains(number),
                     qPrintable("Is the handler in a table of RequestHandlerFactory? "_L1 + type.name()));
        }
    }

    void answersEveryMessage_data() {
        QTest::addColumn<bool>("isLoggedIn");
        QTest::addColumn<QSharedPointer<NetworkMessage>>("message");
        QTest::addColumn<QString>("answer");
        // The messages are mostly temporaries that end with the call, so the row keeps a clone.
        const auto row = [](const char* name, bool isLoggedIn, const NetworkMessage& message,
                            const QString& answer) {
            QTest::newRow(name) << isLoggedIn << QSharedPointer<NetworkMessage>(message.clone()) << answer;
        };
        const DeleteRoomRequest deletion(7, 1);
        const HandshakeResponse foreign(7, ResponseError(), 21, 21, HostPort(), "id"_ba, {});
        // A short message is repeated in full in the refusal; compare the long ones at the end.
        row("before log-in", false, deletion,
            "ServerErrorEvent: You need to login first to perform this action: "_L1 + deletion.toString());
        row("handshake before log-in", false, HandshakeRequest(7, 21, HostPort(), {}),
            u"HandshakeResponse: "_s);
        row("handshake after it", true, HandshakeRequest(7, 21, HostPort(), {}), u"HandshakeResponse: "_s);
        row("granted", true, CreatePublicRoomRequest(7, u"room"_s), u"CreatePublicRoomResponse: "_s);
        // Ann has id 1 and isn't in room 1, which answersEveryMessage creates for bob alone. This
        // denial arrives in the request's own response, while the one for cloning below arrives as
        // a ServerErrorEvent.
        row("denied in the response", true, deletion,
            u"DeleteRoomResponse: Permission denied: UserToRoomRelation not found by userId=1 and roomId=1."_s);
        row("denied without a response", true, ClonePublicRoomRequest(7, 99, u"room"_s),
            u"ServerErrorEvent: Permission denied: Room not found by roomId=99."_s);
        row("for administrators", true, CreateUserRequest(7, u"eve"_s, u"password"_s, {}),
            u"ServerErrorEvent: Permission denied: Admin rights required."_s);
        row("without a handler", true, SendInviteRequest(7, 1, 2),
            u"ServerErrorEvent: Unhandled case: 248"_s);
        row("not for servers", true, foreign,
            "ServerErrorEvent: Permission denied: PermissionManager: Unexpected NetworkMessage: "_L1 +
                foreign.toString() + u'.');
        // For a long message the refusal gives the type and size in place of the content: 5005
        // bytes for these 5000 characters.
        const ServerErrorEvent longMessage(QString(5000, u'x'));
        row("long, before log-in", false, longMessage,
            u"ServerErrorEvent: You need to login first to perform this action: "
            "ServerErrorEvent[5005 bytes]"_s);
        row("long, denied", true, longMessage,
            u"ServerErrorEvent: Permission denied: PermissionManager: Unexpected NetworkMessage: "
            "ServerErrorEvent[5005 bytes]."_s);
    }
    void answersEveryMessage() {
        QFETCH(bool, isLoggedIn);
        QFETCH(QSharedPointer<NetworkMessage>, message);
        QFETCH(QString, answer);
        const LogCapture log;
        HandlerFixture server;
        // The rows rely on these ids: ann is user 1, bob is user 2 and the only room is room 1.
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        server.engine.addRoom(RoomType::Public, {bob});
        // Without a session the client counts as not logged in.
        ClientFixture client(server.get(), isLoggedIn ? server.addSession(ann) : nullptr);

        const QSignalSpy served(server.get(), &HalcorServer::networkMessage);
        client.send(*message);
        // Waits until the server has received the message, so that a missing answer isn't merely
        // one that was asked for too early.
        QTRY_COMPARE(served.size(), 1);
        const auto answers = client.takeMessages();
        QCOMPARE(answers.size(), 1);
        QCOMPARE(summary(*answers.first()), answer);
        // A response must carry the id of its request, which is 7 in the rows; the error event
        // isn't tied to one.
        if (answers.first()->isResponse())
            QCOMPARE(static_cast<const Response&>(*answers.first()).requestId(), 7);
    }

    void answersWhenTheDiskIsFull() {
        const QTemporaryDir directory;
        HalcorServerConfig config;
        config.attachmentsDirPath = directory.path();
        HandlerFixture server(config, EngineFixture::InFile);
        const qint64 ann = server.engine.addUser(u"ann"_s, true);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann});
        const qint64 attachmentId = server.engine.addAttachment(server.engine.addTextMessage(ann, roomId));
        // Puts the attachment in the middle of an upload, the state that the chunk sent at the end
        // needs.
        server.engine->attachmentEngine()->updateAttachmentState(
            attachmentId, AttachmentState::UploadFromClientToServerInProgress);
        ClientFixture client(server.get(), server.addSession(ann));
        LogCapture log;
        // Made only after user, room and attachment are stored, as writes to these two tables are
        // meant to fail from here on.
        const FullDiskFixture disk(server.engine, {u"ROOM"_s, u"ATTACHMENT"_s});

        // Without the events that a half done deletion and its end bring along.
        const auto answersTo = [&client](const Request& request) {
            client.send(request);
            QTest::qWait(300); // for a second one as well
            QStringList answers;
            for (const auto& message : client.takeMessages()) {
                // A chunk's response states its error in a field of its own, so it is read from
                // there instead of through summary().
                if (const auto* chunk = dynamic_cast<const AppendAttachmentChunkResponse*>(message.get()))
                    answers << chunk->chunkError().name();
                else if (message->isResponse() || message->type() == ServerErrorEvent(QString()).type())
                    answers << summary(*message);
            }
            return answers;
        };
        // The client gets this general text and no details of the storage failure. Deleting
        // reports it in its response and creating an attachment in an event.
        const QString reason = u"The server cannot do this at the moment. Please try again later."_s;
        QCOMPARE(answersTo(DeleteRoomRequest(7, roomId)), QStringList("DeleteRoomResponse: "_L1 + reason));
        QCOMPARE(answersTo(CreateAttachmentRequest(7, roomId, 1, u"file"_s, 5)),
                 QStringList("ServerErrorEvent: "_L1 + reason));
        // A chunk at the wrong place fails the upload, and that cannot be stored.
        QCOMPARE(answersTo(AppendAttachmentChunkRequest(7, attachmentId, 3, "ab"_ba)),
                 QStringList(u"WrongChunkOffsetError"_s));
    }

    void answersALogInThatCannotBeRead() {
        HandlerFixture server({}, EngineFixture::InFile);
        // The directory options have to be stored while the tables can still be read, so this
        // comes before the UnreadableTable.
        server.engine->serverPropertyEngine()->setDirectoryServerOptions(
            DirectoryServerOptions(true, HostPort(u"127.0.0.1"_s, 1), false, QString(), QString(), QString(),
                                   QString(), false, 0, DirectoryFieldMapping()));
        ClientFixture client(server.get());
        const LogCapture log;
        const UnreadableTable table(server.engine, u"USER"_s);
        client.send(LoginRequest(7, u"ann"_s, u"password"_s, ClientType::LinuxDesktop, QString(), true));
        // The list ends with the awaited response, so a size of 1 means that no error event came
        // ahead of it.
        QCOMPARE(client.takeMessagesUntil(NetworkMessageType::LoginResponse).size(), 1);
    }

    void countsRefusedMessagesAsUseOfTheSession() {
        LogCapture log;
        HandlerFixture server;
        UserSession* session = server.addSession(server.engine.addUser(u"ann"_s), ClientType::Web);
        ClientFixture client(server.get(), session);
        const qint64 before = session->expirer()->lastAccessedByClientUtcMillis();
        // The time is kept in milliseconds and must grow strictly below, so the clock needs a
        // moment to move on.
        QTest::qWait(2);
        // There is no room 99, so the request is refused. It must still count as a sign of life
        // from the client and leave a log entry with operation, user and reason.
        client.send(DeleteRoomRequest(1, 99));
        QTRY_VERIFY(session->expirer()->lastAccessedByClientUtcMillis() > before);
        QVERIFY(log.take().contains(
            u"\"Permission denied, operation 'DeleteRoomRequest', user 'ann', denial reason: "
            "'Room not found by roomId=99.'\""_s));
    }

    void countsMessagesWhoseHandlersFail() {
        HalcorServerConfig config;
        // Makes the handling of the request below end in an exception.
        config.freeForGood = [](const auto&) { throw std::bad_alloc(); };
        HandlerFixture server(config);
        ClientFixture client(server.get(), server.addSession(server.engine.addUser(u"admin"_s, true)));
        LogCapture log;
        // Emitted directly instead of sent by the client, and dump() follows without a wait. The
        // message must therefore have been counted by the time the signal returns, in spite of the
        // exception.
        Q_EMIT server->networkMessage(ClearStorageCacheRequest(1), client.connection());
        server.processor()->findChild<NetworkMessageStatistician*>()->dump();
        QVERIFY(!log.take().filter(u"ClearStorageCacheRequest:1:"_s).isEmpty());
    }

    void answersOnce() {
        const HandlerFixture server;
        // The handler deletes itself, which the QPointer shows by turning null.
        const QPointer<RequestHandler> handler =
            createHandler<HastyHandler>(DeleteRoomRequest(7, 1), {.server = server.get()});
        QStringList errors;
        connect(handler, &RequestHandler::responseCreated, this,
                [&errors](const auto& response) { errors.append(response->error().errorText()); });
        handler->startAndDeleteLater();
        // One entry with an empty text: the first answer was passed on and the second, with its
        // error, was dropped. The answer comes during the start, so no waiting is needed; the
        // deletion takes the event loop.
        QCOMPARE(errors, QStringList(QString()));
        QTRY_VERIFY(!handler);
    }

    void tellsOnceOfWhatFailsAfterAWait() {
        const LogCapture log;
        const HandlerFixture server;
        const QPointer<RequestHandler> handler =
            createHandler<UnluckyHandler>(DeleteRoomRequest(7, 1), {.server = server.get()});
        int failureCount = 0;
        connect(handler, &RequestHandler::failed, this, [&failureCount] { ++failureCount; });
        handler->startAndDeleteLater();
        // Counting only after the deletion also catches a second failed() that comes late.
        QTRY_VERIFY(!handler);
        QCOMPARE(failureCount, 1);
    }

    // Runs once with a client that stays and once with one that leaves while the handler's work is
    // still queued. The first run proves that the answer would be made otherwise.
    void makesNoAnswerForWhoeverHasLeft() {
        HandlerFixture server;
        auto* threadPool = server.processor()->findChild<QThreadPool*>(QString(), Qt::FindDirectChildrenOnly);
        // With a single thread, the job that waits for othersAnswer keeps the handler's work in
        // the queue until the test lets it go.
        threadPool->setMaxThreadCount(1);
        for (const bool isLeaving : {false, true}) {
            ClientFixture client(server.get());
            const QByteArray connectionId = client.connection()->connectionId();
            QSemaphore othersAnswer;
            threadPool->start([&othersAnswer] { othersAnswer.acquire(); });
            // Static, so the value from the previous run has to be cleared.
            ThoroughHandler::hasMadeAnswer = false;
            const QPointer<RequestHandler> handler = createHandler<ThoroughHandler>(
                DeleteRoomRequest(7, 1),
                {.server = server.get(), .threadPool = threadPool, .connectionId = connectionId});
            handler->startAndDeleteLater();
            if (isLeaving)
                client.disconnect();
            // For a client that stays this holds at once. For one that leaves it waits until the
            // server has dropped the connection, as releasing the pool earlier could let the
            // answer be made after all.
            const bool isReady = waitUntil([&] { return !client.connection() == isLeaving; });
            // Must come before the QVERIFY: that returns on failure and would destroy the
            // semaphore while the pool thread still waits on it.
            othersAnswer.release();
            QVERIFY(isReady);
            QTRY_VERIFY(!handler);
            QCOMPARE(ThoroughHandler::hasMadeAnswer, !isLeaving);
        }
    }

    void answersInOrderAlsoFromThePool() {
        const HandlerFixture server;
        ClientFixture client(server.get());
        QThreadPool threadPool;
        // One thread for each request, so that 2 and 3 can finish while 1 is held.
        threadPool.setMaxThreadCount(3);
        QList<int> answers;
        for (const int requestId : {1, 2, 3}) {
            RequestHandler* handler = createHandler<TardyHandler>(
                DeleteRoomRequest(requestId, 1), {.server = server.get(),
                                                  .threadPool = &threadPool,
                                                  .connectionId = client.connection()->connectionId()});
            connect(handler, &RequestHandler::responseCreated, this,
                    [&answers](const auto& response) { answers.append(response->requestId()); });
            handler->startAndDeleteLater();
        }
        // Gives the answers to 2 and 3 time to be ready. If they were passed on as they are made,
        // the list would start with 2 or 3 instead of 1.
        QTest::qWait(50);
        TardyHandler::firstMayEnd.release();
        QTRY_COMPARE(answers, QList<int>({1, 2, 3}));
    }

    // Stops the server while two handlers are still at work. Both must be gone when stop()
    // returns, since the last check doesn't wait.
    void leavesNobodyWaitingWhenTheServerEnds() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const ServerHealthRequest health(1);
        const UsersToRoomsChartRequest chart(1, QByteArray());
        QList<QPointer<RequestHandler>> handlers;
        for (const Request* request : std::initializer_list<const Request*>{&health, &chart}) {
            handlers.append(server.processor()->tryCreateRequestHandler(*request, ann, {}));
            handlers.last()->startAndDeleteLater();
        }
        // Both handlers must still exist here; otherwise the check after stop() would prove
        // nothing.
        QCOMPARE(handlers.count(nullptr), 0);
        server.stop();
        QCOMPARE(handlers.count(nullptr), handlers.size());
    }
};

REGISTER_TEST(NetworkMessageProcessorTest)
#include "NetworkMessageProcessorTest.moc"
