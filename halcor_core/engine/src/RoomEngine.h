#pragma once

#include "FlatSet.h"

#include <QObject>

class Room;
class RoomSet;
class RoomType;
class TimeRange;
class UserToRoomRelationSet;

// Rooms, private rooms and the clearing of chat histories.
class RoomEngine : public QObject {
public:
    using QObject::QObject;

    virtual qint64 nextRoomId() = 0;
    virtual void createRoom(const Room& room, const UserToRoomRelationSet& userToRoomRelations) = 0;
    virtual void createPrivateRoom(qint64 userId1, qint64 userId2) = 0;
    virtual void updateRoom(const Room& room) = 0;
    // The messages of a large room are still being deleted when this returns, but nobody gets there any more.
    virtual void deleteRoomByRoomId(qint64 roomId) = 0;
    // A large room is still being cleared when this returns.
    virtual void clearChatHistory(qint64 roomId, const TimeRange& timeRange) = 0;

    virtual Room findRoomByRoomId(qint64 roomId) const = 0;
    virtual Room findPrivateRoomByUserIds(qint64 userId1, qint64 userId2) const = 0;
    virtual RoomSet roomsByRoomIds(const FlatSet<qint64>& roomIds) const = 0;
    virtual RoomSet roomsByUserId(qint64 userId) const = 0;
    virtual RoomSet roomsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const = 0;
    virtual FlatSet<qint64> roomIdsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const = 0;
    virtual RoomSet allRooms() const = 0;
    virtual bool isUserInRoom(qint64 userId, qint64 roomId) const = 0;
};
