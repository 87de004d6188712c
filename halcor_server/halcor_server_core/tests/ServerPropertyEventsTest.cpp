/*
 * Checks what else happens when server settings, users, rooms or memberships change: who is sent a
 * change event, which phone sessions end, and which user flags and intercom lists are withdrawn. A
 * test builds its own ServerFixture, adds users and sessions, and makes its changes through the
 * engines, as running server code would. Tests that look at messages settle the server and empty
 * the clients' queues first, so that a comparison covers the change just made and not the traffic
 * of connecting. The other tests read the user or session back right after the engine call, so
 * those effects must be complete when the call returns.
 */
#include "DirectoryServerOptions.h"
#include "GlobalPermissions.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomPermissions.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "SmtpServerOptions.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelationEngine.h"
#include "WebClientOptions.h"
#include "server_property/directory_server_options/DirectoryServerOptionsChangedEvent.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsChangedEvent.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class ServerPropertyEventsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Permission changes concern both clients, while mail, web client and directory settings reach
    // the administrator alone. The phone belongs to an ordinary user and stands for everyone else.
    void tellsThoseWhoUseTheSetting() {
        ServerFixture server;
        const qint64 adminId = server.engine.addUser(u"admin"_s, true);
        const qint64 userId = server.engine.addUser(u"ann"_s);
        ClientFixture admin(server.get(), server.addSession(adminId));
        ClientFixture phone(server.get(), server.addSession(userId, ClientType::Android, u"token"_s));
        server.settle();
        admin.takeMessages();
        phone.takeMessages();
        // Puts the administrator's event names left of the bar and the phone's right of it, joined
        // by a plus sign if there are several. Taking also empties both queues, so a result covers
        // what came since the last call. "SmtpServerOptionsChangedEvent|" thus means one event for
        // the administrator and none for the phone.
        const auto takeEvents = [&] {
            return admin.takeMessageNames().join(u'+') + u'|' + phone.takeMessageNames().join(u'+');
        };

        ServerPropertyEngine* engine = server.engine->serverPropertyEngine();
        engine->setBasicGlobalPermissions(GlobalPermissions::allDenied());
        QCOMPARE(takeEvents(), u"BasicGlobalPermissionsChangedEvent|BasicGlobalPermissionsChangedEvent"_s);
        engine->setBasicPublicRoomPermissions(RoomPermissions::allDenied());
        QCOMPARE(takeEvents(),
                 u"BasicPublicRoomPermissionsChangedEvent|BasicPublicRoomPermissionsChangedEvent"_s);
        engine->setBasicPrivateRoomPermissions(RoomPermissions::allDenied());
        QCOMPARE(takeEvents(),
                 u"BasicPrivateRoomPermissionsChangedEvent|BasicPrivateRoomPermissionsChangedEvent"_s);
        engine->setSmtpServerOptions(SmtpServerOptions());
        QCOMPARE(takeEvents(), u"SmtpServerOptionsChangedEvent|"_s);
        engine->setWebClientOptions(WebClientOptions());
        QCOMPARE(takeEvents(), u"WebClientOptionsChangedEvent|"_s);

        // These options hold a password, so here the content of the event matters and not just its
        // name. The administrator must see the DN that was set, but an empty password in place of
        // "secret".
        engine->setDirectoryServerOptions(
            DirectoryServerOptions(true, HostPort(u"ldap"_s, 389), false, u"cn=admin"_s, u"secret"_s,
                                   QString(), QString(), false, 0, DirectoryFieldMapping()));
        const auto messages = admin.takeMessages();
        QCOMPARE(messages.size(), 1);
        // The cast to a reference throws std::bad_cast if the event has another type, so a wrong
        // event cannot pass as empty options. The options are copied out, and the list of messages
        // stays alive meanwhile.
        const DirectoryServerOptions options =
            dynamic_cast<const DirectoryServerOptionsChangedEvent&>(*messages.first())
                .directoryServerOptions();
        QCOMPARE(options.adminDn(), u"cn=admin"_s);
        QCOMPARE(options.adminPassword(), QString());
        QCOMPARE(phone.takeMessageNames(), QStringList());
    }

    // A phone has to hear of a new push project to register with it. The connected one gets the
    // event and keeps its session; the one without a connection cannot be told, so its session has
    // to end.
    void endsPhoneSessionsThatCannotLearnOfTheirNewPushProject() {
        ServerFixture server;
        const qint64 adminId = server.engine.addUser(u"admin"_s, true);
        const qint64 userId = server.engine.addUser(u"ann"_s);
        ClientFixture admin(server.get(), server.addSession(adminId));
        UserSession* session = server.addSession(userId, ClientType::Android, u"token"_s);
        ClientFixture phone(server.get(), session);
        // No ClientFixture is attached to this session, so it exists in the pool without a
        // connection. It is the one expected to disappear below.
        server.addSession(userId, ClientType::Android, u"other token"_s);
        server.settle();
        admin.takeMessages();
        phone.takeMessages();

        ServerPropertyEngine* engine = server.engine->serverPropertyEngine();
        // This change brings no Android project of its own, so the phone hears nothing and both
        // sessions stay. It shows that a change of push options alone is no reason to end a
        // session.
        engine->setServerPushNotificationOptions(
            ServerPushNotificationOptions(true, false, false, false, {}, {}));
        QCOMPARE(phone.takeMessageNames(), QStringList());
        QCOMPARE(server->userSessionPool()->userSessionsByUserId(userId).size(), 2);
        // Throws away what the first change sent to the administrator; otherwise the count of one
        // below would include it.
        admin.takeMessages();

        const CustomPushOptionsForAndroid project(u"project"_s, u"application"_s, u"key"_s, QString(),
                                                  u"secret"_s, QString(), QString());
        // Now the third flag is on and a project is given, which is what makes the phone's present
        // registration outdated.
        engine->setServerPushNotificationOptions(
            ServerPushNotificationOptions(true, false, true, false, project, {}));
        QCOMPARE(phone.takeMessageNames(), QStringList(u"FirebaseOptionsChangedEvent"_s));
        // Comparing with the list and not with its size also proves which of the two sessions
        // survived. The check is repeated for a while because the other session need not be gone
        // at once.
        QTRY_COMPARE(server->userSessionPool()->userSessionsByUserId(userId), QList{session});
        const auto messages = admin.takeMessages();
        QCOMPARE(messages.size(), 1);
        const auto& options =
            dynamic_cast<const ServerPushNotificationOptionsChangedEvent&>(*messages.first())
                .serverPushNotificationOptions();
        // The project id reaches the administrator, but the private key is left empty in the
        // event, like the directory password in the test above.
        QCOMPARE(options.customPushOptionsForAndroid().projectId(), u"project"_s);
        QCOMPARE(options.customPushOptionsForAndroid().privateKey(), QString());
    }

    // Someone who must change the password but may not do so could not comply, so denying
    // CanChangePassword clears the flag. Denying another permission must leave it alone.
    void dropsForcedPasswordChangesWhenNobodyMayChangePasswords() {
        ServerFixture server;
        UserEngine* engine = server.engine->userEngine();
        const qint64 userId = server.engine.addUser(u"ann"_s);
        const auto isForced = [&] {
            return engine->findUserByUserId(userId).properties().isUserForcedToChangeItsPassword();
        };
        // The user and its properties are changed as local copies here, so both have to be put
        // back: the properties into the user, and the user into the engine. Without updateUser the
        // flag would not be set.
        const auto force = [&] {
            User user = engine->findUserByUserId(userId);
            UserProperties properties = user.properties();
            properties.setUserForcedToChangeItsPassword(true);
            user.setProperties(properties);
            engine->updateUser(user);
        };
        // Starts from the permissions now in force and changes one of them, so earlier denials
        // stay in place. Starting from a fresh object would change several at once and blur which
        // one caused the effect.
        const auto setState = [&](GlobalPermission::Value permission, const PermissionState& state) {
            GlobalPermissions permissions = server.engine->serverPropertyEngine()->basicGlobalPermissions();
            permissions.setState(permission, state);
            server.engine->serverPropertyEngine()->setBasicGlobalPermissions(permissions);
        };
        force();
        setState(GlobalPermission::CanCreatePublicRoom, PermissionState::Denied);
        QVERIFY(isForced());
        setState(GlobalPermission::CanChangePassword, PermissionState::Denied);
        QVERIFY(!isForced());
        // CanChangePassword is still denied when the flag is set again, yet the flag survives the
        // next two changes. What clears it is the change to denied, not the denied state being
        // found during some later update.
        force();
        setState(GlobalPermission::CanCreatePublicRoom, PermissionState::Granted);
        setState(GlobalPermission::CanChangePassword, PermissionState::Granted);
        QVERIFY(isForced());
    }

    // Withdraws the right to the intercom in three ways, one after the other: server-wide, for one
    // room, and by ending the membership. After each step the summary must have lost exactly the
    // entries that are no longer allowed.
    void takesTheIntercomFromSessionsThatMayNoLongerUseIt() {
        ServerFixture server;
        const qint64 userId = server.engine.addUser(u"ann"_s);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {userId});
        UserSession* session = server.addSession(userId);
        // The same room stands in all four lists, so a comparison shows which list a denial
        // empties.
        const UserIntercomSummary everything(userId, {roomId}, {roomId}, {roomId}, {roomId});
        session->setUserIntercomSummary(everything);
        RoomPermissions permissions = server.engine->serverPropertyEngine()->basicPublicRoomPermissions();
        permissions.setState(RoomPermission::CanSendNudge, PermissionState::Denied);
        server.engine->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions);
        QCOMPARE(session->userIntercomSummary(), everything);
        // The same object is used again, so CanSendNudge stays denied as well. Denying
        // CanIntercomListen empties the first list and leaves the other three.
        permissions.setState(RoomPermission::CanIntercomListen, PermissionState::Denied);
        server.engine->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions);
        QCOMPARE(session->userIntercomSummary(),
                 UserIntercomSummary(userId, {}, {roomId}, {roomId}, {roomId}));

        Room room = server.engine->roomEngine()->findRoomByRoomId(roomId);
        RoomProperties properties = room.properties();
        RoomPermissions roomPermissions;
        // This denial applies to the one room and comes on top of the server-wide one. It empties
        // the third list, while the first stays empty from before.
        roomPermissions.setState(RoomPermission::CanIntercomWatchVideo, PermissionState::Denied);
        properties.setSpecificRoomPermissions(roomPermissions);
        room.setProperties(properties);
        server.engine->roomEngine()->updateRoom(room);
        QCOMPARE(session->userIntercomSummary(), UserIntercomSummary(userId, {}, {roomId}, {}, {roomId}));

        // Without the membership no intercom right is left in the room, so the two remaining lists
        // lose it too.
        server.engine->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(userId, roomId);
        QCOMPARE(session->userIntercomSummary(), UserIntercomSummary(userId, {}, {}, {}, {}));
    }

    // An administrator may talk although CanIntercomTalk is denied for everyone, so losing that
    // role must shorten the summary of a running session.
    void takesTheIntercomFromFormerAdministrators() {
        ServerFixture server;
        const qint64 userId = server.engine.addUser(u"ann"_s, true);
        const qint64 roomId = server.engine.addRoom(RoomType::Public, {userId});
        RoomPermissions permissions = server.engine->serverPropertyEngine()->basicPublicRoomPermissions();
        permissions.setState(RoomPermission::CanIntercomTalk, PermissionState::Denied);
        // The denial comes before the session and its summary exist, so the later loss can be due
        // to nothing but the update of the user.
        server.engine->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions);
        UserSession* session = server.addSession(userId);
        session->setUserIntercomSummary(UserIntercomSummary(userId, {roomId}, {roomId}, {}, {}));

        User user = server.engine->userEngine()->findUserByUserId(userId);
        user.setAdmin(false);
        server.engine->userEngine()->updateUser(user);
        // The second list, for talking, is emptied; the first stays, since listening was not
        // denied.
        QCOMPARE(session->userIntercomSummary(), UserIntercomSummary(userId, {roomId}, {}, {}, {}));
    }
};

REGISTER_TEST(ServerPropertyEventsTest)
#include "ServerPropertyEventsTest.moc"
