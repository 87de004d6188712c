#pragma once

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

private:
    void commitTransaction();
    void noticeRollback();

    SQLiteDatabase* m_database;
    QTimer m_commitTimer;
    bool m_isOpen = false;
    int m_lostTransactionCount = 0;
};

} // namespace storage_impl
