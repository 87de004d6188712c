/*
 * Records which user belongs to which room, one row per pair, with the properties of the
 * membership in a blob. The constructor creates the table and its indexes; the methods then send
 * SQL through m_needs and build relations or sets of them from the rows by way of
 * userToRoomRelationFromRow. Reading the whole table also logs its progress, and one query joins
 * the table with itself to find the users who share a room.
 */
#include "UserToRoomRelationDaoImpl.h"

#include "CsvUtil.h"
#include "DaoImplNeeds.h"
#include "PercentFormatter.h"
#include "UserToRoomRelationSet.h"

#include <QElapsedTimer>

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// The two ids are read into locals first, since the order of calls among constructor arguments is
// not fixed. The blob is the last column, so its read can stay inside the call.
UserToRoomRelation userToRoomRelationFromRow(SQLiteStatementWrapper* row) {
    const qint64 userId = row->nextInt64();
    const qint64 roomId = row->nextInt64();
    return UserToRoomRelation(userId, roomId,
                              UserToRoomRelationProperties::fromByteArray(row->nextByteArray()));
}

} // namespace

UserToRoomRelationDaoImpl::UserToRoomRelationDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(u"CREATE TABLE IF NOT EXISTS USER_TO_ROOM_RELATION (USER_ID INTEGER NOT NULL, "
                          "ROOM_ID INTEGER NOT NULL, PROPERTIES BLOB, PRIMARY KEY (USER_ID, ROOM_ID), "
                          "FOREIGN KEY (USER_ID) REFERENCES USER (USER_ID), "
                          "FOREIGN KEY (ROOM_ID) REFERENCES ROOM (ROOM_ID))"_s);
    // The primary key starts with USER_ID, so it is of little help for a search by ROOM_ID alone,
    // such as the one in selectUserToRoomRelationsByRoomId.
    m_needs->createIndexesIfNotExists(u"USER_TO_ROOM_RELATION"_s, {u"USER_ID"_s, u"ROOM_ID"_s});
}

void UserToRoomRelationDaoImpl::insertOrReplaceUserToRoomRelation(const UserToRoomRelation& relation) {
    m_needs->exec("INSERT OR REPLACE INTO USER_TO_ROOM_RELATION (USER_ID, ROOM_ID, PROPERTIES) "
                  "VALUES (?, ?, ?)",
                  relation.userId(), relation.roomId(), relation.properties().toByteArray());
}

void UserToRoomRelationDaoImpl::deleteUserToRoomRelationByUserIdAndRoomId(qint64 userId, qint64 roomId) {
    m_needs->exec("DELETE FROM USER_TO_ROOM_RELATION WHERE USER_ID = ? AND ROOM_ID = ?", userId, roomId);
}

UserToRoomRelationSet UserToRoomRelationDaoImpl::selectUserToRoomRelationsByUserId(qint64 userId) {
    return m_needs->select<UserToRoomRelationSet>(
        "SELECT * FROM USER_TO_ROOM_RELATION WHERE USER_ID = ? ORDER BY ROOM_ID ASC",
        userToRoomRelationFromRow, userId);
}

UserToRoomRelationSet UserToRoomRelationDaoImpl::selectUserToRoomRelationsByRoomId(qint64 roomId) {
    return m_needs->select<UserToRoomRelationSet>(
        "SELECT * FROM USER_TO_ROOM_RELATION WHERE ROOM_ID = ? ORDER BY USER_ID ASC",
        userToRoomRelationFromRow, roomId);
}

UserToRoomRelationSet
UserToRoomRelationDaoImpl::selectUserToRoomRelationsByRoomIds(const FlatSet<qint64>& roomIds) {
    // The ids are written into the SQL itself, as their number varies; being integers, they need
    // no quoting. An empty set gives "IN ()", which SQLite accepts and which matches no row.
    return m_needs->selectOnce<UserToRoomRelationSet>(
        "SELECT * FROM USER_TO_ROOM_RELATION WHERE ROOM_ID IN (%1) ORDER BY USER_ID ASC, ROOM_ID ASC"_L1.arg(
            CsvUtil::toCsv(roomIds.list(), 10)),
        userToRoomRelationFromRow);
}

UserToRoomRelationSet UserToRoomRelationDaoImpl::selectAllUserToRoomRelations() {
    // Counted beforehand, because the progress lines need the total for the percentage and for
    // recognising the last row. An empty table gives 0 and no progress lines, as the callback does
    // not run.
    const qint64 total = m_needs->number("SELECT COUNT (*) FROM USER_TO_ROOM_RELATION", 0);
    qDebug() << "Reading" << total << "user-to-room relations...";

    // The server reads them all before it answers the first client: the log shows how far it is.
    constexpr qint64 progressStep = 50'000;
    QElapsedTimer timer;
    timer.start();
    UserToRoomRelationSet relations;
    m_needs->forEachRow("SELECT * FROM USER_TO_ROOM_RELATION ORDER BY USER_ID ASC, ROOM_ID ASC",
                        [&relations, total](SQLiteStatementWrapper* row) {
                            relations.insert(userToRoomRelationFromRow(row));
                            const qint64 count = relations.size();
                            // Logs at each full step and at the last row. With 60'000 relations
                            // that is at 50'000 (83.33%) and at 60'000 (100.00%); with 100'000 the
                            // last row is also a full step, yet it is logged once.
                            if (count % progressStep == 0 || count == total)
                                qDebug().noquote()
                                    << count << "-" << PercentFormatter::format(double(count), double(total));
                        });
    qDebug() << "Done. Read" << relations.size() << "user-to-room relations in" << timer.elapsed()
             << "millis.";
    return relations;
}

UserToRoomRelation UserToRoomRelationDaoImpl::findUserToRoomRelationByUserIdAndRoomId(qint64 userId,
                                                                                      qint64 roomId) {
    return m_needs->find("SELECT * FROM USER_TO_ROOM_RELATION WHERE USER_ID = ? AND ROOM_ID = ?",
                         userToRoomRelationFromRow, userId, roomId);
}

FlatSet<qint64> UserToRoomRelationDaoImpl::userIdsByMutualRooms(qint64 userId) {
    // t2 picks the rooms of the given user and t1 the members of those rooms, the user included.
    // DISTINCT drops the repeats of someone who shares several rooms. If user 1 is in rooms 2 and
    // 3 and user 2 in room 3, the result for 1 is {1, 2}.
    const auto userIds =
        m_needs->select<FlatSet<qint64>>("SELECT DISTINCT t1.USER_ID AS uid FROM USER_TO_ROOM_RELATION AS t1 "
                                         "INNER JOIN USER_TO_ROOM_RELATION AS t2 ON t1.ROOM_ID = t2.ROOM_ID "
                                         "WHERE t2.USER_ID = ? ORDER BY uid ASC",
                                         &SQLiteStatementWrapper::nextInt64, userId);
    // A user without rooms has no row to join, so the id is put in here: the result contains the
    // user in either case.
    return userIds.isEmpty() ? FlatSet<qint64>{userId} : userIds;
}

} // namespace storage_impl
