#pragma once

#include "RateLimit.h"

#include <QDeadlineTimer>
#include <QTimer>

#include <functional>
#include <optional>

class SQLiteDatabase;

namespace storage_impl {

// The database has lately failed, and may do so again. Each failure begins it anew.
struct Doubt {
    QDeadlineTimer end{std::chrono::minutes(1)};
    // Each takes some milliseconds, and one turn can make thousands of changes.
    RateLimit earlyCommits{50, std::chrono::milliseconds(20)};
};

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
    // Commits now, for a minute after the database has failed to. False when there was no need to, or when so
    // many came at once, and succeeded, that they have to wait for the end of the turn.
    bool commitWhileInDoubt();
    // Commits the changes that the function makes, or keeps none and throws.
    void storeTogether(const std::function<void()>& change);

private:
    void commitTransaction();
    void noticeRollback();
    void onChangesLost();

    SQLiteDatabase* m_database;
    QTimer m_commitTimer;
    bool m_isOpen = false;
    bool m_isStoringTogether = false;
    int m_lostTransactionCount = 0;
    std::optional<Doubt> m_doubt;
};

} // namespace storage_impl
