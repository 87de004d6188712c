/*
 * Puts a TextMessageDao in front of another one and keeps messages, and what is derived from them,
 * in memory. The derived data have different keys: unread ids are held by user, the authors by
 * room, so a single written message can concern several caches at once. The private handlers for
 * inserted, changed and deleted messages exist to bring such a change to them. The constructor
 * asks for the memberships as well, because what counts as unread depends on who belongs to the
 * room.
 */
#pragma once

#include "DiscussionChartCache.h"
#include "ExpiringCache.h"
#include "IssueChartCache.h"
#include "SummaryChecksumCache.h"
#include "TextMessage.h"
#include "TextMessageDao.h"
#include "UnreadTextMessagesSummaryCache.h"

namespace storage_cache_impl {

class TextMessageCache : public TextMessageDao {
public:
    TextMessageCache(TextMessageDao* dao, UserToRoomRelationDao* relations, RoomDao* rooms);

    qint64 nextTextMessageId() override;
    void insertTextMessage(const TextMessage& message) override;
    void updateTextMessage(const TextMessage& message) override;
    void deleteTextMessageByTextMessageId(qint64 textMessageId) override;
    void deleteTextMessagesByUserId(qint64 userId) override;
    void deleteTextMessagesByRoomId(qint64 roomId) override;
    void deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId, const EntityIdRange& range) override;

    TextMessage findTextMessageByTextMessageId(qint64 textMessageId) override;
    TextMessage lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    TextMessage lastTopLevelTextMessageInRoom(qint64 roomId) override;
    TextMessageSet selectTextMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                 const TextMessageType& type) override;
    IssueChart issueChart(const IssueFilter& filter) override;

    FlatSet<qint64> selectAllTextMessageIds() override;
    FlatSet<qint64> selectTextMessageIdsByUserId(qint64 userId) override;
    FlatSet<qint64> selectTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) override;
    QMap<qint64, FlatSet<qint64>> roomIdToTextMessageIdsByUserId(qint64 userId) override;
    TextMessageSet selectTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds) override;

    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId,
                                                             const EntityIdRange& range) override;
    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId) override;
    // SameAnswersTest asks for page sizes from 0 to 4 and expects the answer of the database for
    // each, so 0 must be treated here just as it is there.
    QByteArray textMessageSummaryChecksum(qint64 roomId, int pageSize) override;

    TextMessageSet selectLatestTextMessagesInRoom(qint64 roomId, qint64 lowerTextMessageId,
                                                  int count) override;
    // Messages that are not comments carry 0 as their parent id, so a parentTextMessageId of 0
    // asks for the top level of the room.
    TextMessageSet selectPreviousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                    qint64 upperTextMessageId, int count) override;
    TextMessageSet selectNextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                qint64 lowerTextMessageId, int count) override;

    UnreadTextMessagesSummary unreadTextMessagesSummaryByUserId(qint64 userId) override;
    // Read timestamps are part of a message's properties, so this concerns the messages held here
    // as well as the unread ids of the user.
    void setTextMessageReadTimestampsByTextMessageIds(const FlatSet<qint64>& textMessageIds, qint64 userId,
                                                      qint64 readUtcMillis) override;
    FlatSet<qint64> setReadTimestampsForUnreadTextMessagesInRoom(qint64 roomId, qint64 userId,
                                                                 qint64 readUtcMillis) override;

    FlatSet<qint64> selectUserIdsWhoCreatedTextMessagesInRoom(qint64 roomId) override;
    DiscussionChart discussionChartByRoomId(qint64 roomId) override;
    qint64 textMessageCount() override;
    EntityIdRange topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(qint64 roomId,
                                                                        const TimeRange& range) override;

    void clear();
    QString toString() const;

    // The summaries that take longest to make.
    QByteArray toByteArray() const;
    // After a failure some of the summaries may have been replaced.
    bool fromByteArray(const QByteArray& bytes);

private:
    // Needs both states, because an update may give the message another room, author or parent,
    // and then what is held for the old place is as outdated as what is held for the new one.
    void onTextMessageChanged(const TextMessage& oldMessage, const TextMessage& newMessage);
    void onTextMessageInserted(const TextMessage& message);
    void onTextMessageDeleted(const TextMessage& message);
    void forgetRoom(qint64 roomId);

    // Not owned: nothing here deletes it, so it has to outlive this object.
    TextMessageDao* m_dao;
    ExpiringCache<TextMessage> m_textMessageHash;
    IdToLastModifiedCache m_textMessageIdToLastModifiedCache;
    UnreadTextMessagesSummaryCache m_unreadTextMessagesSummaryCache;
    SummaryChecksumCache m_textMessageSummaryChecksumCache;
    // A set does not tell how many messages an author has in the room, so a deleted message alone
    // is no reason to take its author out.
    LazyHash<qint64, FlatSet<qint64>> m_userIdsByRoomIdCache; // those who wrote in the room
    DiscussionChartCache m_discussionChartCache;
    IssueChartCache m_issueChartCache;
};

} // namespace storage_cache_impl
