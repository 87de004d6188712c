/*
 * Builds a small world of users, rooms and one message, and checks which users, rooms and
 * relations the master chart holds for a room member, for an administrator without rooms and for
 * an unknown user. The three charts come from the same engine, so all records must be in place
 * before the first one is built.
 */
#include "UsersToRoomsChartBuilder.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserToRoomRelationEngine.h"
#include "UsersToRoomsChart.h"

using namespace Qt::StringLiterals;

class UsersToRoomsChartBuilderTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void chartShowsWhatAUserMaySee() {
        EngineFixture engine;
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 ben = engine.addUser(u"ben"_s);
        // This user writes a message in the room and then loses the membership, so the member's
        // chart must still list the user but no relation for it.
        const qint64 left = engine.addUser(u"left"_s);
        const qint64 stranger = engine.addUser(u"stranger"_s);
        const qint64 admin = engine.addUser(u"admin"_s, true);
        const qint64 room = engine.addRoom(RoomType::Public, {ann, ben, left});
        engine.addRoom(RoomType::Public, {stranger});
        engine.addTextMessage(left, room);
        engine->userToRoomRelationEngine()->deleteUserToRoomRelationByUserIdAndRoomId(left, room);
        using Ids = QList<qint64>;

        const UsersToRoomsChart chart = UsersToRoomsChartBuilder(ann, engine.get()).buildMasterChart();
        // Lists compare in order, so the keys must come out in the order in which the users were
        // created.
        QCOMPARE(chart.userIdToLastModifiedPairs().keys(), Ids({ann, ben, left}));
        QCOMPARE(chart.roomIdToLastModifiedPairs().keys(), Ids({room}));
        QCOMPARE(chart.userToRoomRelations().userIds(), FlatSet<qint64>({ann, ben}));

        const UsersToRoomsChart ofAdmin = UsersToRoomsChartBuilder(admin, engine.get()).buildMasterChart();
        QCOMPARE(ofAdmin.userIdToLastModifiedPairs().keys(), Ids({ann, ben, left, stranger, admin}));
        // An administrator sees every user, but no room without being in one.
        QVERIFY(ofAdmin.roomIdToLastModifiedPairs().isEmpty());

        // Capturing starts only here, so the log holds just what the failed lookup of 99 writes.
        LogCapture log;
        QVERIFY(UsersToRoomsChartBuilder(99, engine.get())
                    .buildMasterChart()
                    .userIdToLastModifiedPairs()
                    .isEmpty());
        QCOMPARE(log.take(), QStringList(u"\"User not found by userId=99.\""_s));
    }
};

REGISTER_TEST(UsersToRoomsChartBuilderTest)
#include "UsersToRoomsChartBuilderTest.moc"
