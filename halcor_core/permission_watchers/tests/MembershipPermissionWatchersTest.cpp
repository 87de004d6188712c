/*
 * Checks who may moderate a public room, add or remove its members, join it or leave it, by asking
 * permission watchers about one small server. memberships_data() builds that server and hands a
 * watcher for one question at a time to a PermissionTable; memberships() then runs once per row
 * and compares the answer with the expected text. Answers are read while the rows are being added,
 * so a change to the fixture counts only for the rows below it.
 */
#include "MembershipPermissionWatchers.h"
#include "LogCapture.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class MembershipPermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void memberships_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        // Ids follow the order of creation and appear in the expected reasons: "userId=5 and
        // roomId=1" means cat and hall. Adding a user or a room in between would shift them, so
        // new ones belong at the end.
        const qint64 root = fixture.addUser(u"root"_s, true); // 1
        const qint64 idle = fixture.addUser(u"idle"_s, true); // 2
        const qint64 ann = fixture.addUser(u"ann"_s);         // 3
        const qint64 ben = fixture.addUser(u"ben"_s);         // 4
        const qint64 cat = fixture.addUser(u"cat"_s);         // 5
        const qint64 hall = fixture.addRoom(RoomType::Public, {root, idle, ann, ben});
        const qint64 open = fixture.addRoom(RoomType::Public, {ann, ben});
        const qint64 closed = fixture.addRoom(RoomType::Public, {ann, ben});
        const qint64 chat = fixture.addRoom(RoomType::Private, {root, ann});
        // idle stays an administrator, so the denial expected for this user below shows that the
        // status outweighs the role.
        fixture.setStatus(idle, UserStatus::Suspended);
        // ann is the only moderator of hall, while open has two. The rows about the last moderator
        // rest on this difference.
        fixture.setModerator(ann, hall);
        fixture.setModerator(ann, open);
        fixture.setModerator(ben, open);
        fixture.changeRoom(open, [](auto& room) { room.setCanUserSelfAddToThisRoom(true); });
        fixture.changeRoom(closed, [](auto& room) { room.setCanUserSelfRemoveFromThisRoom(false); });
        constexpr qint64 nobody = 99;
        LogCapture log;
        PermissionTable table;

        using Moderate = ModeratePublicRoomPermissionWatcher;
        table.row("moderate", Moderate(hall, ann, engine), "granted");
        table.row("moderate, administrator", Moderate(hall, root, engine), "granted");
        table.row("moderate, member", Moderate(hall, ben, engine),
                  "denied: Moderator or admin rights required");
        // root is an administrator and a member of chat, which leaves the type of the room as the
        // ground for denial.
        table.row("moderate, private", Moderate(chat, root, engine),
                  "denied: The meeting room type expected.");
        table.row("moderate, no user", Moderate(hall, nobody, engine),
                  "denied: User not found by userId=99.");
        table.row("moderate, suspended", Moderate(hall, idle, engine), "denied: UserStatus must be active.");
        table.row("moderate, no room", Moderate(99, ann, engine), "denied: Room not found by roomId=99.");
        // The administrator role does not replace membership: root was never added to open.
        table.row("moderate, administrator outside", Moderate(open, root, engine),
                  "denied: UserToRoomRelation not found by userId=1 and roomId=2.");

        using SetModerator = SetPublicRoomModeratorPermissionWatcher;
        table.row("set moderator", SetModerator(hall, ben, true, ann, engine), "granted");
        table.row("end moderation", SetModerator(open, ben, false, ann, engine), "granted");
        // An administrator asks, and still hall may not be left without a moderator. The row above
        // passes because ann remains when ben stops moderating open.
        table.row("end moderation, the last one's", SetModerator(hall, ann, false, root, engine),
                  "denied: Cannot disable the last moderator in this room.");
        table.row("set moderator, is one", SetModerator(hall, ann, true, root, engine),
                  "denied: The target user is already moderator");
        table.row("end moderation, is none", SetModerator(hall, ben, false, ann, engine),
                  "denied: The target user is already not moderator");
        table.row("set moderator, member", SetModerator(hall, ben, true, ben, engine),
                  "denied: Room moderator or Admin privilege required");
        table.row("set moderator, private", SetModerator(chat, ann, true, root, engine),
                  "denied: Cannot set moderator for private room.");
        // ben already moderates open, yet the expected reason is the missing relation of the
        // requester, so that check has to come before the one for an unchanged role.
        table.row("set moderator, administrator outside", SetModerator(open, ben, true, root, engine),
                  "denied: UserToRoomRelation not found by userId=1 and roomId=2.");
        // This time the relation that is missing is the target's, as userId=5 shows.
        table.row("set moderator, target outside", SetModerator(hall, cat, true, ann, engine),
                  "denied: UserToRoomRelation not found by userId=5 and roomId=1.");

        using Add = AddUserToPublicRoomPermissionWatcher;
        table.row("add, moderator", Add(cat, hall, ann, engine, false), "granted");
        // cat is neither a member nor a moderator of open. Being allowed to join the room is
        // enough to add somebody else, here root.
        table.row("add, may join", Add(root, open, cat, engine, false), "granted");
        table.row("add, neither", Add(cat, hall, ben, engine, false), "denied");
        table.row("add, is in", Add(ben, hall, ann, engine, false), "denied: User is already in Room");
        table.row("add, no user", Add(nobody, hall, ann, engine, false), "denied: User is not exists");
        // The last argument set to true skips the check that the user exists, so the same question
        // as in the row above is granted for id 99.
        table.row("add, no user, not checked", Add(nobody, hall, ann, engine, true), "granted");
        table.row("add, private", Add(cat, chat, root, engine, false), "denied");

        using AddToRooms = AddUserToPublicRoomsPermissionWatcher;
        table.row("add to rooms", AddToRooms(cat, {hall, open}, ann, engine, false), "granted");
        // With no rooms there is nothing to deny, so the answer is granted.
        table.row("add to no rooms", AddToRooms(cat, {}, ann, engine, false), "granted");
        // chat is listed first, but the expected reason belongs to hall: ben is a member there and
        // not in chat.
        table.row("add to rooms, first denial", AddToRooms(ben, {chat, hall}, ann, engine, false),
                  "denied: User is already in Room");

        using Remove = RemoveUserFromPublicRoomPermissionWatcher;
        table.row("remove", Remove(ben, hall, ann, engine), "granted");
        table.row("remove, member", Remove(root, hall, ben, engine), "denied");
        table.row("remove, not in", Remove(cat, hall, ann, engine),
                  "denied: UserToRoomRelation not found by userId=5 and roomId=1.");
        // Neither an administrator nor, further down, the moderator personally can take the last
        // moderator out of hall.
        table.row("remove, last moderator", Remove(ann, hall, root, engine),
                  "denied: Removing last Moderator from Public Room is forbidden");
        table.row("leave", Remove(ben, hall, ben, engine), "granted");
        // The same user may leave hall, because only closed had leaving switched off.
        table.row("leave, not allowed", Remove(ben, closed, ben, engine), "denied");
        table.row("leave, last moderator", Remove(ann, hall, ann, engine),
                  "denied: Removing last Moderator from Public Room is forbidden");

        using SelfAdd = CanUserSelfAddToRoomPermissionWatcher;
        table.row("self add", SelfAdd(open, cat, engine), "granted");
        // Nothing lets ordinary users join closed, so this grant comes from the administrator
        // role.
        table.row("self add, administrator", SelfAdd(closed, root, engine), "granted");
        table.row("self add, not allowed", SelfAdd(hall, cat, engine), "denied");
        table.row("self add, no room", SelfAdd(99, cat, engine), "denied: Room not found by roomId=99.");
        table.row("self add, private", SelfAdd(chat, cat, engine),
                  "denied: Only RoomType::Public is allowed");

        using SelfRemove = CanUserSelfRemoveFromRoomPermissionWatcher;
        table.row("self remove", SelfRemove(hall, ben, engine), "granted");
        table.row("self remove, administrator", SelfRemove(closed, root, engine), "granted");
        table.row("self remove, not allowed", SelfRemove(closed, ben, engine), "denied");
        table.row("self remove, no room", SelfRemove(99, ben, engine),
                  "denied: Room not found by roomId=99.");
        table.row("self remove, private", SelfRemove(chat, ann, engine),
                  "denied: Only RoomType::Public is allowed");
        // The rows above need ben as an ordinary member of closed, so the promotion has to wait
        // until they have their answers.
        fixture.setModerator(ben, closed);
        // A moderator may leave although the room does not let its members do so; compare the
        // denial for ben before the promotion.
        table.row("self remove, moderator", SelfRemove(closed, ben, engine), "granted");
    }

    void memberships() { PermissionTable::compare(); }
};

REGISTER_TEST(MembershipPermissionWatchersTest)
#include "MembershipPermissionWatchersTest.moc"
