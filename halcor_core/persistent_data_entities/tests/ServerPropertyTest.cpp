/*
 * Checks the server property, which pairs a type number with the bytes of one settings record.
 * Each factory sets both, fromTypeAndData() rebuilds the property from them, and the matching
 * getter turns the bytes back into a record. Asking for a record of another type gives a null or
 * empty one, except for permissions, where everything is then granted.
 */
#include "ServerProperty.h"
#include "DirectoryServerOptions.h"
#include "GlobalPermissions.h"
#include "LogCapture.h"
#include "RoomPermissions.h"
#include "SelfSignedSslCertificateOptions.h"
#include "ServerPushNotificationOptions.h"
#include "SmtpServerOptions.h"
#include "TestRegistry.h"
#include "UserSelfRegistrationOptions.h"
#include "WebApiAccessTokens.h"
#include "WebClientOptions.h"

using namespace Qt::StringLiterals;

class ServerPropertyTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The type numbers are written out instead of taken from the enum, because they identify
    // stored data: renumbering the enum must fail here. A new kind of property needs a row of its
    // own.
    void comesBackFromItsStoredForm_data() {
        QTest::addColumn<ServerProperty>("property");
        QTest::addColumn<int>("type");
        WebApiAccessTokens tokens;
        // One token is inserted so that the row covers the bytes of a token and not just those of
        // an empty collection.
        tokens.insert(WebApiAccessToken(42, -1, "hash"_ba));
        QTest::newRow("global") << ServerProperty::fromBasicGlobalPermissions(GlobalPermissions::allDenied())
                                << 1;
        QTest::newRow("tokens") << ServerProperty::fromWebApiAccessTokens(tokens) << 2;
        QTest::newRow("public") << ServerProperty::fromBasicPublicRoomPermissions(
                                       RoomPermissions::allDenied())
                                << 3;
        QTest::newRow("private") << ServerProperty::fromBasicPrivateRoomPermissions(
                                        RoomPermissions::allDenied())
                                 << 4;
        QTest::newRow("push") << ServerProperty::fromServerPushNotificationOptions(
                                     ServerPushNotificationOptions::defaultValue())
                              << 7;
        QTest::newRow("directory") << ServerProperty::fromDirectoryServerOptions(
                                          DirectoryServerOptions::defaultValue())
                                   << 8;
        QTest::newRow("smtp") << ServerProperty::fromSmtpServerOptions(SmtpServerOptions::defaultValue())
                              << 9;
        QTest::newRow("registration")
            << ServerProperty::fromUserSelfRegistrationOptions(UserSelfRegistrationOptions(true, false))
            << 10;
        QTest::newRow("id") << ServerProperty::fromServerId("\x01\xff"_ba) << 11;
        QTest::newRow("certificate") << ServerProperty::fromSelfSignedSslCertificateOptions(
                                            SelfSignedSslCertificateOptions("c"_ba, "k"_ba))
                                     << 12;
        QTest::newRow("web") << ServerProperty::fromWebClientOptions(WebClientOptions(true, false)) << 13;
    }

    void comesBackFromItsStoredForm() {
        QFETCH(ServerProperty, property);
        LogCapture log;
        QTEST(property.type().value(), "type");
        // Without this check, two properties with empty data could compare equal below and hide a
        // record that was never written.
        QVERIFY(!property.isNull() && !property.data().isEmpty());
        QVERIFY(ServerProperty::fromTypeAndData(property.type(), property.data()) == property);
        QCOMPARE(log.take(), QStringList());
    }

    void givesItsRecordOnlyAsItsOwnType() {
        const auto web = ServerProperty::fromWebClientOptions(WebClientOptions(true, false));
        QVERIFY(web.toWebClientOptions().isWebApiEnabled());
        // Web client and registration options are both stored as two switches, so the bytes alone
        // could not tell them apart. The getter has to go by the type.
        QVERIFY(web.toUserSelfRegistrationOptions().isNull());
        QVERIFY(web.toSmtpServerOptions().isNull());
        QVERIFY(web.toServerId().isEmpty());
        QCOMPARE(ServerProperty::fromServerId("id"_ba).toServerId(), "id"_ba);
    }

    // Basic permissions are the last resort, so their getters leave nothing Inherited:
    // CanChangePassword stays Denied, and each permission that was not set turns into Granted. A
    // null property grants everything.
    void permissionsThatNobodyDeniedAreGranted() {
        GlobalPermissions stored;
        stored.setState(GlobalPermission::CanChangePassword, PermissionState::Denied);
        GlobalPermissions expected = GlobalPermissions::allGranted();
        expected.setState(GlobalPermission::CanChangePassword, PermissionState::Denied);
        QVERIFY(ServerProperty::fromBasicGlobalPermissions(stored).toBasicGlobalPermissions() == expected);
        QVERIFY(ServerProperty().toBasicGlobalPermissions() == GlobalPermissions::allGranted());

        const auto inPrivateRooms =
            ServerProperty::fromBasicPrivateRoomPermissions(RoomPermissions::allDenied());
        QVERIFY(inPrivateRooms.toBasicPrivateRoomPermissions() == RoomPermissions::allDenied());
        // Denials stored for private rooms must not reach public ones. The type does not match, so
        // the result is the same as without stored permissions.
        QVERIFY(inPrivateRooms.toBasicPublicRoomPermissions() == RoomPermissions::allGranted());
    }

    void unreadableAndUnknownData() {
        LogCapture log;
        const auto web = ServerProperty::fromTypeAndData(ServerPropertyType::WebClientOptions, "?"_ba);
        // Unreadable bytes are dropped but the type is kept, so the property is not null although
        // its data is empty.
        QVERIFY(!web.isNull() && web.data().isEmpty());
        QCOMPARE(log.take().size(), 1);

        // Undefined gives the null property whatever the data is, and this is not worth a message.
        QVERIFY(ServerProperty::fromTypeAndData(ServerPropertyType::Undefined, "x"_ba) == ServerProperty());
        QCOMPARE(log.take(), QStringList());

        // The number is cast straight into the enum to get a value that no property has. Two
        // messages are expected in this order, and the result is null.
        const ServerPropertyType unknown(ServerPropertyType::Value(6));
        QVERIFY(ServerProperty::fromTypeAndData(unknown, {}).isNull());
        QCOMPARE(log.take(), QStringList({u"Unexpected m_value: \"6\""_s, u"Unhandled: \"6\""_s}));
    }

    void debugText() {
        QCOMPARE(ServerProperty().toString(), u"QString ServerProperty[Null]"_s);
        // The id is printed in hexadecimal because its bytes need not be readable text: the bytes
        // 01 and ff become 01ff.
        QCOMPARE(ServerProperty::fromServerId("\x01\xff"_ba).toString(),
                 u"QString ServerProperty[m_type=ServerId, toServerId()=01ff]"_s);
        QCOMPARE(ServerProperty::fromWebClientOptions(WebClientOptions(true, false)).toString(),
                 u"QString ServerProperty[m_type=WebClientOptions, toWebClientOptions()="
                 "QString WebClientOptions[m_isWebApiEnabled=true, m_isWebClientEnabled=false]]"_s);
    }
};

REGISTER_TEST(ServerPropertyTest)

#include "ServerPropertyTest.moc"
