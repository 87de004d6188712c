/*
 * SQLite-backed access to rooms, including the ids for new ones.
 */
#pragma once

#include "RoomDao.h"

namespace storage_impl {

class DaoImplNeeds;

class RoomDaoImpl : public RoomDao {
public:
    explicit RoomDaoImpl(DaoImplNeeds* needs);

    qint64 nextRoomId() override;
    void insertOrReplaceRoom(const Room& room) override;
    Room findRoomByRoomId(qint64 roomId) override;
    RoomSet selectAllRooms() override;
    void deleteRoomByRoomId(qint64 roomId) override;

private:
    // Not owned; shared with the other table classes and needed by every method here.
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
