/*
 * Checks who is told when a user lets others control their screen in a room, and when that
 * permission ends. The keeper of a session holds the permissions; the tests change them through
 * it, or indirectly by ending sessions and memberships, and compare the events at the clients with
 * the keeper's answers. An event with an empty list tells its receiver that control is withdrawn.
 */
#include "RemoteControlAccessKeeper.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "UserToRoomRelationEngine.h"
#include "screen_sharing_and_remote_control/RemoteControlEnabledEvent.h"

using namespace Qt::StringLiterals;
using client_server_protocol::RemoteControlEnabledEvent;

namespace {

// Who may control whose screen, a line for each event: "1 in 10: 2, 3".
QStringList takeNews(ClientFixture* client) {
    // Lines keep the order in which the events arrived. A withdrawal names nobody and so ends with
    // the space after the colon, as in "1 in 10: ".
    QStringList lines;
    for (const auto& message : client->takeMessages()) {
        const auto* event = dynamic_cast<const RemoteControlEnabledEvent*>(message.get());
        if (!event)
            continue; // keys come in their own time
        QStringList userIds;
        for (const qint64 userId : event->enabledUserIds())
            userIds.append(QString::number(userId));
        lines.append(
            u"%1 in %2: %3"_s.arg(event->allowerUserId()).arg(event->roomId()).arg(userIds.join(u", "_s)));
    }
    return lines;
}

} // namespace

class RemoteControlAccessKeeperTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void tellsWhoGainsAndWhoLosesControl() {
        ServerFixture server;
        ClientFixture owner(server.get(), server.addSession(1));
        ClientFixture second(server.get(), server.addSession(2));
        ClientFixture third(server.get(), server.addSession(3));
        ClientFixture fourth(server.get(), server.addSession(4));
        // This is a further session of user 1, not the one of the owner's client. That client
        // hears nothing throughout, so its place stays empty.
        RemoteControlAccessKeeper* keeper = server.addSession(1)->remoteControlAccessKeeper();
        const auto takeAllNews = [&] {
            return QList{takeNews(&owner), takeNews(&second), takeNews(&third), takeNews(&fourth)};
        };

        keeper->setRemoteControlEnabled(10, {2, 3});
        // The same set again changes nothing, so users 2 and 3 get one line and not two.
        keeper->setRemoteControlEnabled(10, {2, 3});
        QCOMPARE(takeAllNews(), QList<QStringList>({{}, {u"1 in 10: 2, 3"_s}, {u"1 in 10: 2, 3"_s}, {}}));
        QVERIFY(keeper->isRemoteControlEnabledForUserInRoom(2, 10));
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(4, 10));
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(2, 12));

        // User 2 loses control and gets an empty list. User 3, who keeps it, and user 4, who gains
        // it, get the new list.
        keeper->setRemoteControlEnabled(10, {3, 4});
        QCOMPARE(takeAllNews(),
                 QList<QStringList>({{}, {u"1 in 10: "_s}, {u"1 in 10: 3, 4"_s}, {u"1 in 10: 3, 4"_s}}));
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(2, 10));

        // User 3 hears of both rooms in the order of the calls. Disabling room 10 a second time
        // tells nobody, and user 2 had already lost it. Room 12 stays enabled.
        keeper->setRemoteControlEnabled(12, {3});
        keeper->disableRemoteControlForRoom(10);
        keeper->disableRemoteControlForRoom(10);
        QCOMPARE(takeAllNews(),
                 QList<QStringList>({{}, {}, {u"1 in 12: 3"_s, u"1 in 10: "_s}, {u"1 in 10: "_s}}));
        QVERIFY(keeper->isRemoteControlEnabledForUserInRoom(3, 12));
    }

    void withdrawsEverythingWhenItsOwnerLeaves() {
        ServerFixture server;
        ClientFixture controller(server.get(), server.addSession(2));
        UserSession* owners = server.addSession(1);
        ClientFixture owner(server.get(), owners);
        // Room 12 comes first here, but the withdrawals are expected in ascending order of the
        // rooms: 10, then 12.
        owners->remoteControlAccessKeeper()->setRemoteControlEnabled(12, {2});
        owners->remoteControlAccessKeeper()->setRemoteControlEnabled(10, {2});
        controller.takeMessages();

        // A permission hangs on the session that gave it, so the end of another session of the
        // same user changes nothing.
        delete server.addSession(1);
        QCOMPARE(takeNews(&controller), QStringList());

        // Made before the client disconnects, because the plain pointer dangles once the session
        // is deleted, while this one turns null.
        const QPointer<UserSession> gone = owners;
        owner.disconnect();
        QTRY_VERIFY(!gone);
        QCOMPARE(takeNews(&controller), QStringList({u"1 in 10: "_s, u"1 in 12: "_s}));
    }

    // Whoever comes back has to be allowed again.
    void endsWithTheMembershipOfEitherSide() {
        ServerFixture server;
        const qint64 owner = server.engine.addUser(u"owner"_s);
        const qint64 leaver = server.engine.addUser(u"leaver"_s);
        const qint64 other = server.engine.addUser(u"other"_s);
        const qint64 room = server.engine.addRoom(RoomType::Public, {owner, leaver, other});
        ClientFixture leaversClient(server.get(), server.addSession(leaver));
        ClientFixture othersClient(server.get(), server.addSession(other));
        RemoteControlAccessKeeper* keeper = server.addSession(owner)->remoteControlAccessKeeper();
        keeper->setRemoteControlEnabled(room, {leaver, other});
        takeNews(&leaversClient);
        takeNews(&othersClient);

        // Ends one membership and gives the news of both clients, which makes the order of the two
        // calls below matter.
        const auto leave = [&](qint64 userId) {
            server.engine->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(userId,
                                                                                                 room);
            QCoreApplication::processEvents(); // the others are told a moment later
            return QList{takeNews(&leaversClient), takeNews(&othersClient)};
        };
        const QString news = u"%1 in %2: "_s.arg(owner).arg(room);
        // The one who left gets an empty list, the other one the list that remains.
        QCOMPARE(leave(leaver), QList<QStringList>({{news}, {news + QString::number(other)}}));
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(leaver, room));
        // Without the owner the rest is withdrawn as well. The first to leave has no control to
        // lose and hears nothing.
        QCOMPARE(leave(owner), QList<QStringList>({{}, {news}}));
        QVERIFY(!keeper->isRemoteControlEnabledForUserInRoom(other, room));
    }

    void tellsAllDevicesOfAUserWhoLogsInAgain() {
        ServerFixture server;
        ClientFixture old(server.get(), server.addSession(2));
        RemoteControlAccessKeeper* keeper = server.addSession(1)->remoteControlAccessKeeper();
        keeper->setRemoteControlEnabled(12, {2, 3});
        keeper->setRemoteControlEnabled(10, {2});
        keeper->setRemoteControlEnabled(11, {3});
        old.takeMessages();

        // As a log-in does: the connection follows the session in the same turn.
        ClientFixture unbound(server.get());
        // The news goes out when the event loop runs, and by then the connection has its session.
        // Were events processed between the two steps, it would come too early for this client.
        unbound.connection()->setUserSessionId(server.addSession(2)->userSessionId());
        // Room 11 is missing because it is open to user 3 alone. The rooms come in ascending order
        // although 12 was set first, and the older device hears the same again.
        const QStringList news{u"1 in 10: 2"_s, u"1 in 12: 2, 3"_s};
        QCoreApplication::processEvents();
        QCOMPARE(takeNews(&unbound), news);
        QCOMPARE(takeNews(&old), news);
    }
};

REGISTER_TEST(RemoteControlAccessKeeperTest)
#include "RemoteControlAccessKeeperTest.moc"
