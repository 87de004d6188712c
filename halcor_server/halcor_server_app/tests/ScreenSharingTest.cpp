/*
 * Checks who receives the frames of a shared screen and whose remote input reaches the one who
 * shares it. initTestCase logs in five clients once, and they stay connected for both tests, so
 * messages and room membership carry over from step to step. The administrator sets up the users
 * and later changes who is in the room, while Eve plays the outsider.
 */
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "handshake_login_logout/LoginResponse.h"
#include "screen_sharing_and_remote_control/KeyFrameForScreenSharingRequiredRequest.h"
#include "screen_sharing_and_remote_control/NotifyScreenSharingFinishedCommand.h"
#include "screen_sharing_and_remote_control/RemoteControlEnabledEvent.h"
#include "screen_sharing_and_remote_control/RemoteUserInputEvent.h"
#include "screen_sharing_and_remote_control/ScreenVideoFrameEvent.h"
#include "screen_sharing_and_remote_control/SendScreenVideoFrameRequest.h"
#include "screen_sharing_and_remote_control/SetRemoteControlEnabledRequest.h"
#include "user_to_room_relation/AddUserToPublicRoomRequest.h"
#include "user_to_room_relation/RemoveUserFromPublicRoomRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Ann shows her screen to Bob and Cid through the real program, and lets Bob control it.
class ScreenSharingTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() {
        m_server.startWithAdministrator();
        m_administrator = m_server.logIn(u"admin"_s);
        m_annId = m_administrator->createUser(u"ann"_s);
        m_bobId = m_administrator->createUser(u"bob"_s);
        m_cidId = m_administrator->createUser(u"cid"_s);
        m_administrator->createUser(u"eve"_s);
        m_roomId = m_administrator->createPublicRoom(u"Kitchen"_s, {m_annId, m_bobId, m_cidId});
        m_ann = m_server.logIn(u"ann"_s);
        m_bob = m_server.logIn(u"bob"_s);
        m_cid = m_server.logIn(u"cid"_s);
        m_eve = m_server.logIn(u"eve"_s);
    }

    void showsTheScreenToTheRoom() {
        m_ann->ask<SendScreenVideoFrameResponse>(
            SendScreenVideoFrameRequest(Request::nextRequestId(), m_roomId, "picture"_ba));
        // Eve's frame has to be refused with an error. That it was not passed on either is shown
        // below, where each viewer has exactly one frame, Ann's.
        QVERIFY(m_eve
                    ->ask<SendScreenVideoFrameResponse>(
                        SendScreenVideoFrameRequest(Request::nextRequestId(), m_roomId, "intruder"_ba))
                    .error()
                    .hasError());
        for (const auto* viewer : {&m_bob, &m_cid}) {
            const auto frames = (*viewer)->takeMessagesOfType<ScreenVideoFrameEvent>();
            QCOMPARE(frames.size(), 1);
            QCOMPARE(frames.first()->screenPublisherUserId(), m_annId);
            QCOMPARE(frames.first()->screenVideoFrameData(), "picture"_ba);
        }
        // The one who shares does not get her own picture back.
        QVERIFY(m_ann->takeMessagesOfType<ScreenVideoFrameEvent>().isEmpty());
        QVERIFY(m_eve->takeMessagesOfType<ScreenVideoFrameEvent>().isEmpty());

        // Bob's request names Ann as the one who shares, and it has to arrive at her as an event.
        m_bob->ask<KeyFrameForScreenSharingRequiredResponse>(
            KeyFrameForScreenSharingRequiredRequest(Request::nextRequestId(), m_roomId, m_annId));
        QVERIFY(m_ann->takeMessageNames().contains(u"KeyFrameForScreenSharingRequiredEvent"_s));
    }

    void isControlledByNobodyButTheOneWhoMay() {
        // Sends a click in the name of masterUserId, whoever the sender is, and tells whether Ann
        // got it. The sender's own messages are taken and dropped on the way.
        const auto reachesAnn = [this](const auto& sender, qint64 masterUserId) {
            sender->send(RemoteUserInputEvent(m_roomId, masterUserId, m_annId, "click"_ba));
            sender->takeMessages();
            return !m_ann->takeMessagesOfType<RemoteUserInputEvent>().isEmpty();
        };
        // Being in the room is not enough: Ann has allowed nobody yet.
        QVERIFY(!reachesAnn(m_bob, m_bobId));
        allowBob();
        // Has to be read before Bob sends his next click, since reachesAnn drops his messages.
        const auto news = m_bob->takeMessagesOfType<RemoteControlEnabledEvent>();
        QCOMPARE(news.size(), 1);
        QCOMPARE(news.first()->allowerUserId(), m_annId);
        QVERIFY(reachesAnn(m_bob, m_bobId));
        QVERIFY(!reachesAnn(m_cid, m_cidId));
        // Cid now uses Bob's id. This shows that the real sender counts and not just the id in the
        // message.
        QVERIFY(!reachesAnn(m_cid, m_bobId));

        // Bob loses control together with his place in the room.
        m_administrator->ask<RemoveUserFromPublicRoomResponse>(
            RemoveUserFromPublicRoomRequest(Request::nextRequestId(), m_bobId, m_roomId));
        QVERIFY(!reachesAnn(m_bob, m_bobId));
        m_administrator->ask<AddUserToPublicRoomResponse>(
            AddUserToPublicRoomRequest(Request::nextRequestId(), m_bobId, m_roomId));

        // Bob is allowed again so that the end of the sharing can be tested from a state in which
        // his clicks do arrive.
        allowBob();
        QVERIFY(reachesAnn(m_bob, m_bobId));
        m_ann->send(NotifyScreenSharingFinishedCommand(m_roomId));
        m_ann->takeMessages();
        QVERIFY(m_cid->takeMessageNames().contains(u"ScreenSharingFinishedEvent"_s));
        // Bob is still in the room here, so it is the end of the sharing that stops him.
        QVERIFY(!reachesAnn(m_bob, m_bobId));
    }

private:
    void allowBob() const {
        m_ann->ask<SetRemoteControlEnabledResponse>(
            SetRemoteControlEnabledRequest(Request::nextRequestId(), m_roomId, {m_bobId}));
    }

    ServerProcess m_server;
    qint64 m_annId = -1;
    qint64 m_bobId = -1;
    qint64 m_cidId = -1;
    qint64 m_roomId = -1;
    // The clients are declared after the server, so they are destroyed before it.
    std::unique_ptr<ProtocolClient> m_administrator;
    std::unique_ptr<ProtocolClient> m_ann;
    std::unique_ptr<ProtocolClient> m_bob;
    std::unique_ptr<ProtocolClient> m_cid;
    std::unique_ptr<ProtocolClient> m_eve;
};

REGISTER_TEST(ScreenSharingTest)
#include "ScreenSharingTest.moc"
