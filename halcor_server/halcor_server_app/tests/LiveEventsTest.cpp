/*
 * Logs several clients in to one running server and checks which live events reach which of them:
 * presence, typing, nudges, calls and ended sessions. initTestCase starts the server and stores
 * the ids of the users and the room, which the tests then share. Each test logs in its own
 * clients, lets one of them act with ask or send, and compares what the clients have received
 * since.
 */
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "TypingStateBroadcast.h"
#include "UserSessionInfo.h"
#include "call/AcceptCallRequest.h"
#include "call/CallEndedEvent.h"
#include "call/EndCallRequest.h"
#include "call/StartCallRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "nudge/SendNudgeRequest.h"
#include "presence_status/PresenceStatusChangedEvent.h"
#include "presence_status/SetIdleStateRequest.h"
#include "user_session/DeleteUserSessionRequest.h"
#include "user_session/UserSessionInfosRequest.h"
#include "user_session/UserSessionInfosResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// What people notice of each other while the real program runs. Ann and Bob share a room;
// Eve is in none.
class LiveEventsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test runs this once before the other slots, so the ids are set by the time a test needs
    // them. Eve's id is not kept, because she is only ever logged in by name.
    void initTestCase() {
        m_server.startWithAdministrator();
        const auto administrator = logIn(u"admin"_s);
        m_ann = administrator->createUser(u"ann"_s);
        m_bob = administrator->createUser(u"bob"_s);
        administrator->createUser(u"eve"_s);
        m_roomId = administrator->createPublicRoom(u"Kitchen"_s, {m_ann, m_bob});
    }

    void showsWhoIsThere() {
        const auto ann = logIn(u"ann"_s);
        // Waits until at least one presence of Bob has come and joins all that came with it. Two
        // changes at once would give "Available, Away" and fail the comparison, so an unwanted
        // event can't hide behind the wanted one. Events without Bob are skipped and the wait
        // starts again.
        const auto bobsNextPresence = [&] {
            QStringList names;
            while (names.isEmpty()) {
                ann->waitForMessage(NetworkMessageType::PresenceStatusChangedEvent);
                for (const ProtocolClient::Message& message : ann->takeMessages()) {
                    const auto* event = dynamic_cast<const PresenceStatusChangedEvent*>(message.get());
                    if (event && event->presenceStatuses().contains(m_bob))
                        names.append(event->presenceStatuses().value(m_bob).name());
                }
            }
            return names.join(u", "_s);
        };
        const auto setIdle = [](const auto& client, bool isIdle) {
            client->template ask<SetIdleStateResponse>(SetIdleStateRequest(Request::nextRequestId(), isIdle));
        };

        auto desktop = logIn(u"bob"_s);
        QCOMPARE(bobsNextPresence(), u"Available"_s);
        // Neither a second log-in nor a single idle device may change what Ann sees. An event for
        // one of them would turn up in the next result, which has to be exactly "Away".
        auto laptop = logIn(u"bob"_s);
        setIdle(desktop, true);
        setIdle(laptop, true);
        QCOMPARE(bobsNextPresence(), u"Away"_s);
        // One active device is enough to make Bob available, although the laptop is still idle.
        setIdle(desktop, false);
        QCOMPARE(bobsNextPresence(), u"Available"_s);
        laptop.reset();
        // The laptop's session has to be gone before the desktop leaves. If the desktop's end were
        // handled first, Bob would be left with an idle laptop and Ann could be told "Away" before
        // "Offline".
        desktop->waitForMessage(NetworkMessageType::UserSessionDeletedEvent);
        desktop.reset();
        QCOMPARE(bobsNextPresence(), u"Offline"_s);
    }

    void passesOnTypingAndNudges() {
        const auto ann = logIn(u"ann"_s);
        const auto bob = logIn(u"bob"_s);
        const auto eve = logIn(u"eve"_s);
        // The first round sends Ann's id over Bob's connection, the second Bob's own id. Only the
        // second may be passed on.
        for (const qint64 userId : {m_ann, m_bob}) // nobody types in another's name
            bob->send(TypingStateBroadcast(userId, m_roomId, true, -1, -1));
        bob->ask<SendNudgeResponse>(SendNudgeRequest(Request::nextRequestId(), m_roomId, {m_ann}));

        const auto events = [](const auto& client) {
            return messagesOf({NetworkMessageType::TypingStateBroadcast, NetworkMessageType::NudgeEvent},
                              client);
        };
        const QList<ProtocolClient::Message> annsEvents = events(ann);
        // One typing state and one nudge. Had the typing state in Ann's name got through as well,
        // there would be three.
        QCOMPARE(annsEvents.size(), 2);
        // The typing state was sent before the nudge and so has to come first. The cast gives null
        // for any other type, which is checked before the pointer is used.
        const auto* typing = dynamic_cast<const TypingStateBroadcast*>(annsEvents.first().get());
        QVERIFY(typing);
        QCOMPARE(typing->userId(), m_bob);
        // Bob caused both events and gets neither of them back.
        QVERIFY(events(bob).isEmpty());
        QVERIFY(events(eve).isEmpty());
    }

    void connectsACall() {
        const auto ann = logIn(u"ann"_s);
        const auto desktop = logIn(u"bob"_s);
        const auto laptop = logIn(u"bob"_s);
        const auto eve = logIn(u"eve"_s);
        // Puts into one string what each client got since the last call, in the order Ann,
        // desktop, laptop, Eve. A bar separates the clients and a plus the events of one client,
        // so "|IncomingCallEvent|IncomingCallEvent|" means that only Bob's two devices ring.
        const auto events = [&] {
            QStringList names;
            for (const auto* client : {&ann, &desktop, &laptop, &eve}) {
                QStringList clientsNames;
                for (const ProtocolClient::Message& message :
                     messagesOf({NetworkMessageType::IncomingCallEvent, NetworkMessageType::CallAcceptedEvent,
                                 NetworkMessageType::CallEndedEvent},
                                *client))
                    clientsNames.append(message->type().name());
                names.append(clientsNames.join(u'+'));
            }
            return names.join(u'|');
        };
        // Ann started the call, so her id is passed whichever client asks for its end.
        const auto end = [&](const auto& client) {
            client->template ask<EndCallResponse>(EndCallRequest(
                Request::nextRequestId(), m_roomId, m_ann, CallEndReason(CallEndReason::CallCompleted)));
        };

        ann->ask<StartCallResponse>(StartCallRequest(Request::nextRequestId(), m_roomId, {m_bob}));
        QCOMPARE(events(), u"|IncomingCallEvent|IncomingCallEvent|"_s);
        laptop->ask<AcceptCallResponse>(AcceptCallRequest(Request::nextRequestId(), m_roomId, m_ann));
        // The laptop has accepted by its own request and gets no event. Bob's other device does,
        // and so learns that the call was taken elsewhere.
        QCOMPARE(events(), u"CallAcceptedEvent|CallAcceptedEvent||"_s);
        // Eve is not in the room, so her request must not touch the call. That it still goes on is
        // shown by the next step, where Ann's request does end it for everyone in it.
        end(eve);
        QCOMPARE(events(), u"|||"_s);
        end(ann);
        QCOMPARE(events(), u"CallEndedEvent|CallEndedEvent|CallEndedEvent|"_s);
    }

    void endsASessionFromAnotherDevice() {
        const auto lost = logIn(u"ann"_s);
        const auto kept = logIn(u"ann"_s);
        const auto sessions = [&] {
            return kept
                ->ask<UserSessionInfosResponse>(UserSessionInfosRequest(Request::nextRequestId(), m_ann))
                .userSessionInfos();
        };
        // Each try sends a new request, so the count can fall to two while older sessions
        // disappear.
        QTRY_COMPARE(sessions().size(), 2); // those of the other tests may still be ending
        // The lost client logged in before the kept one, so the last entry has to be its session.
        // With another order the kept client would end its own.
        const QByteArray idHash = sessions().last().userSessionIdHash(); // the oldest
        kept->ask<DeleteUserSessionResponse>(DeleteUserSessionRequest(Request::nextRequestId(), idHash));

        // The connection is taken out of its client to be watched directly. The loop goes on while
        // frames come; after it, isConnected tells a closed connection from a minute that has
        // merely run out.
        const std::unique_ptr<ProtocolConnection> connection = lost->takeConnection();
        const QDeadlineTimer deadline(60'000);
        while (connection->waitForFrames(deadline)) {
        }
        QVERIFY(!connection->isConnected());
        kept->waitForMessage(NetworkMessageType::UserSessionDeletedEvent);
        QCOMPARE(sessions().size(), 1);
    }

private:
    // Has been told of its own log-in.
    std::unique_ptr<ProtocolClient> logIn(const QString& userName) const {
        // What the log-in itself brings is taken and dropped here, so that a test sees only what
        // happens afterwards.
        auto client = m_server.logIn(userName);
        client->takeMessages();
        return client;
    }

    static QList<ProtocolClient::Message> messagesOf(const QList<NetworkMessageType>& types,
                                                     const std::unique_ptr<ProtocolClient>& client) {
        // Takes all messages, not just the wanted ones. Those of other types are dropped and can't
        // be asked for in a later call.
        QList<ProtocolClient::Message> messages = client->takeMessages();
        messages.removeIf(
            [&types](const ProtocolClient::Message& message) { return !types.contains(message->type()); });
        return messages;
    }

    ServerProcess m_server;
    qint64 m_ann = -1;
    qint64 m_bob = -1;
    qint64 m_roomId = -1;
};

REGISTER_TEST(LiveEventsTest)
#include "LiveEventsTest.moc"
