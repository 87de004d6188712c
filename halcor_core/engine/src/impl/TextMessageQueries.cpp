/*
 * Answers questions about stored text messages, mostly by passing them to the text message DAO.
 * Where the DAO has no fitting query, ids come from a room map, a discussion chart or the user's
 * rooms, and the messages are then looked up one by one or as a set. Nothing is cached here, so
 * each call sees the present state of the storage. A single message that can't be found comes back
 * null, and a discussion that can't be found as an empty set.
 */
#include "TextMessageQueries.h"

#include "DiscussionChart.h"
#include "EngineError.h"
#include "EntityIdToLastModifiedMap.h"
#include "IssueChart.h"
#include "Storage.h"
#include "TextMessageSet.h"
#include "UnreadTextMessagesSummary.h"
#include "UserToRoomRelationEngine.h"

namespace engine_impl {

TextMessage TextMessageQueries::findTextMessageByTextMessageId(qint64 textMessageId) const {
    return m_storage->textMessageDao()->findTextMessageByTextMessageId(textMessageId);
}

TextMessage TextMessageQueries::findExpectedTextMessage(qint64 textMessageId) const {
    const TextMessage textMessage = findTextMessageByTextMessageId(textMessageId);
    if (textMessage.isNull())
        qCritical() << EngineError::msgTextMessageNotFoundByTextMessageId(textMessageId);
    return textMessage;
}

TextMessage TextMessageQueries::findPreviousTextMessageInRoom(qint64 textMessageId) const {
    const TextMessage textMessage = findTextMessageByTextMessageId(textMessageId);
    if (textMessage.isNull())
        return TextMessage();
    // The map is searched by message id, so "previous" means the next lower id in the room. With
    // ids 3, 7 and 9, a call for 7 has lowerBound stop at 7, and the entry before it is 3. A call
    // for 3 stops at the very beginning, where std::prev would leave the map, hence the check. An
    // empty map is covered as well, as its end is its beginning.
    const EntityIdToLastModifiedMap messagesOfRoom = textMessageIdToLastModifiedMap(textMessage.roomId());
    const auto position = messagesOfRoom.lowerBound(textMessageId);
    if (position == messagesOfRoom.cbegin())
        return TextMessage();
    return findTextMessageByTextMessageId(std::prev(position).key());
}

TextMessage TextMessageQueries::lastTextMessageByRoomId(qint64 roomId) const {
    // For a room without messages, value(0) gives a default-constructed, null message, where at(0)
    // would fail.
    return latestTextMessagesInRoom(roomId, 0, 1).list().value(0);
}

TextMessage TextMessageQueries::lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) const {
    return m_storage->textMessageDao()->lastTextMessageByUserIdAndRoomId(userId, roomId);
}

TextMessage TextMessageQueries::lastTopLevelTextMessageInRoom(qint64 roomId) const {
    return m_storage->textMessageDao()->lastTopLevelTextMessageInRoom(roomId);
}

TextMessage TextMessageQueries::lastTextMessageInMainThreadByUserIdAndRoomId(qint64 userId,
                                                                             qint64 roomId) const {
    // Comments are filtered out here and not in the DAO, so messages are loaded from the newest
    // down until one isn't a comment. For somebody who wrote nothing but comments in the room,
    // this loads all of them and ends with a null message.
    return findLast(m_storage->textMessageDao()->selectTextMessageIdsByUserIdAndRoomId(userId, roomId),
                    [](const TextMessage& textMessage) { return !textMessage.isComment(); });
}

TextMessage TextMessageQueries::lastTextMessageInDiscussionByUserIdAndParentTextMessageId(
    qint64 userId, qint64 parentTextMessageId) const {
    FlatSet<qint64> textMessageIds = discussionTextMessageIdsByTopLevelTextMessageId(parentTextMessageId);
    // The message that heads the discussion counts as part of it. Without this line, its author
    // would get a null message until he had also written a comment.
    textMessageIds.insert(parentTextMessageId);
    return findLast(textMessageIds,
                    [userId](const TextMessage& textMessage) { return textMessage.userId() == userId; });
}

// The body can stay in this .cpp because the template is private and its callers are all here. It
// relies on list() being in ascending order: walking backwards gives the highest id first, so
// "newest" goes by id and not by a date. With ids 2, 5 and 8, where 8 doesn't fit, it loads 8,
// then 5, and never touches 2 if 5 fits.
template <class Condition>
TextMessage TextMessageQueries::findLast(const FlatSet<qint64>& textMessageIds, Condition condition) const {
    const QList<qint64>& ascendingIds = textMessageIds.list();
    for (auto textMessageId = ascendingIds.crbegin(); textMessageId != ascendingIds.crend();
         ++textMessageId) {
        const TextMessage textMessage = findTextMessageByTextMessageId(*textMessageId);
        // An id may have no message, such as an unknown parent that was added to the set above. It
        // is skipped before the condition can look at it.
        if (!textMessage.isNull() && condition(textMessage))
            return textMessage;
    }
    return TextMessage();
}

// A message is visible when it is in one of the user's rooms. If 4 and 8 are asked for and only
// the room of 4 is among them, the result is 4 alone, without any word about 8. The map of each of
// the user's rooms is fetched however few ids are asked for, so one call with many ids is cheaper
// than many calls with one.
FlatSet<qint64> TextMessageQueries::visibleTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                          qint64 userId) const {
    QList<qint64> visibleIds;
    for (const qint64 roomId : m_engine->userToRoomRelationEngine()->roomIdsByUserId(userId))
        visibleIds += textMessageIdToLastModifiedMap(roomId).entityIdsAmong(textMessageIds);
    return FlatSet<qint64>(visibleIds);
}

TextMessageSet
TextMessageQueries::textMessagesByTextMessageIdsAndUserId(const FlatSet<qint64>& textMessageIds,
                                                          qint64 userId) const {
    // Filtering comes before loading, so the set can be smaller than the one asked for. Callers
    // can't take a missing message for a deleted one.
    return m_storage->textMessageDao()->selectTextMessagesByTextMessageIds(
        visibleTextMessageIds(textMessageIds, userId));
}

// Doesn't check who is asking: the caller has to choose rooms that the user may see, as the
// meeting list below does with the user's own rooms.
TextMessageSet
TextMessageQueries::textMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                            const TextMessageType& type) const {
    return m_storage->textMessageDao()->selectTextMessagesByRoomIdsAndTextMessageType(roomIds, type);
}

IssueChart TextMessageQueries::issueChart(const IssueFilter& filter) const {
    return m_storage->textMessageDao()->issueChart(filter);
}

QList<qint64> TextMessageQueries::meetingTextMessageIdsByUserIdSortedByMeetingDateTime(qint64 userId) const {
    const FlatSet<qint64> roomIds = m_engine->userToRoomRelationEngine()->roomIdsByUserId(userId);
    QList<TextMessage> meetings =
        textMessagesByRoomIdsAndTextMessageType(roomIds, TextMessageType::Meeting).list();
    // Sorts by the start time taken from the properties, earliest first, and keeps past meetings.
    // Being stable, it leaves meetings with the same start in the order they came in: ids 5, 6 and
    // 7 with starts 300, 100 and 300 become 6, 5, 7.
    std::ranges::stable_sort(meetings, std::ranges::less(), [](const TextMessage& meeting) {
        return meeting.properties().dateTimeDuration().dateTimeUtcMillis();
    });
    QList<qint64> textMessageIds;
    textMessageIds.reserve(meetings.size());
    for (const TextMessage& meeting : std::as_const(meetings))
        textMessageIds.append(meeting.textMessageId());
    return textMessageIds;
}

EntityIdToLastModifiedMap TextMessageQueries::textMessageIdToLastModifiedMap(qint64 roomId) const {
    return m_storage->textMessageDao()->textMessageIdToLastModifiedMap(roomId);
}

EntityIdToLastModifiedMap
TextMessageQueries::textMessageIdToLastModifiedMap(qint64 roomId, const EntityIdRange& range) const {
    return m_storage->textMessageDao()->textMessageIdToLastModifiedMap(roomId, range);
}

DiscussionChart TextMessageQueries::discussionChartByRoomId(qint64 roomId) const {
    return m_storage->textMessageDao()->discussionChartByRoomId(roomId);
}

// The chart is made per room, so the message is looked up first to learn its room. A comment is
// refused rather than traced to its parent. An empty result can therefore mean an unknown id, a
// comment or a discussion without comments; only the first two are logged.
FlatSet<qint64>
TextMessageQueries::discussionTextMessageIdsByTopLevelTextMessageId(qint64 textMessageId) const {
    const TextMessage textMessage = findExpectedTextMessage(textMessageId);
    if (textMessage.isNull())
        return {};
    if (textMessage.isComment()) {
        qCritical() << EngineError::msgTopLevelTextMessageExpectedByTextMessageId(textMessageId);
        return {};
    }
    return discussionChartByRoomId(textMessage.roomId()).childrenTextMessageIds(textMessageId);
}

// Gives the authors of the comments, each once: comments by 5, 9 and 5 give 5 and 9. The author of
// the top-level message is included only if he commented, too. A comment that can't be loaded is
// logged and left out.
FlatSet<qint64> TextMessageQueries::discussionUserIdsByTopLevelTextMessageId(qint64 textMessageId) const {
    FlatSet<qint64> userIds;
    for (const qint64 commentId : discussionTextMessageIdsByTopLevelTextMessageId(textMessageId)) {
        if (const TextMessage comment = findExpectedTextMessage(commentId); !comment.isNull())
            userIds.insert(comment.userId());
    }
    return userIds;
}

QByteArray TextMessageQueries::textMessageSummaryChecksum(qint64 roomId, int pageSize) const {
    return m_storage->textMessageDao()->textMessageSummaryChecksum(roomId, pageSize);
}

// The arguments reach the DAO unchecked. lastTextMessageByRoomId counts on an id of 0 with a count
// of 1 giving the newest message of the room.
TextMessageSet TextMessageQueries::latestTextMessagesInRoom(qint64 roomId, qint64 textMessageId,
                                                            int count) const {
    return m_storage->textMessageDao()->selectLatestTextMessagesInRoom(roomId, textMessageId, count);
}

TextMessageSet TextMessageQueries::previousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                              qint64 textMessageId, int count) const {
    return m_storage->textMessageDao()->selectPreviousTextMessagesInRoom(roomId, parentTextMessageId,
                                                                         textMessageId, count);
}

TextMessageSet TextMessageQueries::nextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId,
                                                          qint64 textMessageId, int count) const {
    return m_storage->textMessageDao()->selectNextTextMessagesInRoom(roomId, parentTextMessageId,
                                                                     textMessageId, count);
}

FlatSet<qint64> TextMessageQueries::userIdsWhoCreatedTextMessagesInRoom(qint64 roomId) const {
    return m_storage->textMessageDao()->selectUserIdsWhoCreatedTextMessagesInRoom(roomId);
}

qint64 TextMessageQueries::textMessageCount() const {
    return m_storage->textMessageDao()->textMessageCount();
}

UnreadTextMessagesSummary TextMessageQueries::unreadTextMessagesSummaryByUserId(qint64 userId) const {
    return m_storage->textMessageDao()->unreadTextMessagesSummaryByUserId(userId);
}

} // namespace engine_impl
