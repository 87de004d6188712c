/*
 * Declares the lookups of the text message engine, all of them const, on top of the storage and
 * engine access that SubEngine provides. Implementations that write derive from this class and use
 * the same lookups, including the protected findExpectedTextMessage for ids that ought to exist.
 * There are no fields, so results are fetched anew with each call and a caller who needs one
 * several times should keep it.
 */
#pragma once

#include "SubEngine.h"
#include "TextMessageEngine.h"

namespace engine_impl {

// The half of the text message engine that only reads.
class TextMessageQueries : public SubEngine<TextMessageEngine> {
public:
    using SubEngine::SubEngine;

    // A missing message is an ordinary answer here and isn't logged; findExpectedTextMessage is
    // for the cases where it is an error.
    TextMessage findTextMessageByTextMessageId(qint64 textMessageId) const override;
    TextMessage findPreviousTextMessageInRoom(qint64 textMessageId) const override;
    TextMessage lastTextMessageByRoomId(qint64 roomId) const override;
    TextMessage lastTextMessageByUserIdAndRoomId(qint64 userId, qint64 roomId) const override;
    TextMessage lastTopLevelTextMessageInRoom(qint64 roomId) const override;
    // Looks only at messages that aren't comments; lastTextMessageByUserIdAndRoomId makes no such
    // distinction here.
    TextMessage lastTextMessageInMainThreadByUserIdAndRoomId(qint64 userId, qint64 roomId) const override;
    // The parent itself counts, so its author gets it back when he has written no comment below
    // it.
    TextMessage
    lastTextMessageInDiscussionByUserIdAndParentTextMessageId(qint64 userId,
                                                              qint64 parentTextMessageId) const override;
    // Keeps those ids whose messages are in rooms of this user and drops the others silently.
    FlatSet<qint64> visibleTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                          qint64 userId) const override;
    TextMessageSet textMessagesByTextMessageIdsAndUserId(const FlatSet<qint64>& textMessageIds,
                                                         qint64 userId) const override;
    TextMessageSet textMessagesByRoomIdsAndTextMessageType(const FlatSet<qint64>& roomIds,
                                                           const TextMessageType& type) const override;
    IssueChart issueChart(const IssueFilter& filter) const override;
    // Ordered by start time, not by id, which is why it is a list and not a FlatSet.
    QList<qint64> meetingTextMessageIdsByUserIdSortedByMeetingDateTime(qint64 userId) const override;
    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId) const override;
    EntityIdToLastModifiedMap textMessageIdToLastModifiedMap(qint64 roomId,
                                                             const EntityIdRange& range) const override;
    DiscussionChart discussionChartByRoomId(qint64 roomId) const override;
    // Expects the id of a top-level message. That id isn't added to the result by this method, so
    // callers who want the whole discussion insert it themselves.
    FlatSet<qint64> discussionTextMessageIdsByTopLevelTextMessageId(qint64 textMessageId) const override;
    FlatSet<qint64> discussionUserIdsByTopLevelTextMessageId(qint64 textMessageId) const override;
    QByteArray textMessageSummaryChecksum(qint64 roomId, int pageSize) const override;
    TextMessageSet latestTextMessagesInRoom(qint64 roomId, qint64 textMessageId, int count) const override;
    TextMessageSet previousTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId, qint64 textMessageId,
                                              int count) const override;
    TextMessageSet nextTextMessagesInRoom(qint64 roomId, qint64 parentTextMessageId, qint64 textMessageId,
                                          int count) const override;
    FlatSet<qint64> userIdsWhoCreatedTextMessagesInRoom(qint64 roomId) const override;
    qint64 textMessageCount() const override;
    UnreadTextMessagesSummary unreadTextMessagesSummaryByUserId(qint64 userId) const override;

protected:
    // Null, and noted in the log, when there is none.
    TextMessage findExpectedTextMessage(qint64 textMessageId) const;

private:
    // The newest of these messages that fits, or a null one.
    template <class Condition>
    TextMessage findLast(const FlatSet<qint64>& textMessageIds, Condition condition) const;
};

} // namespace engine_impl
