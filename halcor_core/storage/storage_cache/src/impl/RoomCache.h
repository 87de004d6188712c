/*
 * Declares a room dao that wraps another one and keeps all its rooms in memory from first use
 * until clear().
 */
#pragma once

#include "Lazy.h"
#include "RoomDao.h"
#include "RoomSet.h"

namespace storage_cache_impl {

class RoomCache : public RoomDao {
public:
    explicit RoomCache(RoomDao* dao) : m_dao(dao) {}

    qint64 nextRoomId() override;
    void insertOrReplaceRoom(const Room& room) override;
    Room findRoomByRoomId(qint64 roomId) override;
    RoomSet selectAllRooms() override;
    void deleteRoomByRoomId(qint64 roomId) override;

    void clear() { m_rooms.clear(); }
    QString toString() const;

private:
    RoomDao* m_dao;
    // The lambda holds this, so a copied cache would still read through the original.
    Lazy<RoomSet> m_rooms{[this] { return m_dao->selectAllRooms(); }};
};

} // namespace storage_cache_impl
