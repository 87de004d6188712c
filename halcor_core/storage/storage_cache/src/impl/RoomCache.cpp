/*
 * Answers room queries from a set of all rooms, which the first query or write reads through the
 * dao beneath; writes go to that dao first.
 */
#include "RoomCache.h"

#include "ToStringHelper.h"

namespace storage_cache_impl {

qint64 RoomCache::nextRoomId() {
    return m_dao->nextRoomId();
}

void RoomCache::insertOrReplaceRoom(const Room& room) {
    m_dao->insertOrReplaceRoom(room);
    // If nothing was loaded yet, this reads the set with the new room already in it.
    m_rooms->insert(room);
}

Room RoomCache::findRoomByRoomId(qint64 roomId) {
    return m_rooms->findByRoomId(roomId);
}

RoomSet RoomCache::selectAllRooms() {
    return *m_rooms;
}

void RoomCache::deleteRoomByRoomId(qint64 roomId) {
    m_dao->deleteRoomByRoomId(roomId);
    m_rooms->removeByRoomId(roomId);
}

QString RoomCache::toString() const {
    ToStringHelper text = ToStringHelper::forMethod(Q_FUNC_INFO);
    if (m_rooms.loaded())
        text.append("m_roomSetPtr->size()", m_rooms.loaded()->size());
    return text.toString();
}

} // namespace storage_cache_impl
