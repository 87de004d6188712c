/*
 * Prepares a statement on its first use and returns the same one afterwards.
 */
#include "PreparedStatementPool.h"

namespace storage_impl {

SQLiteStatement* PreparedStatementPool::preparedStatement(SqlText sql) {
    if (sql.isWriting())
        m_automator.ensureTransaction();

    const auto known = m_statements.find(sql.text());
    if (known != m_statements.end())
        return &known->second;
    // References into an unordered_map survive later insertions, so pointers handed out earlier
    // stay valid.
    return &m_statements.try_emplace(sql.text(), QString::fromUtf8(sql.text()), m_database).first->second;
}

} // namespace storage_impl
