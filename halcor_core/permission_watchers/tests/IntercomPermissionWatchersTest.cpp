/*
 * Checks the intercom watchers and the filter for intercom summaries. The first table gives two
 * users opposite rights and expects opposite answers from each watcher. The second covers calls,
 * where in a private room the other member counts too. The last test strips a summary of the rooms
 * that lack the permission.
 */
#include "IntercomPermissionWatchers.h"
#include "IntercomPermissionUtil.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"
#include "UserIntercomSummary.h"

using namespace Qt::StringLiterals;

class IntercomPermissionWatchersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void onePermissionEach_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        const qint64 ann = fixture.addUser(u"ann"_s);
        const qint64 ben = fixture.addUser(u"ben"_s);
        const qint64 hall = fixture.addRoom(RoomType::Public, {ann, ben});
        PermissionTable table;

        // Ann may do everything but the one thing that the watcher is about, Ben only that.
        const auto rows = [&]<class Watcher>(const char* name, RoomPermission::Value permission,
                                             std::type_identity<Watcher>) {
            fixture.deny(ann, hall, {permission});
            // Ben's permissions are overwritten in each round, so a right granted for the previous
            // watcher is gone.
            fixture.changeMembership(ben, hall, [permission](auto& membership) {
                RoomPermissions permissions = RoomPermissions::allDenied();
                permissions.setState(permission, PermissionState::Granted);
                // Granted in every round next to the right in question, so Ben's rows show that
                // the two together suffice, not that one alone does.
                permissions.setState(RoomPermission::CanUseIntercom, PermissionState::Granted);
                membership.setPersonalRoomPermissions(permissions);
            });
            table.row(name, Watcher(hall, ann, engine), "denied");
            table.row(name, Watcher(hall, ben, engine), "granted");
            // No room has the id 99, so Ben's rights in hall are of no use.
            table.row(name, Watcher(99, ben, engine), "denied");
        };
        using P = RoomPermission;
        // The last argument only carries the watcher's type, for the lambda to deduce Watcher
        // from.
        rows("share screen", P::CanShareScreen, std::type_identity<ShareScreenPermissionWatcher>());
        rows("nudge", P::CanSendNudge, std::type_identity<CanSendNudgePermissionWatcher>());
        rows("listen", P::CanIntercomListen, std::type_identity<IntercomListenPermissionWatcher>());
        rows("talk", P::CanIntercomTalk, std::type_identity<IntercomTalkPermissionWatcher>());
        rows("watch", P::CanIntercomWatchVideo, std::type_identity<IntercomWatchVideoPermissionWatcher>());
        rows("stream", P::CanIntercomStreamVideo, std::type_identity<IntercomStreamVideoPermissionWatcher>());
    }

    void onePermissionEach() { PermissionTable::compare(); }

    void calls_data() {
        PermissionFixture fixture;
        Engine* engine = fixture.get();
        const qint64 ann = fixture.addUser(u"ann"_s);
        const qint64 ben = fixture.addUser(u"ben"_s);
        const qint64 idle = fixture.addUser(u"idle"_s);
        const qint64 hall = fixture.addRoom(RoomType::Public, {ann, ben, idle});
        const qint64 chat = fixture.addRoom(RoomType::Private, {ann, ben});
        // The other member, idle, is suspended below, and that is what denies Ann the call here.
        const qint64 quiet = fixture.addRoom(RoomType::Private, {ann, idle});
        const qint64 notes = fixture.addRoom(RoomType::Private, {ann});
        fixture.setStatus(idle, UserStatus::Suspended);
        // Holds for hall only; in chat Ben keeps the right, so Ann may call him there.
        fixture.deny(ben, hall, {RoomPermission::CanIntercomTalk});
        PermissionTable table;
        // Ben may not talk in hall, yet in a public room that doesn't hinder Ann.
        table.row("in public, whatever others may", CanCallPermissionWatcher(hall, ann, engine), "granted");
        table.row("in public, not talking", CanCallPermissionWatcher(hall, ben, engine), "denied");
        table.row("in private", CanCallPermissionWatcher(chat, ann, engine), "granted");
        table.row("in private, the other may not", CanCallPermissionWatcher(quiet, ann, engine), "denied");
        // With no second member there is nobody whose rights could stand in the way.
        table.row("alone", CanCallPermissionWatcher(notes, ann, engine), "granted");
        table.row("not in the room", CanCallPermissionWatcher(notes, ben, engine), "denied");
    }

    void calls() { PermissionTable::compare(); }

    void summariesKeepGrantedRoomsOnly() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 a = engine.addRoom(RoomType::Public, {ann});
        const qint64 b = engine.addRoom(RoomType::Public, {ann});
        // Each room lacks one right that the other has, both lack watching video, and streaming is
        // left alone.
        engine.deny(ann, a, {RoomPermission::CanIntercomListen, RoomPermission::CanIntercomWatchVideo});
        engine.deny(ann, b, {RoomPermission::CanIntercomTalk, RoomPermission::CanIntercomWatchVideo});
        const FlatSet<qint64> all{a, b, 99};

        // The sets are for listening, talking, watching and streaming. Listening is denied in a,
        // which leaves {b}; talking is denied in b, which leaves {a}; watching is denied in both;
        // streaming keeps both. Room 99 doesn't exist and drops out of all four.
        QCOMPARE(IntercomPermissionUtil::removeNonGrantedIntercomSummary(
                     engine.get(), UserIntercomSummary(ann, all, all, all, all)),
                 UserIntercomSummary(ann, {b}, {a}, {}, {a, b}));
        QVERIFY(IntercomPermissionUtil::removeNonGrantedIntercomSummary(engine.get(), UserIntercomSummary())
                    .isNull());
    }
};

REGISTER_TEST(IntercomPermissionWatchersTest)
#include "IntercomPermissionWatchersTest.moc"
