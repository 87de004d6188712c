/*
 * Checks that session properties and push notification options survive their byte forms, and what
 * they become when the bytes cannot be used. Reading does not report failure to the caller: it
 * falls back to defaults, and the captured log shows which cases are noted there.
 */
#include "UserSessionSnapshot.h"

#include "ArgMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class UserSessionSnapshotTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void propertiesSurviveTheirBytes() {
        // Push is switched off and the status list is empty, both unlike the defaults, so options
        // lost on the way would show up.
        const UserSessionSnapshotProperties written(ClientType::Android, u"device"_s, u"voip"_s, "key"_ba,
                                                    true, UserPushNotificationOptions(false, {}));
        const auto read = UserSessionSnapshotProperties::fromByteArray(written.toByteArray());
        QCOMPARE(read.clientType(), ClientType(ClientType::Android));
        QCOMPARE(read.clientDeviceToken(), u"device"_s);
        QCOMPARE(read.voIpDeviceToken(), u"voip"_s);
        QCOMPARE(read.pushNotificationEncryptionKey(), "key"_ba);
        QVERIFY(read.isClientSignedByProductionCertificate());
        QVERIFY(!read.userPushNotificationOptions().isPushNotificationsEnabled());
        QVERIFY(read.userPushNotificationOptions().presenceStatusesWithPushEnabled().isEmpty());
    }

    void unreadableProperties_data() {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QStringList>("log");
        QTest::newRow("no map") << "bad"_ba << QStringList();
        // Empty bytes are a valid map without entries, so the client type is looked up, comes back
        // as -1 and is logged; bytes that are no map end earlier and silently.
        QTest::newRow("empty map") << QByteArray() << QStringList{u"Unexpected intValue: -1"_s};
    }

    void unreadableProperties() {
        QFETCH(QByteArray, bytes);
        LogCapture log;
        const auto read = UserSessionSnapshotProperties::fromByteArray(bytes);
        QTEST(log.take(), "log");
        QCOMPARE(read.clientType(), ClientType(ClientType::Unknown));
        QVERIFY(read.userPushNotificationOptions().isPushNotificationsEnabled());
    }

    void pushOptions() {
        const UserPushNotificationOptions defaults;
        // The _ba literal knows its length, so the zero bytes inside do not cut it short.
        QCOMPARE(defaults.toByteArray(), "\x01\x01\x0c\x05\x00\x00\x00\x02\x03\x05\x06\x07"_ba);
        QCOMPARE(defaults.toString(),
                 u"QString UserPushNotificationOptions[m_isPushNotificationsEnabled=true, "
                 "m_presenceStatusesWithPushEnabled={2,3,5,6,7}]"_s);
        // The list holds 7, 2, 2; the set read from it is sorted and without the duplicate.
        const auto read =
            UserPushNotificationOptions::fromByteArray("\x01\x00\x0c\x03\x00\x00\x00\x07\x02\x02"_ba);
        QVERIFY(!read.isPushNotificationsEnabled());
        QCOMPARE(read.presenceStatusesWithPushEnabled(), FlatSet<qint8>({2, 7}));

        LogCapture log;
        QCOMPARE(UserPushNotificationOptions::fromByteArray(QByteArray()).toString(), defaults.toString());
        QCOMPARE(log.take(), QStringList());
        // The flag says off but the list is missing, so the flag is dropped too and the full
        // defaults, with push enabled, come back.
        QCOMPARE(UserPushNotificationOptions::fromByteArray("\x01\x00"_ba).toString(), defaults.toString());
        QCOMPARE(log.take().size(), 1);
    }
};

REGISTER_TEST(UserSessionSnapshotTest)

#include "UserSessionSnapshotTest.moc"
