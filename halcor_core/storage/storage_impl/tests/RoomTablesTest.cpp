/*
 * Checks the storage of rooms, room pictures and memberships on in-memory databases, through the
 * DAOs of StorageImpl. addUsersAndRooms supplies the rows that pictures and memberships refer to.
 * The last test captures the log to see how the reading of many memberships reports its progress.
 */
#include "DataLayerException.h"
#include "LogCapture.h"
#include "RoomPicture.h"
#include "RoomSet.h"
#include "StorageImpl.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserToRoomRelationSet.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {

Room makeRoom(qint64 roomId, const QString& roomName) {
    return Room(roomId, RoomType::Public, roomName, RoomProperties(), 1000, 2000);
}

// Stores the ids 1 to count for both users and rooms, since the foreign keys refuse a membership
// or picture whose user or room is not there.
void addUsersAndRooms(const StorageImpl& storage, int count) {
    for (int id = 1; id <= count; ++id) {
        storage.userDao()->insertOrReplaceUser(
            User(id, QString::number(id), u""_s, UserStatus::Active, false, UserProperties(), 1, 1));
        storage.roomDao()->insertOrReplaceRoom(makeRoom(id, QString::number(id)));
    }
}

} // namespace

class RoomTablesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void rooms() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        RoomDao* rooms = storage.roomDao();
        QCOMPARE(rooms->nextRoomId(), 1);
        rooms->insertOrReplaceRoom(makeRoom(2, u"old"_s));
        storage.roomPictureDao()->insertOrReplaceRoomPicture({2, "png"_ba, RoomPictureProperties(), 5, 6});
        // Replaces a room that a picture already refers to. This must succeed and leave the
        // picture, as the refused deletion further down shows.
        rooms->insertOrReplaceRoom(makeRoom(2, u"new"_s));
        // The name is a null QString, which has to be accepted like a text.
        rooms->insertOrReplaceRoom(makeRoom(1, QString()));
        QCOMPARE(rooms->findRoomByRoomId(2).toString(), makeRoom(2, u"new"_s).toString());
        QCOMPARE(rooms->selectAllRooms().roomIds(), FlatSet<qint64>({1, 2}));

        // The picture still refers to room 2, so deleting it fails. Room 1 has no picture and can
        // go.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, rooms->deleteRoomByRoomId(2));
        rooms->deleteRoomByRoomId(1);
        QVERIFY(rooms->findRoomByRoomId(1).isNull());
    }

    void roomPictures() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        addUsersAndRooms(storage, 2);
        RoomPictureDao* pictures = storage.roomPictureDao();
        const QByteArray checksumOfNone = pictures->roomPicturesChecksumByRoomIds({1, 2});
        pictures->insertOrReplaceRoomPicture({2, "png"_ba, RoomPictureProperties(), 5, 6});
        QVERIFY(pictures->roomPicturesChecksumByRoomIds({1, 2}) != checksumOfNone);
        // Room 1 has no picture, so asking for it alone gives the same checksum as asking for both
        // rooms when there were no pictures: the requested ids themselves do not count.
        QCOMPARE(pictures->roomPicturesChecksumByRoomIds({1}), checksumOfNone);
        QCOMPARE(pictures->findRoomPictureByRoomId(2).imageData(), "png"_ba);
        QCOMPARE(pictures->roomPictureLastModifiedUtcMillisByRoomId(2), 6);
        // Without a picture the time is -1, not an error.
        QCOMPARE(pictures->roomPictureLastModifiedUtcMillisByRoomId(1), -1);
        QCOMPARE(pictures->roomPictureCount(), 1);
        pictures->deleteRoomPictureByRoomId(2);
        QCOMPARE(pictures->roomPictureCount(), 0);
    }

    void memberships() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        addUsersAndRooms(storage, 4);
        UserToRoomRelationDao* relations = storage.userToRoomRelationDao();
        UserToRoomRelationProperties moderator;
        moderator.setModerator(true);
        // User 1 is in rooms 2 and 3, user 2 in room 3, user 3 in room 1 and user 4 in none. The
        // sets expected below follow from this.
        for (const auto& [userId, roomId] : {std::pair(1, 3), {1, 2}, {2, 3}, {3, 1}})
            relations->insertOrReplaceUserToRoomRelation({userId, roomId, {}});
        // The pair 1, 2 is stored already, so this changes its properties and adds no membership.
        relations->insertOrReplaceUserToRoomRelation({1, 2, moderator});

        QVERIFY(relations->findUserToRoomRelationByUserIdAndRoomId(1, 2).properties().isModerator());
        QVERIFY(!relations->findUserToRoomRelationByUserIdAndRoomId(1, 3).properties().isModerator());
        QVERIFY(relations->findUserToRoomRelationByUserIdAndRoomId(2, 1).isNull());
        QCOMPARE(relations->selectUserToRoomRelationsByUserId(1).roomIds(), FlatSet<qint64>({2, 3}));
        QCOMPARE(relations->selectUserToRoomRelationsByRoomId(3).userIds(), FlatSet<qint64>({1, 2}));
        // Room 1 has user 3 and room 2 has user 1; user 2 is just in room 3 and stays out.
        QCOMPARE(relations->selectUserToRoomRelationsByRoomIds({1, 2}).userIds(), FlatSet<qint64>({1, 3}));
        QVERIFY(relations->selectUserToRoomRelationsByRoomIds({}).isEmpty());

        QCOMPARE(relations->userIdsByMutualRooms(1), FlatSet<qint64>({1, 2}));
        // User 3 is alone in room 1 and is found by the join, while user 4 below has no room and
        // comes from the fallback for an empty result.
        QCOMPARE(relations->userIdsByMutualRooms(3), FlatSet<qint64>({3}));
        QCOMPARE(relations->userIdsByMutualRooms(4), FlatSet<qint64>({4}));

        relations->deleteUserToRoomRelationByUserIdAndRoomId(1, 3);
        // User 1 is still in room 2 but shares it with no one, so user 2 drops out.
        QCOMPARE(relations->userIdsByMutualRooms(1), FlatSet<qint64>({1}));
    }

    void readingAllMembershipsShowsItsProgress() {
        const StorageImpl storage(u":memory:"_s, nullptr);
        addUsersAndRooms(storage, 250);
        // 250 users in 240 rooms each make 60'000 memberships: more than the 50'000 of one
        // progress step and no multiple of it, so that both the step and the last row have to
        // cause a line.
        for (int userId = 1; userId <= 250; ++userId) {
            for (int roomId = 1; roomId <= 240; ++roomId)
                storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({userId, roomId, {}});
        }
        // Created after the insertions, so that it captures the lines of the reading alone.
        LogCapture log;
        QCOMPARE(storage.userToRoomRelationDao()->selectAllUserToRoomRelations().size(), 60'000);
        QStringList lines = log.take();
        const QRegularExpression lastLine(u"^Done. Read 60000 user-to-room relations in \\d+ millis.$"_s);
        // The time taken differs from run to run, so this line is matched by a pattern. takeLast()
        // also removes it, which leaves the lines with a fixed text for the exact comparison
        // below.
        QVERIFY(lastLine.match(lines.takeLast()).hasMatch());
        QCOMPARE(lines, QStringList({u"Reading 60000 user-to-room relations..."_s, u"50000 - 83.33%"_s,
                                     u"60000 - 100.00%"_s}));
    }
};

REGISTER_TEST(RoomTablesTest)

#include "RoomTablesTest.moc"
