/*
 * Checks how permission, presence and push-setting messages are written, printed and read, and
 * what an unreadable or absent part does. There is no common rule: unreadable permissions make the
 * request null, unreadable push options become the defaults, and an absent list of user ids counts
 * as empty. Readers are fed hand-built argument lists that grow or are copied between steps, so
 * the order of the appends decides what each step tests.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "permissions/SetPersonalGlobalPermissionsRequest.h"
#include "permissions/SetPersonalRoomPermissionsRequest.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsChangedEvent.h"
#include "presence_status/PresenceStatusChangedEvent.h"
#include "presence_status/PresenceStatusesRequest.h"
#include "push_notifications/FirebaseOptionsChangedEvent.h"
#include "push_notifications/SetClientDeviceTokenRequest.h"
#include "push_notifications/SetUserPushNotificationOptionsRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// Permissions, presence and push settings.
class UserStateMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void permissionsThatCannotBeReadFailTheMessage() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt64(2);
        ArgList withEmptyRecord = args;
        // An empty record is accepted and gives default permissions, whereas the text appended to
        // args below is refused and logs two lines. The copy lets the two cases differ in their
        // third element only.
        withEmptyRecord.appendByteArray(QByteArray());
        const SetPersonalGlobalPermissionsRequest request =
            SetPersonalGlobalPermissionsRequest::fromArgs(withEmptyRecord);
        QVERIFY(!request.isNull());
        QVERIFY(request.personalGlobalPermissions() == GlobalPermissions());

        LogCapture log;
        args.appendByteArray("no permissions");
        QVERIFY(SetPersonalGlobalPermissionsRequest::fromArgs(args).isNull());
        QCOMPARE(log.take().size(), 2);
    }

    void permissionTexts() {
        // The constructor takes user 2 before room 7, but the room is printed first and the
        // request id not at all. Only the start of the text is compared, which leaves the single
        // permissions open.
        QVERIFY(SetPersonalRoomPermissionsRequest(1, 2, 7, RoomPermissions())
                    .toString()
                    .startsWith(u"SetPersonalRoomPermissionsRequest[m_roomId=7, m_userId=2, "
                                "m_personalRoomPermissions=QString RoomPermissions["_s));
        QVERIFY(BasicPrivateRoomPermissionsChangedEvent().toString().startsWith(
            u"BasicPrivateRoomPermissionsChangedEvent[m_basicPrivateRoomPermissions=QString RoomPermissions["_s));
    }

    void presenceStatuses() {
        const PresenceStatusChangedEvent event({{15, PresenceStatus::Away}, {12, PresenceStatus::Available}});
        // The record has 18 bytes (12): for each user a 64-bit id and one status byte, without
        // tags and ascending by id. So 12 (0c) comes first with 02, and 15 (0f) follows with 03.
        QCOMPARE(event.toByteArray(false),
                 QByteArray::fromHex("1000 1812000000 0c0000000000000002 0f0000000000000003"));
        QCOMPARE(event.toString(),
                 u"PresenceStatusChangedEvent[m_presenceStatuses={12:Available, 15:Away}]"_s);

        ArgList args;
        args.appendInt32(4);
        QCOMPARE(PresenceStatusesRequest::fromArgs(args).toString(),
                 u"PresenceStatusesRequest[requestId()=4, m_userIds={}]"_s);
        // The list is optional, but once present it is read as a set, and the second 9 disappears.
        args.appendInt64List(QList<qint64>{9, 3, 9});
        QCOMPARE(PresenceStatusesRequest::fromArgs(args).userIds(), FlatSet<qint64>({3, 9}));
    }

    void firebaseOptionsAreThreeElements() {
        const FirebaseOptionsChangedEvent event(FirebaseOptions(u"p"_s, u"a"_s, u"k"_s));
        // The three texts are elements of the message itself, with no record around them: each is
        // 1a, a length of 1 and one letter.
        QCOMPARE(event.toByteArray(false),
                 QByteArray::fromHex("9001 1a0100000070 1a0100000061 1a010000006b"));
        QVERIFY(FirebaseOptionsChangedEvent::fromArgs(event.toArgs()).firebaseOptions() ==
                event.firebaseOptions());
    }

    void pushOptionsThatCannotBeReadAreTheDefaults() {
        ArgList args;
        args.appendInt32(1);
        args.appendByteArray("no options");
        const SetUserPushNotificationOptionsRequest request =
            SetUserPushNotificationOptionsRequest::fromArgs(args);
        QVERIFY(!request.isNull());
        // Notifications are on by default, so an unreadable record yields a valid request that has
        // them enabled.
        QVERIFY(request.userPushNotificationOptions().isPushNotificationsEnabled());
        QVERIFY(SetUserPushNotificationOptionsRequest().toString().startsWith(
            u"SetUserPushNotificationOptionsRequest[requestId()=0, m_userPushNotificationOptions="_s));
    }

    void refusedTokenStaysOutOfTheLog() {
        ArgList args;
        args.appendString(u"secret"_s);
        LogCapture log;
        // The token is part of the refused list, so the one line logged for it must not quote the
        // elements.
        QVERIFY(SetClientDeviceTokenRequest::fromArgs(args).isNull());
        const QStringList lines = log.take();
        QCOMPARE(lines.size(), 1);
        QVERIFY(!lines.first().contains(u"secret"_s));
    }
};

REGISTER_TEST(UserStateMessagesTest)
#include "UserStateMessagesTest.moc"
