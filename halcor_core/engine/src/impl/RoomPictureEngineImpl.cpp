/*
 * Stores, removes and looks up room pictures through their DAO and announces an event after a
 * write or delete. Raw image data is first wrapped into a RoomPicture with timestamps and then
 * takes the same path as a ready-made one, so the check for the room sits in one place. The reads
 * pass on the DAO's answer unchanged.
 */
#include "RoomPictureEngineImpl.h"

#include "EngineError.h"
#include "Room.h"
#include "RoomEngineEvents.h"
#include "RoomPicture.h"
#include "Storage.h"

#include <QDateTime>

namespace engine_impl {

void RoomPictureEngineImpl::createOrUpdateRoomPicture(qint64 roomId, const QByteArray& imageData,
                                                      const RoomPictureProperties& properties) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    const RoomPicture stored = findRoomPictureByRoomId(roomId);
    // A replaced picture keeps its creation time: stored at 1000 and replaced at 5000, it is
    // written with 1000 and 5000, while a first one at 5000 gets 5000 twice.
    const qint64 created = stored.isNull() ? now : stored.createdUtcMillis();
    createOrUpdateRoomPicture(RoomPicture(roomId, imageData, properties, created, now));
}

void RoomPictureEngineImpl::createOrUpdateRoomPicture(const RoomPicture& roomPicture) {
    const qint64 roomId = roomPicture.roomId();
    // Without the room the error is logged, and neither a write nor an event follows.
    if (m_storage->roomDao()->findRoomByRoomId(roomId).isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
        return;
    }
    m_storage->roomPictureDao()->insertOrReplaceRoomPicture(roomPicture);
    announce(RoomPictureUpdatedEngineEvent(roomId));
}

void RoomPictureEngineImpl::deleteRoomPictureByRoomId(qint64 roomId) {
    m_storage->roomPictureDao()->deleteRoomPictureByRoomId(roomId);
    announce(RoomPictureDeletedEngineEvent(roomId));
}

RoomPicture RoomPictureEngineImpl::findRoomPictureByRoomId(qint64 roomId) const {
    return m_storage->roomPictureDao()->findRoomPictureByRoomId(roomId);
}

QByteArray RoomPictureEngineImpl::roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) const {
    return m_storage->roomPictureDao()->roomPicturesChecksumByRoomIds(roomIds);
}

qint64 RoomPictureEngineImpl::roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) const {
    return m_storage->roomPictureDao()->roomPictureLastModifiedUtcMillisByRoomId(roomId);
}

qint64 RoomPictureEngineImpl::roomPictureCount() const {
    return m_storage->roomPictureDao()->roomPictureCount();
}

} // namespace engine_impl
