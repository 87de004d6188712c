/*
 * Sends the requests that read and change server-wide settings and compares what a client is shown
 * with what the engine keeps. Each test builds its own HandlerFixture, changes a setting by a
 * request as user 1 and then looks at the result through the engine, through the matching read
 * request, or both. Stored secrets must stay hidden from the reader and survive a change made by
 * someone who never saw them.
 */
#include "DirectoryServerOptions.h"
#include "HandlerFixture.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "TestRegistry.h"
#include "UserSession.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsRequest.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsResponse.h"
#include "permissions/private_room/SetBasicPrivateRoomPermissionsRequest.h"
#include "permissions/public_room/BasicPublicRoomPermissionsRequest.h"
#include "permissions/public_room/BasicPublicRoomPermissionsResponse.h"
#include "permissions/public_room/SetBasicPublicRoomPermissionsRequest.h"
#include "server_property/directory_server_options/DirectoryServerOptionsRequest.h"
#include "server_property/directory_server_options/DirectoryServerOptionsResponse.h"
#include "server_property/directory_server_options/SetDirectoryServerOptionsRequest.h"
#include "server_property/server_id/ResetServerIdRequest.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsRequest.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsResponse.h"
#include "server_property/server_push_notification_options/SetServerPushNotificationOptionsRequest.h"

#include <QPointer>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// Two results differ in nothing but the password, so a test can vary the secret and leave the rest
// alone.
DirectoryServerOptions directoryOptions(const QString& adminPassword) {
    return DirectoryServerOptions(true, HostPort(u"directory"_s, 636), true, u"cn=admin"_s, adminPassword,
                                  u"dc=example"_s, u"uid"_s, false, 60'000, DirectoryFieldMapping());
}

// The private key is the only part that varies, which lets a test compare whole option sets, once
// with and once without the key.
ServerPushNotificationOptions pushOptions(const QString& privateKey) {
    return ServerPushNotificationOptions(true, false, true, false,
                                         CustomPushOptionsForAndroid(u"project"_s, u"app"_s, u"api"_s,
                                                                     u"key id"_s, privateKey,
                                                                     u"a@example.org"_s, u"https://t"_s),
                                         CustomPushOptionsForIOS());
}

} // namespace

class ServerOptionHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The two kinds of options tell "unchanged" from "cleared" in different ways. The directory
    // request carries a flag for it, so its password can be emptied; the push request has none,
    // and there an empty key means that the old one stays.
    void showsNoSecretAndKeepsItUntilItIsChanged() {
        HandlerFixture server;
        ServerPropertyEngine* engine = server.engine->serverPropertyEngine();

        // Sends the change as a client would, but gives the password from the engine, since no
        // response shows it.
        const auto setDirectory = [&](const QString& password, bool isChanged) {
            server.ask<SetDirectoryServerOptionsResponse>(
                SetDirectoryServerOptionsRequest(1, directoryOptions(password), isChanged), 1);
            return engine->directoryServerOptions().adminPassword();
        };
        QCOMPARE(setDirectory(u"secret"_s, true), u"secret"_s);
        // The other fields come back as they were set; only the password is blank.
        const DirectoryServerOptions shown =
            server.ask<DirectoryServerOptionsResponse>(DirectoryServerOptionsRequest(2), 1)
                .directoryServerOptions();
        QCOMPARE(shown.adminDn(), u"cn=admin"_s);
        QCOMPARE(shown.adminPassword(), QString());
        // A client that edits other fields sends back the blank it was shown. With the flag false,
        // "secret" stays; with the flag true, the same blank clears it.
        QCOMPARE(setDirectory(QString(), false), u"secret"_s);
        QCOMPARE(setDirectory(QString(), true), QString());

        const auto setPush = [&](const QString& privateKey) {
            server.ask<SetServerPushNotificationOptionsResponse>(
                SetServerPushNotificationOptionsRequest(3, pushOptions(privateKey)), 1);
            return engine->serverPushNotificationOptions().customPushOptionsForAndroid().privateKey();
        };
        QCOMPARE(setPush(u"key"_s), u"key"_s);
        // Comparing the whole set shows that nothing but the key was left out of the answer.
        QCOMPARE(server.ask<ServerPushNotificationOptionsResponse>(ServerPushNotificationOptionsRequest(4), 1)
                     .serverPushNotificationOptions(),
                 pushOptions(QString()));
        // The blank key leaves "key" in place, and a key that is not empty replaces it.
        QCOMPARE(setPush(QString()), u"key"_s);
        QCOMPARE(setPush(u"another"_s), u"another"_s);
    }

    // The two settings get opposite values, and both are written before either is read. If they
    // shared one place, the second write would show up in the first answer.
    void keepsTheBasicPermissionsOfPublicAndPrivateRoomsApart() {
        HandlerFixture server;
        const RoomPermissions& inPublic = RoomPermissions::allGranted();
        const RoomPermissions& inPrivate = RoomPermissions::allDenied();
        server.ask<SetBasicPublicRoomPermissionsResponse>(SetBasicPublicRoomPermissionsRequest(1, inPublic),
                                                          1);
        server.ask<SetBasicPrivateRoomPermissionsResponse>(
            SetBasicPrivateRoomPermissionsRequest(2, inPrivate), 1);
        QCOMPARE(server.ask<BasicPublicRoomPermissionsResponse>(BasicPublicRoomPermissionsRequest(3), 1)
                     .basicPublicRoomPermissions(),
                 inPublic);
        QCOMPARE(server.ask<BasicPrivateRoomPermissionsResponse>(BasicPrivateRoomPermissionsRequest(4), 1)
                     .basicPrivateRoomPermissions(),
                 inPrivate);
    }

    void aNewServerIdEndsEverySession() {
        HandlerFixture server;
        // Has to be read before the reset, as there is nothing to compare with afterwards.
        const QByteArray before = server.engine->serverPropertyEngine()->serverId();
        // QPointer turns null when the session object is destroyed, so the test can watch for its
        // end without touching a dead object.
        const QPointer<UserSession> phone =
            server.addSession(server.engine.addUser(u"ann"_s), ClientType::Android, u"token"_s);
        server.ask<ResetServerIdResponse>(ResetServerIdRequest(1), 1);
        // The session may still exist when the answer arrives, so the test lets the event loop run
        // until it is gone.
        QTRY_VERIFY(!phone);
        QVERIFY(server.engine->serverPropertyEngine()->serverId() != before);
    }
};

REGISTER_TEST(ServerOptionHandlersTest)
#include "ServerOptionHandlersTest.moc"
