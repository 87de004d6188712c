/*
 * Adds the writing side of the text message engine to the lookups inherited from
 * TextMessageQueries, so one object answers for reading, creating, updating, deleting and marking
 * as read. Constructors are inherited too, and the class declares no fields, so it has no state
 * beyond that of its bases. The private helpers report a refusal through their result, false or a
 * null message, which their callers have to check.
 */
#pragma once

#include "TextMessageQueries.h"

namespace engine_impl {

class TextMessageEngineImpl : public TextMessageQueries {
public:
    using TextMessageQueries::TextMessageQueries;

    qint64 nextTextMessageId() override;
    qint64 createTextMessage(qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                             const TextMessageType& textMessageType, const TextMarkupType& textMarkupType,
                             const QString& text, const TextMessageProperties& properties) override;
    void createTextMessage(const TextMessage& textMessage) override;
    void updateTextMessage(const TextMessage& textMessage) override;
    void createOrUpdateTextMessages(const TextMessageSet& textMessages) override;
    void deleteTextMessageByTextMessageId(qint64 textMessageId) override;
    void deleteTextMessagesByUserId(qint64 userId) override;
    void deleteTextMessagesByRoomId(qint64 roomId) override;
    void deleteTextMessagesByRoomIdAndTextMessageIdRange(qint64 roomId, const EntityIdRange& range) override;

    // Maps message ids to read times in UTC milliseconds, so each message can have its own time,
    // while announceAsRead takes a single time for a whole set.
    void setTextMessageReadTimestamps(qint64 userId,
                                      const QMap<qint64, qint64>& textMessageIdToUtcMillis) override;
    void markAsReadTextMessagesByTextMessageIds(const FlatSet<qint64>& textMessageIds,
                                                qint64 userId) override;
    void markAsReadAllUnreadTextMessagesInRoom(qint64 roomId, qint64 userId) override;

private:
    bool doCreateTextMessage(const TextMessage& textMessage);
    // Gives the message as it was before, or a null one when the update is refused.
    TextMessage doUpdateTextMessage(const TextMessage& textMessage);
    bool hasAuthorAndRoom(const TextMessage& textMessage) const;

    void deleteTextMessages(const QList<qint64>& textMessageIds);
    QList<qint64> textMessageIdWithCommentsBefore(const TextMessage& textMessage) const;
    void deleteTextMessageWithAttachments(qint64 textMessageId);

    void announceAsRead(const FlatSet<qint64>& textMessageIds, qint64 userId, qint64 readUtcMillis);
};

} // namespace engine_impl
