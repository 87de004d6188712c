/*
 * Declares a room picture dao that wraps another one and holds the modification times alone, read
 * together at first use.
 */
#pragma once

#include "PictureTimes.h"
#include "RoomPictureDao.h"

namespace storage_cache_impl {

// The pictures themselves are not kept.
class RoomPictureCache : public RoomPictureDao {
public:
    explicit RoomPictureCache(RoomPictureDao* dao) : m_dao(dao) {}

    void insertOrReplaceRoomPicture(const RoomPicture& picture) override;
    void deleteRoomPictureByRoomId(qint64 roomId) override;
    RoomPicture findRoomPictureByRoomId(qint64 roomId) override;
    QByteArray roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) override;
    qint64 roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) override;
    QHash<qint64, qint64> roomIdToPictureLastModifiedUtcMillis() override;
    qint64 roomPictureCount() override;

    // The next use of the times reads them all again through m_dao.
    void clear() { m_times.clear(); }

private:
    RoomPictureDao* m_dao;
    // Captures this, so the object must stay where it is while the lambda can be called.
    PictureTimes m_times{[this] { return m_dao->roomIdToPictureLastModifiedUtcMillis(); }};
};

} // namespace storage_cache_impl
