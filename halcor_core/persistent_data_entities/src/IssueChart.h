#pragma once

#include "FlatSet.h"
#include "IssueStatus.h"

#include <QHash>

// The issues that matched a filter, by status, and the rooms and users that occur among them.
class IssueChart {
public:
    IssueChart() = default;
    IssueChart(const QHash<IssueStatus, FlatSet<qint64>>& issueStatusToIssueIds,
               const FlatSet<qint64>& roomIds, const FlatSet<qint64>& userIds,
               const FlatSet<qint64>& assigneeUserIds)
        : m_issueStatusToIssueIds(issueStatusToIssueIds),
          m_roomIds(roomIds),
          m_userIds(userIds),
          m_assigneeUserIds(assigneeUserIds) {}

    // A status without issues has no entry.
    const QHash<IssueStatus, FlatSet<qint64>>& issueStatusToIssueIds() const {
        return m_issueStatusToIssueIds;
    }
    const FlatSet<qint64>& roomIds() const { return m_roomIds; }
    const FlatSet<qint64>& userIds() const { return m_userIds; }
    const FlatSet<qint64>& assigneeUserIds() const { return m_assigneeUserIds; }

private:
    QHash<IssueStatus, FlatSet<qint64>> m_issueStatusToIssueIds;
    FlatSet<qint64> m_roomIds;
    FlatSet<qint64> m_userIds;
    FlatSet<qint64> m_assigneeUserIds;
};
