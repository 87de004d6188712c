/*
 * Declares the room part of the engine, which creates, changes, deletes and looks up rooms and
 * clears their chat history. The storage and engine pointers come from SubEngine, and the
 * ChatHistoryCleaner member works on the same two. The private half deals with deleting a room and
 * with remains, a state that isRemains reads from a Room, and keeps a timer for them.
 */
#pragma once

#include "ChatHistoryCleaner.h"
#include "RoomEngine.h"
#include "SubEngine.h"

#include <QTimer>

namespace engine_impl {

class RoomEngineImpl : public SubEngine<RoomEngine> {
public:
    RoomEngineImpl(Storage* storage, EngineImpl* engine);

    qint64 nextRoomId() override;
    void createRoom(const Room& room, const UserToRoomRelationSet& userToRoomRelations) override;
    void createPrivateRoom(qint64 userId1, qint64 userId2) override;
    void updateRoom(const Room& room) override;
    void deleteRoomByRoomId(qint64 roomId) override;
    void clearChatHistory(qint64 roomId, const TimeRange& timeRange) override;

    Room findRoomByRoomId(qint64 roomId) const override;
    Room findPrivateRoomByUserIds(qint64 userId1, qint64 userId2) const override;
    RoomSet roomsByRoomIds(const FlatSet<qint64>& roomIds) const override;
    RoomSet roomsByUserId(qint64 userId) const override;
    RoomSet roomsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const override;
    FlatSet<qint64> roomIdsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const override;
    RoomSet allRooms() const override;
    bool isUserInRoom(qint64 userId, qint64 roomId) const override;

private:
    bool isRemains(const Room& room) const;
    bool canCreateRoom(const Room& room, const UserToRoomRelationSet& userToRoomRelations) const;
    FlatSet<qint64> attachmentIdsByRoomId(qint64 roomId) const;
    void deleteRoomWithContent(qint64 roomId, const FlatSet<qint64>& attachmentIds);
    void reduceToRemains(qint64 roomId, const FlatSet<qint64>& attachmentIds);
    void announceRemains();
    void deleteRemainsInTurns();
    void deleteOldestRemains(qint64 roomId);
    FlatSet<qint64> oldestTextMessageIds(qint64 roomId) const;

    // This initializer reads m_storage and m_engine, which works because the SubEngine base is
    // constructed before the members of this class.
    ChatHistoryCleaner m_chatHistoryCleaner{m_storage, m_engine};
    // A QTimer fires only while its thread runs an event loop.
    QTimer m_remainsTimer;
};

} // namespace engine_impl
