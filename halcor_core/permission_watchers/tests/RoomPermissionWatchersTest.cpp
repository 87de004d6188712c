/*
 * Checks who may create, clone, delete and read rooms, and when a watcher on a user's own marks
 * for a room renews its answer. rooms_data() sets up one server and collects the answers in a
 * PermissionTable, which rooms() compares row by row. The last test stands apart because it needs
 * a living watcher and changes the memberships beneath it.
 */
#include "RoomPermissionWatchers.h"
#include "LogCapture.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class RoomPermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void rooms_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        // The numbers are the ids by order of creation. They return in the expected reasons, so
        // the order must stay.
        const qint64 root = fixture.addUser(u"root"_s, true);                   // 1
        const qint64 idle = fixture.addUser(u"idle"_s, true);                   // 2
        const qint64 ann = fixture.addUser(u"ann"_s);                           // 3
        const qint64 ben = fixture.addUser(u"ben"_s);                           // 4
        const qint64 low = fixture.addUser(u"low"_s);                           // 5
        const qint64 hall = fixture.addRoom(RoomType::Public, {ann, ben, low}); // 1
        const qint64 chat = fixture.addRoom(RoomType::Private, {ann, ben});     // 2
        fixture.setStatus(idle, UserStatus::Suspended);
        fixture.setModerator(ann, hall);
        // Both are denied in one call because a second call would replace the first. The denied
        // rows for creating and cloning rest on this.
        fixture.deny(low, {GlobalPermission::CanCreatePublicRoom, GlobalPermission::CanCreatePrivateRoom});
        constexpr qint64 nobody = 99;
        PermissionTable table;

        using CreatePublic = CreatePublicRoomPermissionWatcher;
        table.row("create public", CreatePublic(ann, engine), "granted");
        table.row("create public, not allowed", CreatePublic(low, engine), "denied");

        using Clone = ClonePublicRoomPermissionWatcher;
        table.row("clone", Clone(hall, ann, engine), "granted");
        // low is a member of hall, so what is missing is the right to create public rooms, which
        // cloning needs as well.
        table.row("clone, may not create rooms", Clone(hall, low, engine), "denied");
        table.row("clone, no room", Clone(99, ann, engine), "denied: Room not found by roomId=99.");
        table.row("clone, private", Clone(chat, ann, engine), "denied: Only Public room can be cloned");
        // Cloning takes membership, and an administrator outside the room does not have it.
        table.row("clone, not in the room", Clone(hall, root, engine),
                  "denied: UserToRoomRelation not found by userId=1 and roomId=1.");

        using CreatePrivate = CreatePrivateRoomPermissionWatcher;
        table.row("create private", CreatePrivate(root, ann, engine), "granted");
        // An id of -1 asks whether the user may create private rooms at all, without naming a
        // partner.
        table.row("create private, with anybody", CreatePrivate(-1, ann, engine), "granted");
        // low may not create private rooms either, yet the expected reason is the chat with
        // oneself, so that check comes first.
        table.row("create private, with oneself", CreatePrivate(low, low, engine),
                  "denied: Private chat with yourself");
        table.row("create private, not allowed", CreatePrivate(-1, low, engine), "denied");
        // ann and ben already share chat, and a second private room for the same two is refused
        // without a reason.
        table.row("create private, exists", CreatePrivate(ben, ann, engine), "denied");

        using Delete = DeleteRoomPermissionWatcher;
        // Deleting is open to an administrator who is not a member, in contrast to cloning and
        // reading.
        table.row("delete, administrator outside", Delete(chat, root, engine), "granted");
        // In a private room a plain member may delete; in hall the same ben may not, since a
        // public room asks for a moderator.
        table.row("delete, private", Delete(chat, ben, engine), "granted");
        table.row("delete, moderator", Delete(hall, ann, engine), "granted");
        table.row("delete, member", Delete(hall, ben, engine), "denied");
        table.row("delete, no user", Delete(hall, nobody, engine), "denied: User not found by userId=99.");
        // idle is an administrator and would otherwise be allowed, like root above.
        table.row("delete, suspended", Delete(hall, idle, engine), "denied: UserStatus must be active.");
        table.row("delete, no room", Delete(99, root, engine), "denied: Room not found by roomId=99.");
        table.row("delete, not in the room", Delete(chat, low, engine),
                  "denied: UserToRoomRelation not found by userId=5 and roomId=2.");

        using Read = ReadRoomContentPermissionWatcher;
        table.row("read", Read(hall, low, engine), "granted");
        // The administrator role gives no access to the content of a room.
        table.row("read, administrator outside", Read(hall, root, engine),
                  "denied: UserToRoomRelation not found by userId=1 and roomId=1.");
    }

    void rooms() { PermissionTable::compare(); }

    void marksOfARoomFollowMembershipUpdatesOnly() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann, ben});
        // Built while ann is still a member, so it starts out granted and holds that answer until
        // something makes it refresh.
        const SetRoomPinnedOrArchivedOrMutedPermissionWatcher watcher(hall, ann, engine.get());
        QVERIFY(watcher.permission().isGranted());

        LogCapture log;
        // Removing the relation is not an update, so the watcher keeps its old answer.
        engine->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(ann, hall);
        QVERIFY(watcher.permission().isGranted());
        // Throws away what was logged so far, so that the comparison below sees only the message
        // of the refresh.
        log.take();
        // The update concerns ben, but it is in the same room and makes the watcher for ann look
        // again. Only now does it notice that her relation is gone.
        engine.setModerator(ben, hall);
        // This watcher gives a bare denial and writes the reason to the log, where others put it
        // into the answer.
        QCOMPARE(watcher.permission(), Permission::denied());
        QCOMPARE(log.take(), QStringList(u"\"UserToRoomRelation not found by userId=1 and roomId=1.\""_s));

        // With a room that does not exist, the denial and the log message come at construction.
        const SetRoomPinnedOrArchivedOrMutedPermissionWatcher ofNoRoom(99, ann, engine.get());
        QCOMPARE(ofNoRoom.permission(), Permission::denied());
        QCOMPARE(log.take(), QStringList(u"\"Room not found by roomId=99.\""_s));
    }
};

REGISTER_TEST(RoomPermissionWatchersTest)
#include "RoomPermissionWatchersTest.moc"
