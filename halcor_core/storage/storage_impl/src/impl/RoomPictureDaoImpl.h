/*
 * SQLite-backed access to room pictures by room id, with lighter queries for times, checksum and
 * count beside those for whole pictures.
 */
#pragma once

#include "RoomPictureDao.h"

namespace storage_impl {

class DaoImplNeeds;

class RoomPictureDaoImpl : public RoomPictureDao {
public:
    explicit RoomPictureDaoImpl(DaoImplNeeds* needs);

    void insertOrReplaceRoomPicture(const RoomPicture& picture) override;
    void deleteRoomPictureByRoomId(qint64 roomId) override;
    RoomPicture findRoomPictureByRoomId(qint64 roomId) override;
    QByteArray roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) override;
    qint64 roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) override;
    QHash<qint64, qint64> roomIdToPictureLastModifiedUtcMillis() override;
    qint64 roomPictureCount() override;

private:
    // Not deleted here; it must outlive this object, and the checksum function receives it as
    // well.
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
