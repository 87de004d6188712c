/*
 * Bundles the criteria of an issue query so that they can be tested against one issue and, through
 * operator== and qHash, serve as a key in Qt's hash containers. There are no setters, so a
 * filter's hash does not shift under it by a change of one criterion.
 */
#pragma once

#include "TextMessageProperties.h"

// Which issues a query wants. An empty set leaves its criterion open.
class IssueFilter {
public:
    IssueFilter(const FlatSet<qint64>& userIds, const FlatSet<qint64>& roomIds,
                const FlatSet<qint64>& assigneeUserIds, const FlatSet<IssueType>& issueTypes,
                const FlatSet<IssueStatus>& issueStatuses, const FlatSet<TextMessagePriority>& priorities,
                bool includeUnassigned);

    const FlatSet<qint64>& userIds() const { return m_userIds; }
    const FlatSet<qint64>& roomIds() const { return m_roomIds; }
    const FlatSet<qint64>& assigneeUserIds() const { return m_assigneeUserIds; }
    const FlatSet<IssueType>& issueTypes() const { return m_issueTypes; }
    const FlatSet<IssueStatus>& issueStatuses() const { return m_issueStatuses; }
    const FlatSet<TextMessagePriority>& priorities() const { return m_priorities; }
    bool includeUnassigned() const { return m_includeUnassigned; }

    // The user is the author of the issue.
    bool matches(qint64 userId, qint64 roomId, const TextMessageProperties& properties) const;

    size_t hashCode(size_t seed) const;
    // Compares member by member, so a new field takes part without further work, while hashCode
    // names its fields by hand.
    bool operator==(const IssueFilter&) const = default;

private:
    bool matchesAssignees(const FlatSet<qint64>& issueAssignees) const;

    FlatSet<qint64> m_userIds;
    FlatSet<qint64> m_roomIds;
    FlatSet<qint64> m_assigneeUserIds;
    FlatSet<IssueType> m_issueTypes;
    FlatSet<IssueStatus> m_issueStatuses;
    FlatSet<TextMessagePriority> m_priorities;
    // Adds unassigned issues to those of the wanted assignees; when no assignees are wanted, it
    // restricts the match to unassigned issues.
    bool m_includeUnassigned;
};

// A free function, because Qt's hash containers look up qHash by the key's type.
inline size_t qHash(const IssueFilter& filter, size_t seed = 0) {
    return filter.hashCode(seed);
}
