#pragma once

#include "SQLiteStatement.h"
#include "TransactionAutomator.h"

#include <string_view>
#include <unordered_map>

namespace storage_impl {

// A statement's text as a constant of the program: nothing else compiles. So its
// address can stand for the text for as long as the program runs.
class SqlText {
public:
    consteval SqlText(const char* text)
        : m_text(text), m_isWriting(!std::string_view(text).starts_with("SELECT ")) {}

    const char* text() const { return m_text; }
    bool isWriting() const { return m_isWriting; }

private:
    const char* m_text;
    bool m_isWriting;
};

// Keeps every statement prepared for the whole run, and opens the transaction for those that write.
class PreparedStatementPool {
public:
    explicit PreparedStatementPool(SQLiteDatabase* database) : m_database(database), m_automator(database) {}

    SQLiteStatement* preparedStatement(SqlText sql);

    void forceCommitTransaction() { m_automator.forceCommitTransaction(); }
    int lostTransactionCount() { return m_automator.lostTransactionCount(); }
    bool commitWhileInDoubt() { return m_automator.commitWhileInDoubt(); }
    void storeTogether(const std::function<void()>& change) { m_automator.storeTogether(change); }

    SQLiteDatabase* database() const { return m_database; }

private:
    SQLiteDatabase* m_database;
    std::unordered_map<const char*, SQLiteStatement> m_statements; // by the address of the text
    TransactionAutomator m_automator;                              // commits before the statements go
};

} // namespace storage_impl
