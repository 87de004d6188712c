#pragma once

#include "DateTimeDuration.h"
#include "FlatSet.h"
#include "IssueStatus.h"
#include "IssueType.h"
#include "TextMessagePriority.h"
#include "TextMessageReadTimestamps.h"
#include "TextMessageUserReactions.h"

// What changes about a message after it was written. The issue and meeting attributes
// are there for every message and mean something for those types only.
class TextMessageProperties {
public:
    // Unreadable bytes give the defaults: the message itself stays usable.
    static TextMessageProperties fromByteArray(QByteArrayView bytes);
    QByteArray toByteArray() const;

    // For searches through many stored messages: only the read times are looked at,
    // and the second answers without decoding or copying anything.
    static TextMessageReadTimestamps extractTextMessageReadTimestamps(QByteArrayView bytes);
    static bool isReadBy(QByteArrayView bytes, qint64 userId);

    const TextMessagePriority& priority() const { return m_priority; }
    qint64 lastEditedUtcMillis() const { return m_lastEditedUtcMillis; }
    const TextMessageReadTimestamps& textMessageReadTimestamps() const { return m_textMessageReadTimestamps; }
    const IssueType& issueType() const { return m_issueType; }
    const IssueStatus& issueStatus() const { return m_issueStatus; }
    const FlatSet<qint64>& issueAssignees() const { return m_issueAssignees; }
    const DateTimeDuration& dateTimeDuration() const { return m_dateTimeDuration; }
    qint64 repliedToTextMessageId() const { return m_repliedToTextMessageId; }
    const TextMessageUserReactions& textMessageUserReactions() const { return m_textMessageUserReactions; }

    void setPriority(const TextMessagePriority& priority) { m_priority = priority; }
    void setLastEditedUtcMillis(qint64 utcMillis) { m_lastEditedUtcMillis = utcMillis; }
    void setTextMessageReadTimestamps(const TextMessageReadTimestamps& timestamps) {
        m_textMessageReadTimestamps = timestamps;
    }
    void setIssueType(const IssueType& issueType) { m_issueType = issueType; }
    void setIssueStatus(const IssueStatus& issueStatus) { m_issueStatus = issueStatus; }
    void setIssueAssignees(const FlatSet<qint64>& userIds) { m_issueAssignees = userIds; }
    void setDateTimeDuration(const DateTimeDuration& duration) { m_dateTimeDuration = duration; }
    void setRepliedToTextMessageId(qint64 textMessageId) { m_repliedToTextMessageId = textMessageId; }
    void setTextMessageUserReactions(const TextMessageUserReactions& reactions) {
        m_textMessageUserReactions = reactions;
    }

    // For changes in place.
    TextMessageReadTimestamps& mutableTextMessageReadTimestamps() { return m_textMessageReadTimestamps; }
    TextMessageUserReactions& mutableTextMessageUserReactions() { return m_textMessageUserReactions; }

    QString toString() const;

    bool operator==(const TextMessageProperties&) const = default;

private:
    TextMessagePriority m_priority;
    qint64 m_lastEditedUtcMillis = 0;
    TextMessageReadTimestamps m_textMessageReadTimestamps;
    IssueType m_issueType;
    IssueStatus m_issueStatus;
    FlatSet<qint64> m_issueAssignees;
    DateTimeDuration m_dateTimeDuration;
    qint64 m_repliedToTextMessageId = -1; // -1: not a reply
    TextMessageUserReactions m_textMessageUserReactions;
};
