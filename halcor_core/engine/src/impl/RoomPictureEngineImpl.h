/*
 * Declares the room picture part of the engine, which has no state beyond the storage and engine
 * pointers of SubEngine, so the inherited constructor is enough. Of the two create-or-update
 * overloads, the one taking image data sets the timestamps itself.
 */
#pragma once

#include "RoomPictureEngine.h"
#include "SubEngine.h"

namespace engine_impl {

class RoomPictureEngineImpl : public SubEngine<RoomPictureEngine> {
public:
    using SubEngine::SubEngine;

    void createOrUpdateRoomPicture(qint64 roomId, const QByteArray& imageData,
                                   const RoomPictureProperties& properties) override;
    void createOrUpdateRoomPicture(const RoomPicture& roomPicture) override;
    void deleteRoomPictureByRoomId(qint64 roomId) override;

    RoomPicture findRoomPictureByRoomId(qint64 roomId) const override;
    QByteArray roomPicturesChecksumByRoomIds(const FlatSet<qint64>& roomIds) const override;
    qint64 roomPictureLastModifiedUtcMillisByRoomId(qint64 roomId) const override;
    qint64 roomPictureCount() const override;
};

} // namespace engine_impl
