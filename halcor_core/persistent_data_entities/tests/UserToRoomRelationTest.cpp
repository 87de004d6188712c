/*
 * Pins the byte form of a user's settings in a room and checks that reading also accepts other
 * valid forms. The variants are made by patching the usual bytes at fixed offsets, so those
 * offsets must follow any change of the layout. Results are compared through toString().
 */
#include "UserToRoomRelation.h"

#include "ArgMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// Two permissions get explicit states; the test of unknown states relies on the second one filling
// the last byte.
UserToRoomRelationProperties someProperties() {
    RoomPermissions permissions;
    permissions.setState(RoomPermission::CanSendTextMessagesInMainThread, PermissionState::Denied);
    permissions.setState(RoomPermission::UiCanSeeUserPresenceStatuses, PermissionState::Granted);
    UserToRoomRelationProperties properties;
    properties.setArchived(true);
    properties.setNotificationsMuted(true);
    properties.setPersonalRoomPermissions(permissions);
    return properties;
}

} // namespace

class UserToRoomRelationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void propertyBytes() {
        const UserToRoomRelationProperties properties = someProperties();
        ArgMap map;
        map.insertBool(1, false);
        map.insertBool(2, true);
        map.insertBool(3, false);
        map.insertBool(4, true);
        map.insertByteArray(5, properties.personalRoomPermissions().toByteArray());
        QCOMPARE(properties.toByteArray(), map.toByteArray());
        // Four bool entries of 10 bytes take 40, which leaves 263 for the permissions entry.
        QCOMPARE(properties.toByteArray().size(), 303);
        QCOMPARE(UserToRoomRelationProperties::fromByteArray(map.toByteArray()).toString(),
                 properties.toString());
    }

    // Forms that other programs may have written, as long as the usual one or shorter.
    void readsEveryForm() {
        const QByteArray usual = someProperties().toByteArray();
        const auto read = [](const QByteArray& bytes) {
            return UserToRoomRelationProperties::fromByteArray(bytes).toString();
        };

        QByteArray otherTrue = usual;
        // Byte 19 ends the second 10-byte entry and holds its value; any nonzero value, here 7,
        // has to read as true.
        otherTrue[19] = 7;
        QCOMPARE(read(otherTrue), read(usual));

        // Exchanges the first two entries, as the order of keys in the map carries no meaning.
        QByteArray swapped = usual.mid(10, 10) + usual.first(10) + usual.mid(20);
        QCOMPARE(read(swapped), read(usual));

        LogCapture log;
        QByteArray unknownState = usual;
        // Byte 302 is the last of the 303. Its unknown state 3 is logged and read as Inherited,
        // while the other settings stay intact.
        unknownState[302] = 3;
        UserToRoomRelationProperties withoutIt = someProperties();
        RoomPermissions permissions = withoutIt.personalRoomPermissions();
        permissions.setState(RoomPermission::UiCanSeeUserPresenceStatuses, PermissionState::Inherited);
        withoutIt.setPersonalRoomPermissions(permissions);
        QCOMPARE(read(unknownState), withoutIt.toString());
        QCOMPARE(log.take(), QStringList(u"Unexpected intValue: 3"_s));

        UserToRoomRelationProperties moderator;
        moderator.setModerator(true);
        // A map with a single entry leaves the other settings at their defaults.
        QCOMPARE(read("\x04\x01\x00\x18\x02\x00\x00\x00\x01\x01"_ba), moderator.toString());
        // These bytes have the usual length but not its content, so length alone must not decide
        // how they are read.
        QCOMPARE(read(QByteArray(303, '\0')), UserToRoomRelationProperties().toString());
    }
};

REGISTER_TEST(UserToRoomRelationTest)

#include "UserToRoomRelationTest.moc"
