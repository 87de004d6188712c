/*
 * Checks how permission states given on several levels resolve to one state, and how whole
 * permission sets are stored, read back and printed. A chain receives its levels from the top
 * down, and the level appended last is the one whose possible choices are reported. Expected
 * states, bytes and log messages are spelled out as literals, so a change to the stored layout or
 * to a message fails here. Tests that expect messages create a LogCapture first and empty it with
 * take() after each step.
 */
#include "ArgMap.h"
#include "GlobalPermissions.h"
#include "LogCapture.h"
#include "RoomPermissions.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

constexpr auto Denied = PermissionState::Denied;
constexpr auto Granted = PermissionState::Granted;
constexpr auto Inherited = PermissionState::Inherited;

// Arguments of one append() call on the chain. A row lists its levels in the order in which they
// are appended.
struct Level {
    PermissionState::Value state;
    bool isRestricting;
};
using Levels = QList<Level>;
using States = QList<PermissionState>;

} // namespace

class PermissionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void resolvesLevels_data() {
        QTest::addColumn<Levels>("levels");
        QTest::addColumn<int>("state");
        QTest::addColumn<States>("choices");

        // Choices belong to the level appended last. A restricting level is not offered Granted,
        // the first level is not offered Inherited because nothing lies above it, and a level
        // below a denial it cannot lift is not offered Granted either. The lists are compared
        // element by element, so their order matters.
        const States all{Denied, Granted, Inherited};
        const States notGranted{Denied, Inherited};
        QTest::newRow("none") << Levels() << int(Inherited) << States();
        QTest::newRow("first keeps anything")
            << Levels{{Inherited, false}} << int(Inherited) << States{Denied, Granted};
        QTest::newRow("restricting alone") << Levels{{Granted, true}} << int(Granted) << States{Denied};
        QTest::newRow("last word counts")
            << Levels{{Granted, false}, {Denied, false}, {Granted, false}, {Inherited, false}} << int(Granted)
            << all;
        QTest::newRow("restricting cannot grant")
            << Levels{{Denied, false}, {Granted, true}} << int(Denied) << notGranted;
        QTest::newRow("restricting denies")
            << Levels{{Granted, false}, {Denied, true}, {Inherited, false}} << int(Denied) << all;
        // The third level can lift the denial of the restricting level because the level above the
        // restriction grants.
        QTest::newRow("grants again below a restriction")
            << Levels{{Granted, false}, {Denied, true}, {Granted, false}} << int(Granted) << all;
        QTest::newRow("cannot grant what the top denies")
            << Levels{{Denied, false}, {Inherited, true}, {Granted, false}} << int(Denied) << notGranted;
        QTest::newRow("restricting top denies")
            << Levels{{Denied, true}, {Granted, false}} << int(Denied) << notGranted;
        // The first two levels resolve to Denied before the restricting level comes, so the
        // Granted of the fourth has no effect. A chain that looked only at the first level would
        // wrongly arrive at Granted.
        QTest::newRow("fourth level sees the two at the top")
            << Levels{{Granted, false}, {Denied, false}, {Inherited, true}, {Granted, false}} << int(Denied)
            << notGranted;
    }

    void resolvesLevels() {
        QFETCH(Levels, levels);
        QFETCH(int, state);
        QFETCH(States, choices);
        PermissionStateChain chain;
        for (const Level& level : levels)
            chain.append(level.state, level.isRestricting);
        QCOMPARE(chain.derivativeState().value(), state);
        QCOMPARE(chain.validSelectedStates(), choices);
    }

    // Each permission passes through the levels on its own. CanSendNudge is denied at the top and
    // stays denied, while the others go from Granted to Denied and back to Granted, which gives
    // the basic set again.
    void roomPermissionsResolveSeparately() {
        RoomPermissions basic = RoomPermissions::allGranted();
        basic.setState(RoomPermission::CanSendNudge, Denied);
        RoomPermissionsChain chain;
        chain.append(basic, false);
        chain.append(RoomPermissions::allDenied(), true);
        chain.append(RoomPermissions::allGranted(), false);
        QCOMPARE(chain.derivative(), basic);
        QCOMPARE(RoomPermissionsChain().derivative(), RoomPermissions());
    }

    void roomPermissionBytes() {
        RoomPermissions permissions;
        permissions.setState(RoomPermission::CanSendTextMessagesInDiscussion, Granted);
        permissions.setState(RoomPermission::UiCanSeeUserPresenceStatuses, Denied);
        const QByteArray bytes = permissions.toByteArray();
        // Unset permissions are written too, so the size does not depend on what was set: 25
        // slices of 10 bytes make 250.
        QCOMPARE(bytes.size(), 250);
        QCOMPARE(bytes.mid(10, 10), "\x04\x02\x00\x18\x02\x00\x00\x00\x02\x01"_ba);
        QCOMPARE(bytes.last(10), "\x04\x19\x00\x18\x02\x00\x00\x00\x02\x00"_ba);
        QCOMPARE(RoomPermissions::fromByteArray(bytes), permissions);
        QCOMPARE(permissions.canSendTextMessages(true), PermissionState(Granted));
        QCOMPARE(permissions.canSendTextMessages(false), PermissionState(Inherited));
    }

    void readsIncompleteAndBadBytes() {
        LogCapture log;
        RoomPermissions permissions = RoomPermissions::allDenied();
        // A failed read returns false and leaves the target as it was. Starting from allDenied
        // makes an accidental reset to the default set visible.
        QVERIFY(!RoomPermissions::fromByteArray("bad"_ba, &permissions));
        QCOMPARE(permissions, RoomPermissions::allDenied());
        QCOMPARE(log.take(), QStringList(u"ArgMap::fromByteArray failed"_s));

        // Empty input is a successful read of a set without any choices, so it overwrites the
        // earlier denials and logs nothing.
        QVERIFY(RoomPermissions::fromByteArray(QByteArray(), &permissions));
        QCOMPARE(permissions, RoomPermissions());
        QCOMPARE(log.take(), QStringList());

        ArgMap map;
        // A number that is no permission state falls back to Inherited with a message. The 32-bit
        // zero under the next key is ignored without one, although zero is the number of Denied.
        map.insertInt8(3, 5);
        map.insertInt32(4, 0);
        QCOMPARE(GlobalPermissions::fromByteArray(map.toByteArray()), GlobalPermissions());
        QCOMPARE(log.take(), QStringList(u"Unexpected intValue: 5"_s));
    }

    // The old form is accepted with four or with six bytes, and both give the same set.
    // Permissions other than CanCreatePublicRoom come out as Granted, not as Inherited.
    void globalPermissionsFromTheirOldForm() {
        GlobalPermissions expected = GlobalPermissions::allGranted();
        expected.setState(GlobalPermission::CanCreatePublicRoom, Denied);
        QCOMPARE(GlobalPermissions::fromByteArray("\x01\x01\x01\x00"_ba), expected);
        QCOMPARE(GlobalPermissions::fromByteArray("\x01\x01\x01\x00\x01\x00"_ba), expected);

        LogCapture log;
        GlobalPermissions permissions;
        // Differs from the accepted four bytes only in the third, where 2 is not a valid value, so
        // the whole input is refused.
        QVERIFY(!GlobalPermissions::fromByteArray("\x01\x01\x02\x00"_ba, &permissions));
        QCOMPARE(log.take(), QStringList(u"ArgMap::fromByteArray failed"_s));
    }

    void debugTexts() {
        GlobalPermissions global;
        global.setState(GlobalPermission::UiCanSeeTaskBoard, Denied);
        QCOMPARE(global.toString(),
                 u"QString GlobalPermissions[m_canCreatePrivateRoom.name()=Inherited, "
                 "m_canCreatePublicRoom.name()=Inherited, "
                 "m_canSeeOtherUsersPropertiesPersonalDetails.name()=Inherited, "
                 "m_canChangePassword.name()=Inherited, m_uiCanSeeTaskBoard.name()=Denied, "
                 "m_uiCanSeeMeetingBoard.name()=Inherited, m_canRenewWebApiAccessToken.name()=Inherited]"_s);
        const QString room = RoomPermissions::allDenied().toString();
        QVERIFY(room.startsWith("QString RoomPermissions[m_canSendTextMessagesInMainThread=0, "_L1));
        QVERIFY(room.endsWith(", m_uiCanSeeUserPresenceStatuses=0]"_L1));
    }
};

REGISTER_TEST(PermissionsTest)

#include "PermissionsTest.moc"
