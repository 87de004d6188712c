#pragma once

#include "Allowance.h"

#include <QElapsedTimer>
#include <QTimer>

class SQLiteDatabase;

namespace storage_impl {

// Puts all writes of one turn of the event loop into one transaction.
class TransactionAutomator {
public:
    explicit TransactionAutomator(SQLiteDatabase* database);
    ~TransactionAutomator();

    // To be called before every write.
    void ensureTransaction();
    // Commits now instead of at the end of the turn.
    void forceCommitTransaction();

    // How often SQLite has rolled a transaction back by itself.
    int lostTransactionCount();
    // Commits now, for a minute after the database has failed to and until it succeeds again. False when
    // there was no need to, or when so many came at once that they have to wait for the end of the turn.
    bool commitWhileInDoubt();

private:
    void commitTransaction();
    void noticeRollback();

    SQLiteDatabase* m_database;
    QTimer m_commitTimer;
    bool m_isOpen = false;
    int m_lostTransactionCount = 0;
    QElapsedTimer m_timeSinceFailure; // invalid when there is no doubt
    // Each takes some milliseconds, and an import makes thousands of changes in one turn.
    Allowance<int> m_earlyCommits{50, std::chrono::milliseconds(20)};
};

} // namespace storage_impl
