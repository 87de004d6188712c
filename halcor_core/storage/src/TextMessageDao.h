#pragma once

#include "FlatSet.h"

#include <QMap>

class DiscussionChart;
class EntityIdRange;
class EntityIdToLastModifiedMap;
class IssueChart;
class IssueFilter;
class TextMessage;
class TextMessageSet;
class TextMessageType;
class TimeRange;
class UnreadTextMessagesSummary;

// The messages of all rooms. A message without a parent is top-level, the others are comments.
// Id ranges include both ends.
class TextMessageDao {
public:
    virtual ~TextMessageDao() = default;

    virtual qint64 nextTextMessageId() = 0;
    virtual void insertTextMessage(const TextMessage& message) = 0;
    virtual void updateTextMessage(const TextMessage& message) = 0;
    virtual void deleteTextMessageByTextMessageId(qint64 textMessageId) = 0;
    virtual void deleteTextMessagesByUserId(qint64 userId) = 0;
    virtual void deleteTextMessagesByRoomId(qint64 roomId) = 0;
    virtual void deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId,
                                                                 const EntityIdRange& range) = 0;

    virtual TextMessage findTextMessageByTextMessageId(qint64 textMessageId) = 0;
    virtual TextMessage lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) = 0;
    virtual TextMessage lastTopLevelTextMessageInRoom(qint64 roomId) = 0;
    virtual TextMessageSet selectTextMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                         const TextMessageType& type) = 0;
    virtual IssueChart issueChart(const IssueFilter& filter) = 0;

    virtual FlatSet<qint64> selectAllTextMessageIds() = 0;
    virtual FlatSet<qint64> selectTextMessageIdsByUserId(qint64 userId) = 0;
    virtual FlatSet<qint64> selectTextMessageIdsByUserIdAndRoomId(qint64 userId, qint64 roomId) = 0;
    // What the user wrote.
    virtual QMap<qint64, FlatSet<qint64>> roomIdToTextMessageIdsByUserId(qint64 userId) = 0;
    virtual TextMessageSet selectTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds) = 0;

    virtual EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId,
                                                                     const EntityIdRange& range) = 0;
    virtual EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId) = 0;
    // Over the checksums of the room's messages, cut into pages of this size.
    virtual QByteArray textMessageSummaryChecksum(qint64 roomId, int pageSize) = 0;

    // The newest messages with ids above the bound, comments included.
    virtual TextMessageSet selectLatestTextMessagesInRoom(qint64 roomId, qint64 lowerTextMessageId,
                                                          int count) = 0;
    // The nearest messages below or above the bound with the same parent.
    virtual TextMessageSet selectPreviousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                            qint64 upperTextMessageId, int count) = 0;
    virtual TextMessageSet selectNextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                        qint64 lowerTextMessageId, int count) = 0;

    virtual UnreadTextMessagesSummary unreadTextMessagesSummaryByUserId(qint64 userId) = 0;
    virtual void setTextMessageReadTimestampsByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                              qint64 userId, qint64 readUtcMillis) = 0;
    // Gives the ids of the messages that the user had not read before.
    virtual FlatSet<qint64> setReadTimestampsForUnreadTextMessagesInRoom(qint64 roomId, qint64 userId,
                                                                         qint64 readUtcMillis) = 0;

    virtual FlatSet<qint64> selectUserIdsWhoCreatedTextMessagesInRoom(qint64 roomId) = 0;
    virtual DiscussionChart discussionChartByRoomId(qint64 roomId) = 0;
    virtual qint64 textMessageCount() = 0;
    // From the first top-level message created since the range began to the last one before its end.
    virtual EntityIdRange topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(qint64 roomId,
                                                                                const TimeRange& range) = 0;
};
