#include "SQLiteStatementWrapper.h"

#include "DataLayerException.h"

SQLiteStatementWrapper::SQLiteStatementWrapper(const QString& sql, SQLiteDatabase* database)
    : m_ownStatement(std::make_unique<SQLiteStatement>(sql, database)), m_statement(m_ownStatement.get()) {}

SQLiteStatementWrapper::~SQLiteStatementWrapper() {
    if (m_ownStatement)
        return;
    try {
        m_statement->reset();
    } catch (const DataLayerException&) {
        // The error of the last step once more, which has been thrown already.
    }
}

bool SQLiteStatementWrapper::nextRow() {
    m_columnIndex = 0;
    return m_statement->nextRow();
}
