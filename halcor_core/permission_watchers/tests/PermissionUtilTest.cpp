/*
 * Checks how PermissionUtil works out the final permissions of a user from the values set for the
 * server, the room and the person. The tests set those values through PermissionFixture and
 * compare the result, first for public rooms, then for private rooms, for users without access and
 * for global permissions. The last test covers a separate step, in which a denied room permission
 * pulls down others that depend on it. Rooms and global permissions differ in one important point:
 * a denial by the server is final in a public room, but a personal grant overrides it for global
 * permissions.
 */
#include "PermissionUtil.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

// These short names serve both as int in the table rows and as PermissionState in setState().
constexpr auto Denied = PermissionState::Denied;
constexpr auto Granted = PermissionState::Granted;
constexpr auto Inherited = PermissionState::Inherited;
constexpr auto ShareScreen = RoomPermission::CanShareScreen;

// Sets a single permission and leaves the others as they are in a new set. The type of the set
// cannot be deduced from the arguments, so callers have to name it.
template <class Permissions>
Permissions with(typename Permissions::Value permission, const PermissionState& state) {
    Permissions permissions;
    permissions.setState(permission, state);
    return permissions;
}

} // namespace

class PermissionUtilTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void levelsOfAPublicRoom_data() {
        QTest::addColumn<int>("basic");
        QTest::addColumn<int>("specific");
        QTest::addColumn<int>("personal");
        QTest::addColumn<bool>("isModerator");
        QTest::addColumn<bool>("isGranted");

        // The values go into the row in the order of the columns above. Three of them are int, so
        // swapping two would compile and silently test something else.
        const auto row = [](const char* name, int basic, int specific, int personal, bool isModerator,
                            bool isGranted) {
            QTest::newRow(name) << basic << specific << personal << isModerator << isGranted;
        };
        row("nobody objects", Granted, Inherited, Inherited, false, true);
        row("the room denies", Granted, Denied, Inherited, false, false);
        // Read as server, room, person: the server grants, the room denies, the person is granted,
        // and the personal value wins over that of the room.
        row("a member is excepted from the room's denial", Granted, Denied, Granted, false, true);
        row("a member is denied", Granted, Granted, Denied, false, false);
        // Both lower levels grant, and still the denial at the first level stands.
        row("the server's denial is final", Denied, Granted, Granted, false, false);
        row("not decided counts as granted", Inherited, Inherited, Inherited, false, true);
        // Being a moderator cancels the denials of room and person. The next row keeps the
        // moderator but moves the denial to the server, where it holds.
        row("moderators are above room and personal values", Granted, Denied, Denied, true, true);
        row("but not above the server's", Denied, Granted, Granted, true, false);
    }

    void levelsOfAPublicRoom() {
        QFETCH(int, basic);
        QFETCH(int, specific);
        QFETCH(int, personal);
        QFETCH(bool, isModerator);
        QFETCH(bool, isGranted);
        // The table holds the states as int, so they are turned back into PermissionState here.
        const auto permissions = [](int state) {
            return with<RoomPermissions>(ShareScreen, PermissionState::fromInt(state));
        };
        // The variable is the fixture: a dot reaches its helpers and an arrow the Engine inside
        // it.
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann});
        engine->serverPropertyEngine()->setBasicPublicRoomPermissions(permissions(basic));
        engine.changeRoom(hall, [&](auto& room) { room.setSpecificRoomPermissions(permissions(specific)); });
        // The role and the personal value are stored in one membership update; the outcome for
        // moderators depends on both.
        engine.changeMembership(ann, hall, [&](auto& membership) {
            membership.setPersonalRoomPermissions(permissions(personal));
            membership.setModerator(isModerator);
        });

        const RoomPermissions final = PermissionUtil::finalPersonalRoomPermissions(ann, hall, engine.get());
        QCOMPARE(final.isGranted(ShareScreen), isGranted);
        // No level decides on this permission, so it has to stay granted in every row, even where
        // sharing the screen is denied.
        QVERIFY(final.isGranted(RoomPermission::CanSendNudge));
    }

    void onlyTheServerDecidesForPrivateRooms() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 chat = engine.addRoom(RoomType::Private, {ann});
        // Both personal values contradict the expected result: the grant must not lift the
        // server's denial, and the denial of nudges must have no effect. In a public room the
        // second one would count.
        engine.changeMembership(ann, chat, [](auto& membership) {
            RoomPermissions permissions = with<RoomPermissions>(ShareScreen, Granted);
            permissions.setState(RoomPermission::CanSendNudge, Denied);
            membership.setPersonalRoomPermissions(permissions);
        });
        engine->serverPropertyEngine()->setBasicPrivateRoomPermissions(
            with<RoomPermissions>(ShareScreen, Denied));

        // Equality of the whole set also shows that denying ShareScreen leaves the other
        // permissions alone.
        RoomPermissions expected = RoomPermissions::allGranted();
        expected.setState(ShareScreen, Denied);
        QCOMPARE(PermissionUtil::finalPersonalRoomPermissions(ann, chat, engine.get()), expected);
    }

    void strangersAndInactiveUsersHaveNoPermission() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s, true);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann, ben});
        const qint64 other = engine.addRoom(RoomType::Public, {ben});
        const auto inRoom = [&engine](qint64 userId, qint64 roomId) {
            return PermissionUtil::finalPersonalRoomPermissions(userId, roomId, engine.get());
        };
        const auto onServer = [&engine](qint64 userId) {
            return PermissionUtil::finalPersonalGlobalPermissions(userId, engine.get());
        };
        // With everything denied by the server, the full grant for ann in hall can come only from
        // the administrator role. Moderators are not above the server's denial, as the table of
        // levels shows.
        engine->serverPropertyEngine()->setBasicPublicRoomPermissions(RoomPermissions::allDenied());
        QCOMPARE(inRoom(ann, hall), RoomPermissions::allGranted());
        // ann is not a member of this room, and the administrator role does not make up for that.
        QCOMPARE(inRoom(ann, other), RoomPermissions::allDenied());
        // An unknown room, and in the next line an unknown user, gives a complete set of denials.
        QCOMPARE(inRoom(ann, 99), RoomPermissions::allDenied());
        QCOMPARE(inRoom(99, hall), RoomPermissions::allDenied());
        QCOMPARE(onServer(ann), GlobalPermissions::allGranted());
        QCOMPARE(onServer(99), GlobalPermissions::allDenied());

        // Suspension takes away both the room and the global permissions, although ann is still an
        // administrator and a member of hall.
        engine.setStatus(ann, UserStatus::Suspended);
        QCOMPARE(inRoom(ann, hall), RoomPermissions::allDenied());
        QCOMPARE(onServer(ann), GlobalPermissions::allDenied());
    }

    void personalGlobalPermissionsOverrideTheServers() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        // Two denials by the server, of which only the first gets a personal answer. Public rooms
        // therefore end up granted and private rooms stay denied.
        GlobalPermissions basic;
        basic.setState(GlobalPermission::CanCreatePublicRoom, Denied);
        basic.setState(GlobalPermission::CanCreatePrivateRoom, Denied);
        engine->serverPropertyEngine()->setBasicGlobalPermissions(basic);
        engine.changeUserProperties(ann, [](auto& properties) {
            GlobalPermissions personal =
                with<GlobalPermissions>(GlobalPermission::CanCreatePublicRoom, Granted);
            // Works in the other direction as well: the server leaves this undecided and the
            // personal denial counts.
            personal.setState(GlobalPermission::CanChangePassword, Denied);
            properties.setPersonalGlobalPermissions(personal);
        });

        GlobalPermissions expected = GlobalPermissions::allGranted();
        expected.setState(GlobalPermission::CanCreatePrivateRoom, Denied);
        expected.setState(GlobalPermission::CanChangePassword, Denied);
        // Neither level mentions this permission, so its denial has to follow from one of the
        // others.
        expected.setState(GlobalPermission::CanRenewWebApiAccessToken, Denied);
        QCOMPARE(PermissionUtil::finalPersonalGlobalPermissions(ann, engine.get()), expected);
    }

    // Lists, for one denied permission per row, exactly those that must fall with it. Dependence
    // can run over two steps: sending in the main thread covers editing, and editing covers
    // attaching files, so attaching appears in both rows.
    void deniedPermissionsTakeTheirDependentsAlong_data() {
        using P = RoomPermission;
        QTest::addColumn<int>("denied");
        QTest::addColumn<QList<int>>("dependents");
        // The cast is needed because Qt Test checks the type of a value against its column, and an
        // enum value is not an int there.
        QTest::newRow("main thread") << int(P::CanSendTextMessagesInMainThread)
                                     << QList<int>{P::CanEditOrDeleteOwnTextMessagesInMainThread,
                                                   P::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread,
                                                   P::CanSendFilesIntoRoomInMainThread, P::CanCreateIssues,
                                                   P::CanCreateMeetings};
        QTest::newRow("editing in the main thread")
            << int(P::CanEditOrDeleteOwnTextMessagesInMainThread)
            << QList<int>{P::CanAttachOrDeleteFilesInOwnTextMessagesInMainThread};
        // Issues and meetings are absent here: they depend on sending in the main thread and
        // survive a denial in discussions.
        QTest::newRow("discussion") << int(P::CanSendTextMessagesInDiscussion)
                                    << QList<int>{P::CanEditOrDeleteOwnTextMessagesInDiscussion,
                                                  P::CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion,
                                                  P::CanSendFilesIntoRoomInDiscussion};
        QTest::newRow("editing in a discussion")
            << int(P::CanEditOrDeleteOwnTextMessagesInDiscussion)
            << QList<int>{P::CanAttachOrDeleteFilesInOwnTextMessagesInDiscussion};
        QTest::newRow("intercom") << int(P::CanUseIntercom)
                                  << QList<int>{P::CanIntercomListen, P::CanIntercomTalk,
                                                P::CanIntercomWatchVideo, P::CanIntercomStreamVideo,
                                                P::CanRecordMeetings};
    }

    void deniedPermissionsTakeTheirDependentsAlong() {
        QFETCH(int, denied);
        QFETCH(QList<int>, dependents);
        RoomPermissions permissions = RoomPermissions::allGranted();
        permissions.setState(RoomPermission::Value(denied), Denied);
        // Copied after the denial, so the expected set already contains the denied permission
        // itself and only its dependents are added.
        RoomPermissions expected = permissions;
        for (const int dependent : dependents)
            expected.setState(RoomPermission::Value(dependent), Denied);
        QCOMPARE(PermissionUtil::consistentForPermissionWatchers(permissions), expected);
        // Permissions nobody decided on come out as denied from this function, whereas the final
        // room permissions count them as granted. They have to be settled before a set is passed
        // in.
        QCOMPARE(PermissionUtil::consistentForPermissionWatchers(RoomPermissions()),
                 RoomPermissions::allDenied());
    }
};

REGISTER_TEST(PermissionUtilTest)
#include "PermissionUtilTest.moc"
