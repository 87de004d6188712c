/*
 * Decides whether an issue meets a query: author, room, assignees, type, status and priority must
 * all fit, and the test stops at the first that does not. Assignees have a method of their own
 * because the flag for unassigned issues changes what an empty set means.
 */
#include "IssueFilter.h"

#include <QHashFunctions>

#include <algorithm>

namespace {

template <class T>
bool isOpenOrContains(const FlatSet<T>& wanted, const T& value) {
    return wanted.isEmpty() || wanted.contains(value);
}

} // namespace

IssueFilter::IssueFilter(const FlatSet<qint64>& userIds, const FlatSet<qint64>& roomIds,
                         const FlatSet<qint64>& assigneeUserIds, const FlatSet<IssueType>& issueTypes,
                         const FlatSet<IssueStatus>& issueStatuses,
                         const FlatSet<TextMessagePriority>& priorities, bool includeUnassigned)
    : m_userIds(userIds),
      m_roomIds(roomIds),
      m_assigneeUserIds(assigneeUserIds),
      m_issueTypes(issueTypes),
      m_issueStatuses(issueStatuses),
      m_priorities(priorities),
      m_includeUnassigned(includeUnassigned) {}

bool IssueFilter::matches(qint64 userId, qint64 roomId, const TextMessageProperties& properties) const {
    return isOpenOrContains(m_userIds, userId) && isOpenOrContains(m_roomIds, roomId) &&
           matchesAssignees(properties.issueAssignees()) &&
           isOpenOrContains(m_issueTypes, properties.issueType()) &&
           isOpenOrContains(m_issueStatuses, properties.issueStatus()) &&
           isOpenOrContains(m_priorities, properties.priority());
}

bool IssueFilter::matchesAssignees(const FlatSet<qint64>& issueAssignees) const {
    if (issueAssignees.isEmpty() && m_includeUnassigned)
        return true;
    // With no assignees wanted, the flag alone decides. If it is set, unassigned issues have
    // already been accepted above and the rest fail; if it is clear, every issue passes,
    // unassigned ones included.
    if (m_assigneeUserIds.isEmpty())
        return !m_includeUnassigned;
    // One common user is enough: assignees 4 and 7 match a filter for 7 and 9. An unassigned issue
    // fails here, since any_of over nothing is false.
    return std::any_of(issueAssignees.begin(), issueAssignees.end(),
                       [this](qint64 userId) { return m_assigneeUserIds.contains(userId); });
}

// May use only members that operator== compares, or equal filters could get different hashes.
size_t IssueFilter::hashCode(size_t seed) const {
    return qHashMulti(seed, m_userIds.list(), m_roomIds.list(), m_assigneeUserIds.list(), m_issueTypes.list(),
                      m_issueStatuses.list(), m_priorities.list(), m_includeUnassigned);
}
