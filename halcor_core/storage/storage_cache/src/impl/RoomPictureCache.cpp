/*
 * Answers questions about the times of room pictures from memory, and passes requests for a
 * picture itself on to the dao beneath. Writes reach that dao first, so if it throws, the times
 * stay as they were.
 */
#include "RoomPictureCache.h"

#include "RoomPicture.h"

namespace storage_cache_impl {

void RoomPictureCache::insertOrReplaceRoomPicture(const RoomPicture& picture) {
    m_dao->insertOrReplaceRoomPicture(picture);
    m_times->insert(picture.roomId(), picture.lastModifiedUtcMillis());
}

void RoomPictureCache::deleteRoomPictureByRoomId(qint64 roomId) {
    m_dao->deleteRoomPictureByRoomId(roomId);
    m_times->remove(roomId);
}

RoomPicture RoomPictureCache::findRoomPictureByRoomId(qint64 roomId) {
    return m_dao->findRoomPictureByRoomId(roomId);
}

QByteArray RoomPictureCache::roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) {
    // The dot calls PictureTimes itself, the arrow elsewhere the hash it holds.
    return m_times.checksum(roomIds);
}

qint64 RoomPictureCache::roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) {
    // -1 stands for a room without a picture.
    return m_times->value(roomId, -1);
}

QHash<qint64, qint64> RoomPictureCache::roomIdToPictureLastModifiedUtcMillis() {
    return *m_times;
}

qint64 RoomPictureCache::roomPictureCount() {
    return m_times->size();
}

} // namespace storage_cache_impl
