/*
 * Declares the SQLite storage of text messages, with writes, lookups, paging, read marks and
 * evaluations of whole rooms. Everything goes through the DaoImplNeeds passed to the constructor,
 * and no results are kept between calls, so each call sees the current state of the table.
 */
#pragma once

#include "TextMessageDao.h"

namespace storage_impl {

class DaoImplNeeds;

class TextMessageDaoImpl : public TextMessageDao {
public:
    explicit TextMessageDaoImpl(DaoImplNeeds* needs);

    qint64 nextTextMessageId() override;
    void insertTextMessage(const TextMessage& message) override;
    void updateTextMessage(const TextMessage& message) override;
    void deleteTextMessageByTextMessageId(qint64 textMessageId) override;
    void deleteTextMessagesByUserId(qint64 userId) override;
    void deleteTextMessagesByRoomId(qint64 roomId) override;
    void deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId, const EntityIdRange& range) override;

    TextMessage findTextMessageByTextMessageId(qint64 textMessageId) override;
    // Last means the highest id, here and in the next method.
    TextMessage lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    TextMessage lastTopLevelTextMessageInRoom(qint64 roomId) override;
    TextMessageSet selectTextMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                 const TextMessageType& type) override;
    // An empty set of rooms in the filter means all rooms.
    IssueChart issueChart(const IssueFilter& filter) override;

    FlatSet<qint64> selectAllTextMessageIds() override;
    FlatSet<qint64> selectTextMessageIdsByUserId(qint64 userId) override;
    FlatSet<qint64> selectTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    QMap<qint64, FlatSet<qint64>> roomIdToTextMessageIdsByUserId(qint64 userId) override;
    TextMessageSet selectTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds) override;

    // Both ends of the range are included.
    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId,
                                                             const EntityIdRange& range) override;
    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId) override;
    QByteArray textMessageSummaryChecksum(qint64 roomId, int pageSize) override;

    // This and the two methods below exclude the given id, return at most count messages and put
    // them in ascending order. Only this one mixes replies with top-level messages.
    TextMessageSet selectLatestTextMessagesInRoom(qint64 roomId, qint64 lowerTextMessageId,
                                                  int count) override;
    TextMessageSet selectPreviousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                    qint64 upperTextMessageId, int count) override;
    // Pass the highest id of one page as the lower id of the next to go on without gaps or
    // repeats.
    TextMessageSet selectNextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                qint64 lowerTextMessageId, int count) override;

    UnreadTextMessagesSummary unreadTextMessagesSummaryByUserId(qint64 userId) override;
    // Writes a timestamp for every id given, without checking whether the user has read the
    // message before.
    void setTextMessageReadTimestampsByTextMessageIds(const FlatSet<qint64>& textMessageIds, qint64 userId,
                                                      qint64 readUtcMillis) override;
    // Returns the ids that were unread until now, which are exactly those it has marked.
    FlatSet<qint64> setReadTimestampsForUnreadTextMessagesInRoom(qint64 roomId, qint64 userId,
                                                                 qint64 readUtcMillis) override;

    FlatSet<qint64> selectUserIdsWhoCreatedTextMessagesInRoom(qint64 roomId) override;
    DiscussionChart discussionChartByRoomId(qint64 roomId) override;
    qint64 textMessageCount() override;
    EntityIdRange topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(qint64 roomId,
                                                                        const TimeRange& range) override;

private:
    // Shared by the summary and by the marking of a whole room, so both agree on what is unread.
    FlatSet<qint64> unreadTextMessageIds(qint64 roomId, qint64 userId);
    bool isMuchOfTheTableInRoomsOf(qint64 userId);

    // Not owned, and must outlive this object.
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
