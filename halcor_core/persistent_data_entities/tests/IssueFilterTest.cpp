/*
 * Checks which issues a filter lets through and that equal filters hash alike. The criteria must
 * all hold, and an empty set leaves its field open. Assignees are the exception: there the
 * includeUnassigned flag changes what an empty or filled set means, so they get a table of their
 * own.
 */
#include "IssueFilter.h"

#include "TestRegistry.h"

class IssueFilterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void assignees() {
        struct Case {
            FlatSet<qint64> wanted;
            bool includeUnassigned;
            // Expected results for an issue with no assignee, with 6, and with 5 and 6.
            bool matchesUnassigned, matches6, matches5And6;
        };
        // With neither ids nor the flag, assignees do not matter; the flag alone asks for
        // unassigned issues; both together accept 5 or nobody; 5 alone has to be among the
        // assignees.
        const Case cases[] = {
            {{}, false, true, true, true},
            {{}, true, true, false, false},
            {{5}, true, true, false, true},
            {{5}, false, false, false, true},
        };
        const auto matches = [](const Case& row, const FlatSet<qint64>& issueAssignees) {
            TextMessageProperties issue;
            issue.setIssueAssignees(issueAssignees);
            return IssueFilter({}, {}, row.wanted, {}, {}, {}, row.includeUnassigned).matches(1, 2, issue);
        };
        for (const Case& row : cases) {
            QCOMPARE(matches(row, {}), row.matchesUnassigned);
            QCOMPARE(matches(row, {6}), row.matches6);
            QCOMPARE(matches(row, {5, 6}), row.matches5And6);
        }
    }

    void everyCriterionMustHold() {
        const IssueFilter filter({1, 3}, {2}, {}, {IssueType::Bug}, {IssueStatus::ToDo},
                                 {TextMessagePriority::High, TextMessagePriority::Low}, false);
        TextMessageProperties issue;
        issue.setIssueType(IssueType::Bug);
        issue.setIssueStatus(IssueStatus::ToDo);
        issue.setPriority(TextMessagePriority::Low);
        QVERIFY(filter.matches(3, 2, issue));
        QVERIFY(!filter.matches(2, 2, issue));
        QVERIFY(!filter.matches(3, 1, issue));

        // Each copy differs in one field from an issue that passes, so that field alone causes the
        // refusal.
        TextMessageProperties other = issue;
        other.setIssueType(IssueType::Task);
        QVERIFY(!filter.matches(3, 2, other));
        other = issue;
        other.setIssueStatus(IssueStatus::Done);
        QVERIFY(!filter.matches(3, 2, other));
        other = issue;
        other.setPriority(TextMessagePriority::Normal);
        QVERIFY(!filter.matches(3, 2, other));
    }

    void keysOfHashes() {
        const auto filter = [](bool includeUnassigned) {
            return IssueFilter({2, 1}, {}, {}, {IssueType::Bug}, {}, {}, includeUnassigned);
        };
        // The two filters are built apart, so this compares contents. Unequal filters get no hash
        // check, as hashes may collide.
        QVERIFY(filter(true) == filter(true));
        QCOMPARE(qHash(filter(true), 7), qHash(filter(true), 7));
        QVERIFY(!(filter(true) == filter(false)));
    }
};

REGISTER_TEST(IssueFilterTest)

#include "IssueFilterTest.moc"
