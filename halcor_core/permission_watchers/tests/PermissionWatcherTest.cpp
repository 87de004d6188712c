/*
 * Checks what permission watchers have in common: the wording of an answer, the signal for a
 * changed answer, and the denial given when a subclass does not work out its own. Compile-time
 * checks come first and guard the constructors against mixed-up arguments. The signal test drives
 * a watcher and its clone through a suspension and back, so its steps build on each other.
 */
#include "PermissionWatcher.h"
#include "LogCapture.h"
#include "MembershipPermissionWatchers.h"
#include "PermissionFixture.h"
#include "TestRegistry.h"
#include "TextMessagePermissionWatchers.h"
#include "UserPermissionWatchers.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

// The wrong order of arguments must not compile.
static_assert(std::is_constructible_v<SetUserAdminRolePermissionWatcher, qint64, qint64, bool, Engine*>);
// bool and qint64 convert into each other implicitly, so without a guard in the constructor a
// swapped call would compile and ask about the wrong user.
static_assert(!std::is_constructible_v<SetUserAdminRolePermissionWatcher, qint64, bool, qint64, Engine*>);
static_assert(
    std::is_constructible_v<SetPublicRoomModeratorPermissionWatcher, qint64, qint64, bool, qint64, Engine*>);
static_assert(
    !std::is_constructible_v<SetPublicRoomModeratorPermissionWatcher, qint64, qint64, qint64, bool, Engine*>);
static_assert(
    std::is_constructible_v<AddUserToPublicRoomPermissionWatcher, qint64, qint64, qint64, Engine*, bool>);
// A pointer converts to bool. A parent object passed in place of the flag would count as true and
// skip the check that the user exists.
static_assert(!std::is_constructible_v<AddUserToPublicRoomPermissionWatcher, qint64, qint64, qint64, Engine*,
                                       QObject*>);
static_assert(!std::is_constructible_v<CreateTextMessagePermissionWatcher, qint64, qint64, TextMessageType,
                                       bool, Engine*>);

namespace {

class UnfinishedWatcher : public PermissionWatcher {
public:
    using PermissionWatcher::PermissionWatcher;
    // The test does not clone this watcher, so there is nothing to return.
    PermissionWatcher* clone(QObject*) const override { return nullptr; }
};

} // namespace

class PermissionWatcherTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // A grant drops its reason, and a denial ends in exactly one full stop: "Issue expected" gets
    // one, "UserStatus must be active." keeps its own.
    void displayTextIsOneSentence() {
        QCOMPARE(Permission(true, u"why not"_s).displayText(), u"Permission granted."_s);
        QCOMPARE(Permission::denied().displayText(), u"Permission denied."_s);
        QCOMPARE(Permission::denied(u"Issue expected"_s).displayText(),
                 u"Permission denied: Issue expected."_s);
        QCOMPARE(Permission::denied(u"UserStatus must be active."_s).displayText(),
                 u"Permission denied: UserStatus must be active."_s);
        // Comparison includes the reason, even though the text shown for a grant does not.
        QVERIFY(Permission::granted() != Permission(true, u"why not"_s));
    }

    void tellsOfChangedAnswersOnly() {
        PermissionFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s, true);
        const AdminActionPermissionWatcher watcher(ann, engine.get());
        // Cloned without a parent, so the unique_ptr is the sole owner.
        const std::unique_ptr<PermissionWatcher> clone(watcher.clone(nullptr));
        QSignalSpy changed(&watcher, &PermissionWatcher::changed);
        QVERIFY(watcher.permission().isGranted());
        QVERIFY(clone->permission().isGranted());

        // A new user does not alter the answer for ann, so no signal may follow.
        engine.addUser(u"ben"_s);
        QCOMPARE(changed.size(), 0);
        engine.setStatus(ann, UserStatus::Suspended);
        QCOMPARE(changed.size(), 1);
        // The reason speaks of the missing rights and not of the status, unlike that of many other
        // watchers.
        QCOMPARE(watcher.permission().denialReason(), u"Admin rights required"_s);
        // The clone was made while the answer was granted, so it must follow the engine on its
        // own.
        QVERIFY(clone->permission().isDenied());
        engine.setStatus(ann, UserStatus::Active);
        // The spy keeps counting: one signal for the suspension and one for the return.
        QCOMPARE(changed.size(), 2);
        QVERIFY(watcher.permission().isGranted());
    }

    void denialIsTheDefault() {
        PermissionFixture engine;
        UnfinishedWatcher watcher(1, engine.get(), nullptr);
        // Capturing starts after construction, so the comparison covers only what refresh() logs.
        LogCapture log;
        watcher.refresh();
        QCOMPARE(log.take(), QStringList(u"Implement me in subclass"_s));
        QCOMPARE(watcher.permission(), Permission::denied());
    }
};

REGISTER_TEST(PermissionWatcherTest)
#include "PermissionWatcherTest.moc"
