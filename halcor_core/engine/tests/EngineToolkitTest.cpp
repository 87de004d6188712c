/*
 * Checks two helpers that work on top of an engine: the display names of rooms, which depend on
 * who looks and follow later changes, and the validator of user names. Each test fills a new
 * engine with users and rooms and compares the answers. The watcher is fetched by instance(),
 * which gives the same object for the same engine.
 */
#include "EngineFixture.h"
#include "HalcorUserNameInputValidator.h"
#include "LogCapture.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomsDisplayNamesWatcher.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

class EngineToolkitTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void roomNamesDependOnWhoLooks() {
        EngineFixture engine;
        const qint64 nameless = engine.addUser(QString());
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann, ben}, u" Hall"_s);
        const qint64 unnamed = engine.addRoom(RoomType::Public, {ann, ben}, u" "_s);
        const qint64 withNameless = engine.addRoom(RoomType::Public, {nameless, ann, ben});
        const qint64 chat = engine.addRoom(RoomType::Private, {ann, ben});
        const qint64 alone = engine.addRoom(RoomType::Private, {ann});
        RoomsDisplayNamesWatcher* names = RoomsDisplayNamesWatcher::instance(engine.get());
        QCOMPARE(RoomsDisplayNamesWatcher::instance(engine.get()), names);

        // A name of its own is shown as it stands, with the leading space.
        QCOMPARE(names->roomDisplayName(hall, ann), u" Hall"_s);
        // A name of blanks counts as none, so the members are listed, the one who looks among
        // them.
        QCOMPARE(names->roomDisplayName(unnamed, ann), u"ann, ben"_s);
        // The member without a name is left out of the list.
        QCOMPARE(names->roomDisplayName(withNameless, ann), u"ann, ben"_s);
        // A private room is named after the other member, so each of the two sees a different
        // name.
        QCOMPARE(names->roomDisplayName(chat, ann), u"ben"_s);
        QCOMPARE(names->roomDisplayName(chat, ben), u"ann"_s);
        // Nobody else is there to name the room after, which leaves its id.
        QCOMPARE(names->roomDisplayName(alone, ann), QString::number(alone));
        LogCapture log;
        // An unknown room gets its id as a name too, but this case is logged.
        QCOMPARE(names->roomDisplayName(99, ann), u"99"_s);
        QCOMPARE(log.take(), QStringList(u"\"Room not found by roomId=99.\""_s));
    }

    void roomNamesFollowUsersAndRooms() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        const qint64 hall = engine.addRoom(RoomType::Public, {ann, ben}, u"Hall"_s);
        const qint64 chat = engine.addRoom(RoomType::Private, {ann, ben});
        RoomsDisplayNamesWatcher* names = RoomsDisplayNamesWatcher::instance(engine.get());
        // Ann asks for both names before anything changes. Ben never asks, and no signal for him
        // is expected below, though the new name of the hall would concern him as well.
        names->roomDisplayName(hall, ann);
        names->roomDisplayName(chat, ann);
        QSignalSpy changed(names, &RoomsDisplayNamesWatcher::roomDisplayNameChanged);

        User user = engine->userEngine()->findUserByUserId(ben);
        user.setUserName(u"benjamin"_s);
        engine->userEngine()->updateUser(user);
        // The same user once more: the name doesn't change, so no second signal may come.
        engine->userEngine()->updateUser(user);
        Room room = engine->roomEngine()->findRoomByRoomId(hall);
        room.setRoomName(u"Great hall"_s);
        engine->roomEngine()->updateRoom(room);

        // Renaming ben changes only the chat, as the hall has a name of its own; the second signal
        // comes from renaming the hall.
        QCOMPARE(QList<QVariantList>(changed), QList<QVariantList>({{chat, ann}, {hall, ann}}));
        QCOMPARE(names->roomDisplayName(chat, ann), u"benjamin"_s);
        QCOMPARE(names->roomDisplayName(hall, ann), u"Great hall"_s);
    }

    void aTakenUserNameIsRefused() {
        EngineFixture engine;
        engine.addUser(u"ann"_s);
        const HalcorUserNameInputValidator validator(engine.get(), nullptr);
        // Upper and lower case make different names: "Ann" is free although "ann" is taken.
        QVERIFY(validator.validate(u"Ann"_s).isValid());
        QVERIFY(!validator.validate(QString()).isValid());
        const InputValidationResult taken = validator.validate(u"ann"_s);
        QVERIFY(!taken.isValid());
        QCOMPARE(taken.message(), u"The \"ann\" username is already taken"_s);
    }
};

REGISTER_TEST(EngineToolkitTest)
#include "EngineToolkitTest.moc"
