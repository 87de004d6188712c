/*
 * Stores rooms in ROOM, with their properties as a blob and their type as an integer. The
 * constructor creates the table; ids for new rooms come from the shared counter, not from SQLite.
 * Saving updates an existing row in place, and reads rebuild rooms column by column.
 */
#include "RoomDaoImpl.h"

#include "DaoImplNeeds.h"
#include "EntityType.h"
#include "RoomSet.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// Relies on the column order of the table, since the queries use SELECT * and values are taken by
// position.
Room roomFromRow(SQLiteStatementWrapper* row) {
    const qint64 roomId = row->nextInt64();
    const auto roomType = RoomType::fromInt(row->nextInt32());
    const QString roomName = row->nextString();
    const auto properties = RoomProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return Room(roomId, roomType, roomName, properties, createdUtcMillis, lastModifiedUtcMillis);
}

} // namespace

RoomDaoImpl::RoomDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS ROOM (ROOM_ID INTEGER PRIMARY KEY, "
        "ROOM_TYPE INTEGER NOT NULL, ROOM_NAME TEXT, PROPERTIES BLOB, "
        "CREATED_UTC_MILLIS INTEGER NOT NULL, LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL)"_s);
}

qint64 RoomDaoImpl::nextRoomId() {
    return m_needs->nextEntityId(EntityType::Room);
}

void RoomDaoImpl::insertOrReplaceRoom(const Room& room) {
    // For a new room 7 the UPDATE changes no row, so the INSERT follows. Both get the same values
    // in the same order; the numbers ?1 to ?6 let the UPDATE name the id last although it is bound
    // first.
    m_needs->updateOrInsert(
        "UPDATE OR REPLACE ROOM SET ROOM_TYPE = ?2, ROOM_NAME = ?3, PROPERTIES = ?4, "
        "CREATED_UTC_MILLIS = ?5, LAST_MODIFIED_UTC_MILLIS = ?6 WHERE ROOM_ID = ?1",
        "INSERT OR REPLACE INTO ROOM (ROOM_ID, ROOM_TYPE, ROOM_NAME, PROPERTIES, CREATED_UTC_MILLIS, "
        "LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?, ?)",
        room.roomId(), room.roomType().value(), room.roomName(), room.properties().toByteArray(),
        room.createdUtcMillis(), room.lastModifiedUtcMillis());
}

Room RoomDaoImpl::findRoomByRoomId(qint64 roomId) {
    // A missing room comes back as a default-constructed Room.
    return m_needs->find("SELECT * FROM ROOM WHERE ROOM_ID = ?", roomFromRow, roomId);
}

RoomSet RoomDaoImpl::selectAllRooms() {
    return m_needs->select<RoomSet>("SELECT * FROM ROOM ORDER BY ROOM_ID ASC", roomFromRow);
}

void RoomDaoImpl::deleteRoomByRoomId(qint64 roomId) {
    // The foreign key in ROOM_PICTURE has no cascade, so this does not delete the room's picture;
    // that takes deleteRoomPictureByRoomId.
    m_needs->exec("DELETE FROM ROOM WHERE ROOM_ID = ?", roomId);
}

} // namespace storage_impl
