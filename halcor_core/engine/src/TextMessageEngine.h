/*
 * Pure virtual interface for text messages: creating, changing and deleting them, finding them by
 * room, user or discussion, and keeping what each user has read. The parent id ties messages
 * together: 0 stands for no parent, and a comment names the top-level message it belongs to.
 * Several queries therefore come in variants for the whole room, its main thread or one
 * discussion. Checksums and last-modified maps describe a room without its texts. Read state
 * belongs to a user and a message together, so the methods for it take a user id.
 */
#pragma once

#include "FlatSet.h"

#include <QMap>
#include <QObject>

class DiscussionChart;
class EntityIdRange;
class EntityIdToLastModifiedMap;
class IssueChart;
class IssueFilter;
class TextMarkupType;
class TextMessage;
class TextMessageProperties;
class TextMessageSet;
class TextMessageType;
class UnreadTextMessagesSummary;

// Text messages, the questions about them and who has read them.
// A comment is a message with a parent; a discussion is a top-level message's comments.
class TextMessageEngine : public QObject {
public:
    using QObject::QObject;

    // Gives the id for a TextMessage that the caller builds itself; the createTextMessage() that
    // takes the single parts gets its own.
    virtual qint64 nextTextMessageId() = 0;
    // The id is returned, and used up, also when the message is refused.
    virtual qint64 createTextMessage(qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                                     const TextMessageType& textMessageType,
                                     const TextMarkupType& textMarkupType, const QString& text,
                                     const TextMessageProperties& properties) = 0;
    // The message brings its id along, so nothing is returned.
    virtual void createTextMessage(const TextMessage& textMessage) = 0;
    virtual void updateTextMessage(const TextMessage& textMessage) = 0;
    // For a set in which some messages may be stored already; the caller needn't separate them
    // from the new ones.
    virtual void createOrUpdateTextMessages(const TextMessageSet& textMessages) = 0;
    // The first deletion in a room can take much longer than the next ones, because it waits until
    // the room's discussion chart is read.
    virtual void deleteTextMessageByTextMessageId(qint64 textMessageId) = 0;
    virtual void deleteTextMessagesByUserId(qint64 userId) = 0;
    virtual void deleteTextMessagesByRoomId(qint64 roomId) = 0;
    virtual void deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId,
                                                                 const EntityIdRange& range) = 0;

    virtual TextMessage findTextMessageByTextMessageId(qint64 textMessageId) const = 0;
    virtual TextMessage findPreviousTextMessageInRoom(qint64 textMessageId) const = 0;
    virtual TextMessage lastTextMessageByRoomId(qint64 roomId) const = 0;
    // Not narrowed to a thread, unlike the two queries below for the main thread and for a single
    // discussion.
    virtual TextMessage lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) const = 0;
    virtual TextMessage lastTopLevelTextMessageInRoom(qint64 roomId) const = 0;
    virtual TextMessage lastTextMessageInMainThreadByUserIdAndRoomId(qint64 userId, qint64 roomId) const = 0;
    virtual TextMessage
    lastTextMessageInDiscussionByUserIdAndParentTextMessageId(qint64 userId,
                                                              qint64 parentTextMessageId) const = 0;
    // Those of the rooms that the user is in.
    virtual FlatSet<qint64> visibleTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                  qint64 userId) const = 0;
    virtual TextMessageSet textMessagesByTextMessageIdsAndUserId(const FlatSet<qint64>& textMessageIds,
                                                                 qint64 userId) const = 0;
    virtual TextMessageSet textMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                                   const TextMessageType& type) const = 0;
    virtual IssueChart issueChart(const IssueFilter& filter) const = 0;
    virtual QList<qint64> meetingTextMessageIdsByUserIdSortedByMeetingDateTime(qint64 userId) const = 0;
    // Enough to compare two copies of a room: an id that one of them lacks was created or deleted,
    // and an id with a different time was modified.
    virtual EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId) const = 0;
    // The same for a stretch of ids, when the rest of the room needn't be looked at.
    virtual EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId,
                                                                     const EntityIdRange& range) const = 0;
    virtual DiscussionChart discussionChartByRoomId(qint64 roomId) const = 0;
    // Expects the id of the message that the discussion hangs on, not that of one of its comments.
    virtual FlatSet<qint64> discussionTextMessageIdsByTopLevelTextMessageId(qint64 textMessageId) const = 0;
    virtual FlatSet<qint64> discussionUserIdsByTopLevelTextMessageId(qint64 textMessageId) const = 0;
    // Values are comparable only when they were taken with the same page size.
    virtual QByteArray textMessageSummaryChecksum(qint64 roomId, int pageSize) const = 0;
    virtual TextMessageSet latestTextMessagesInRoom(qint64 roomId, qint64 textMessageId, int count) const = 0;
    // The parent id picks the thread, textMessageId the place in it to go back from, and count
    // limits the result; near the start of a thread there may be fewer.
    virtual TextMessageSet previousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                      qint64 textMessageId, int count) const = 0;
    // The counterpart in the other direction, with the same order of arguments. All three ids are
    // qint64, so the compiler won't notice when two are swapped.
    virtual TextMessageSet nextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                  qint64 textMessageId, int count) const = 0;
    virtual FlatSet<qint64> userIdsWhoCreatedTextMessagesInRoom(qint64 roomId) const = 0;
    virtual qint64 textMessageCount() const = 0;

    // Maps each message id to its own time, so one call can report messages read at different
    // moments. A QMap holds one value for a key, so no message can appear with two times.
    virtual void setTextMessageReadTimestamps(qint64 userId,
                                              const QMap<qint64, qint64>& textMessageIdToUtcMillis) = 0;
    virtual UnreadTextMessagesSummary unreadTextMessagesSummaryByUserId(qint64 userId) const = 0;
    // No time is passed here; a caller that knows when each message was read uses
    // setTextMessageReadTimestamps().
    virtual void markAsReadTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                        qint64 userId) = 0;
    // The room comes before the user here, the other way round than in
    // lastTextMessageByUserIdAndRoomId(); swapped ids would still compile.
    virtual void markAsReadAllUnreadTextMessagesInRoom(qint64 roomId, qint64 userId) = 0;
};
