/*
 * Stores at most one picture per room in ROOM_PICTURE, with the image and its properties as blobs.
 * Besides whole pictures it answers cheaper questions: modification times, a checksum over several
 * rooms and a count, none of which selects the image data. Reads use statements that begin with
 * SELECT and therefore open no transaction, while writes go through exec.
 */
#include "RoomPictureDaoImpl.h"

#include "DaoImplNeeds.h"
#include "PicturesChecksum.h"
#include "RoomPicture.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

// Image data and properties are both blobs, so swapping their reads would compile and still mix
// them up.
RoomPicture roomPictureFromRow(SQLiteStatementWrapper* row) {
    const qint64 roomId = row->nextInt64();
    const QByteArray imageData = row->nextByteArray();
    const auto properties = RoomPictureProperties::fromByteArray(row->nextByteArray());
    const qint64 createdUtcMillis = row->nextInt64();
    const qint64 lastModifiedUtcMillis = row->nextInt64();
    return RoomPicture(roomId, imageData, properties, createdUtcMillis, lastModifiedUtcMillis);
}

} // namespace

RoomPictureDaoImpl::RoomPictureDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    // The room id is both primary key and foreign key, which limits a room to one picture.
    m_needs->execSqlQuery(u"CREATE TABLE IF NOT EXISTS ROOM_PICTURE (ROOM_ID INTEGER PRIMARY KEY, "
                          "IMAGE_DATA BLOB, PROPERTIES BLOB, CREATED_UTC_MILLIS INTEGER NOT NULL, "
                          "LAST_MODIFIED_UTC_MILLIS INTEGER NOT NULL, "
                          "FOREIGN KEY (ROOM_ID) REFERENCES ROOM (ROOM_ID))"_s);
}

void RoomPictureDaoImpl::insertOrReplaceRoomPicture(const RoomPicture& picture) {
    // Replaces the whole row: nothing of an earlier picture remains, not even its creation time,
    // unless the new picture carries it.
    m_needs->exec("INSERT OR REPLACE INTO ROOM_PICTURE (ROOM_ID, IMAGE_DATA, PROPERTIES, CREATED_UTC_MILLIS, "
                  "LAST_MODIFIED_UTC_MILLIS) VALUES (?, ?, ?, ?, ?)",
                  picture.roomId(), picture.imageData(), picture.properties().toByteArray(),
                  picture.createdUtcMillis(), picture.lastModifiedUtcMillis());
}

void RoomPictureDaoImpl::deleteRoomPictureByRoomId(qint64 roomId) {
    m_needs->exec("DELETE FROM ROOM_PICTURE WHERE ROOM_ID = ?", roomId);
}

RoomPicture RoomPictureDaoImpl::findRoomPictureByRoomId(qint64 roomId) {
    return m_needs->find("SELECT * FROM ROOM_PICTURE WHERE ROOM_ID = ?", roomPictureFromRow, roomId);
}

QByteArray RoomPictureDaoImpl::roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) {
    return picturesChecksum(m_needs, "ROOM"_L1, roomIds);
}

qint64 RoomPictureDaoImpl::roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) {
    // -1 stands for a room without a picture, which keeps it apart from a stored time of 0.
    return m_needs->number("SELECT LAST_MODIFIED_UTC_MILLIS FROM ROOM_PICTURE WHERE ROOM_ID = ?", -1, roomId);
}

QHash<qint64, qint64> RoomPictureDaoImpl::roomIdToPictureLastModifiedUtcMillis() {
    QHash<qint64, qint64> times;
    m_needs->forEachRow("SELECT ROOM_ID, LAST_MODIFIED_UTC_MILLIS FROM ROOM_PICTURE",
                        [&times](SQLiteStatementWrapper* row) {
                            // Read on its own line because the order of evaluating two nextInt64
                            // calls as arguments is not fixed, and id and time could change
                            // places.
                            const qint64 roomId = row->nextInt64();
                            times.insert(roomId, row->nextInt64());
                        });
    return times;
}

qint64 RoomPictureDaoImpl::roomPictureCount() {
    // COUNT yields a row even for an empty table, so the 0 is just a fallback.
    return m_needs->number("SELECT COUNT (*) FROM ROOM_PICTURE", 0);
}

} // namespace storage_impl
