/*
 * Starts calls over a client connection and checks what the caller is told and what reaches the
 * callee. The helper sends one request and gathers answers until the response arrives; the
 * callee's messages are read afterwards. Whatever the sessions received on connecting is taken out
 * first, so that later counts hold only what the call caused.
 */
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "call/CallEndedEvent.h"
#include "call/IncomingCallEvent.h"
#include "call/StartCallRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class CallHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tellsTheCallerWhoCannotBeCalled() {
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        const qint64 bob = server.engine.addUser(u"bob"_s);
        const qint64 absent = server.engine.addUser(u"dan"_s);
        const qint64 stranger = server.engine.addUser(u"eve"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {ann, bob, absent});
        server.settle();
        ClientFixture caller(server.get(), server.addSession(ann));
        ClientFixture callee(server.get(), server.addSession(bob));
        QTest::qWait(0);
        callee.takeMessages();
        caller.takeMessages();

        const auto call = [&](const FlatSet<qint64>& userIds) {
            caller.send(StartCallRequest(7, roomId, userIds));
            QStringList answers;
            const bool isAnswered = QTest::qWaitFor([&] {
                for (const auto& message : caller.takeMessages()) {
                    if (const auto* ended = dynamic_cast<const CallEndedEvent*>(message.get()))
                        answers.append(
                            u"%1 %2"_s.arg(ended->callEnderUserId()).arg(ended->callEndReason().name()));
                    else
                        answers.append(message->type().name());
                }
                return answers.contains(u"StartCallResponse"_s);
            });
            // A timeout gives an empty list, so that a partial answer can't pass for a complete
            // one.
            return isAnswered ? answers : QStringList();
        };
        // Ann can't call herself and eve is not in the room, so both are wrong callees. Dan is a
        // member without a session. Bob gets no ended event because he is the one who rings.
        QCOMPARE(call({ann, bob, absent, stranger}),
                 QStringList({u"%1 CalleeIsWrongError"_s.arg(ann), u"%1 CalleeIsWrongError"_s.arg(stranger),
                              u"%1 CalleeIsNotLoggedInError"_s.arg(absent), u"StartCallResponse"_s}));
        const auto rings = callee.takeMessages();
        QCOMPARE(rings.size(), 1);
        const auto* ring = dynamic_cast<const IncomingCallEvent*>(rings.first().get());
        QVERIFY(ring);
        QCOMPARE(ring->callerUserId(), ann);
        QCOMPARE(ring->roomId(), roomId);

        // None of these 100,000 ids belongs to a user, yet the caller gets only 100 messages
        // besides the response.
        FlatSet<qint64> nobody;
        for (qint64 userId = 1000; userId < 101'000; ++userId)
            nobody.insert(userId);
        QCOMPARE(call(nobody).size(), 101);
    }
};

REGISTER_TEST(CallHandlersTest)
#include "CallHandlersTest.moc"
