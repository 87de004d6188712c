/*
 * Checks who receives screen frames and remote input, and who may be allowed to control a screen.
 * Unlike a fixture made inside each test, the server, rooms and three clients here are members
 * shared by all tests, so changes carry over unless undone. Messages go out through ask or tell,
 * and countAtAll then shows which of the clients got the resulting event.
 */
#include "HandlerFixture.h"
#include "RemoteControlAccessKeeper.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "UserToRoomRelationEngine.h"
#include "diagnostics/SetUserSessionDiagnosticSettingsRequest.h"
#include "screen_sharing_and_remote_control/NotifyScreenSharingFinishedCommand.h"
#include "screen_sharing_and_remote_control/RemoteUserInputEvent.h"
#include "screen_sharing_and_remote_control/SendScreenVideoFrameRequest.h"
#include "screen_sharing_and_remote_control/SetRemoteControlEnabledRequest.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Ann shares the screen of her laptop with Bob; her desktop is logged in too.
class ScreenSharingHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Runs after each test and takes back the diagnostic settings, which would otherwise send the
    // laptop its own frames in later tests.
    void cleanup() { m_laptop->setUserSessionDiagnosticSettings(UserSessionDiagnosticSettings()); }

    void showsTheScreenEverywhereElse() {
        const auto sendFrame = [this] {
            m_server.ask<SendScreenVideoFrameResponse>(SendScreenVideoFrameRequest(1, m_room, "picture"),
                                                       m_ann, m_laptop->userSessionId());
            return countAtAll(u"ScreenVideoFrameEvent"_s);
        };
        // The counts stand for laptop, desktop and Bob. The sending session is left out, but Ann's
        // other session isn't.
        QCOMPARE(sendFrame(), QList<qsizetype>({0, 1, 1}));
        // With the second of the three settings on, the server also returns the frame to the
        // session that sent it.
        m_server.ask<SetUserSessionDiagnosticSettingsResponse>(
            SetUserSessionDiagnosticSettingsRequest(1, UserSessionDiagnosticSettings(false, true, false)),
            m_ann, m_laptop->userSessionId());
        QCOMPARE(sendFrame(), QList<qsizetype>({1, 1, 1}));
    }

    void steersOnlyTheScreenThatAllowsIt() {
        RemoteControlAccessKeeper* keeper = m_laptop->remoteControlAccessKeeper();
        // Access is granted on the laptop's session directly, for both rooms, so the test can
        // withdraw it room by room.
        keeper->setRemoteControlEnabled(m_room, {m_bob});
        keeper->setRemoteControlEnabled(m_otherRoom, {m_bob});
        const auto typeIn = [this](qint64 roomId) {
            tell(&m_bobsClient, RemoteUserInputEvent(roomId, m_bob, m_ann, "input"));
            return countAtAll(u"RemoteUserInputEvent"_s);
        };
        const QList<qsizetype> onTheLaptop{1, 0, 0};
        const QList<qsizetype> nowhere{0, 0, 0};
        // Input addressed to Ann reaches only the session that allowed it, not her desktop.
        QCOMPARE(typeIn(m_room), onTheLaptop);

        // The end of sharing is announced to the others and revokes control in this room alone;
        // the other room goes on working.
        tell(&m_laptopsClient, NotifyScreenSharingFinishedCommand(m_room));
        QCOMPARE(countAtAll(u"ScreenSharingFinishedEvent"_s), QList<qsizetype>({0, 1, 1}));
        QCOMPARE(typeIn(m_room), nowhere);
        QCOMPARE(typeIn(m_otherRoom), onTheLaptop);

        // Nobody turns remote control off here: leaving the room is enough to stop the input. The
        // membership stays deleted for the tests that follow.
        m_server.engine->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(m_ann,
                                                                                               m_otherRoom);
        QCOMPARE(typeIn(m_otherRoom), nowhere);
    }

    void remembersOnlyMembersWhoMayControl() {
        const qint64 eve = m_server.engine.addUser(u"eve"_s);
        const auto allowBobAndEveIn = [&](qint64 roomId) {
            m_server.ask<SetRemoteControlEnabledResponse>(
                SetRemoteControlEnabledRequest(1, roomId, {m_bob, eve}), m_ann, m_laptop->userSessionId());
        };
        const RemoteControlAccessKeeper* keeper = m_laptop->remoteControlAccessKeeper();
        allowBobAndEveIn(m_room);
        QVERIFY(keeper->isRemoteControlEnabledForUserInRoom(m_bob, m_room));
        // Eve is no member of the room, so she is dropped from the list while Bob, named in the
        // same request, is kept.
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(eve, m_room));
        // No room has this id yet. It has to be tried before the next addRoom, which may take it.
        const qint64 noRoom = m_otherRoom + 1;
        allowBobAndEveIn(noRoom);
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(m_bob, noRoom));
        // Here Bob is a member but Ann isn't, so she can't grant control in it.
        const qint64 bobsRoom = m_server.engine.addRoom(RoomType::Public, {m_bob});
        allowBobAndEveIn(bobsRoom);
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(m_bob, bobsRoom));
    }

private:
    // Returns when the message has been served.
    void tell(ClientFixture* client, const NetworkMessage& message) {
        // The spy must exist before the message is sent, or the signal could be missed. Exactly
        // one message may be served meanwhile.
        QSignalSpy served(m_server.get(), &HalcorServer::networkMessage);
        client->send(message);
        QTRY_COMPARE(served.size(), 1);
    }

    QList<qsizetype> countAtAll(const QString& messageName) {
        QList<qsizetype> counts;
        // Taking the names empties each client's list, so a count covers only what came since the
        // last call. The order is the one the expected lists rely on.
        for (ClientFixture* client : {&m_laptopsClient, &m_desktopsClient, &m_bobsClient})
            counts.append(client->takeMessageNames().count(messageName));
        return counts;
    }

    // Members are initialised in this order, and each uses earlier ones: the rooms need the users,
    // the clients need the server and their sessions. Destruction runs backwards, so the clients
    // go before the server.
    HandlerFixture m_server;
    const qint64 m_ann = m_server.engine.addUser(u"ann"_s);
    const qint64 m_bob = m_server.engine.addUser(u"bob"_s);
    const qint64 m_room = m_server.engine.addRoom(RoomType::Public, {m_ann, m_bob});
    const qint64 m_otherRoom = m_server.engine.addRoom(RoomType::Public, {m_ann, m_bob});
    UserSession* const m_laptop = m_server.addSession(m_ann);
    ClientFixture m_laptopsClient{m_server.get(), m_laptop};
    ClientFixture m_desktopsClient{m_server.get(), m_server.addSession(m_ann)};
    ClientFixture m_bobsClient{m_server.get(), m_server.addSession(m_bob)};
};

REGISTER_TEST(ScreenSharingHandlersTest)
#include "ScreenSharingHandlersTest.moc"
