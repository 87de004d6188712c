#pragma once

#include "EntityIdCounterDaoImpl.h"
#include "PreparedStatementPool.h"
#include "SQLiteDatabase.h"
#include "SQLiteStatementWrapper.h"

#include <QStringList>

#include <functional>

namespace storage_impl {

// What every table class works with. The values are bound to the question marks in their order.
class DaoImplNeeds {
public:
    explicit DaoImplNeeds(SQLiteDatabase* database) : m_statementPool(database), m_idCounter(this) {}

    template <class... Values>
    void exec(SqlText sql, const Values&... values) {
        m_idCounter.restoreLostIds();
        execAlone(sql, values...);
    }

    // For the id counter itself.
    template <class... Values>
    void execAlone(SqlText sql, const Values&... values) {
        SQLiteStatementWrapper statement(m_statementPool.preparedStatement(sql));
        (statement.bind(values), ...);
        statement.exec();
    }

    // For records that others refer to: replacing such a row by a new one would
    // make SQLite search everything that refers to it.
    template <class... Values>
    void updateOrInsert(SqlText updateSql, SqlText insertSql, const Values&... values) {
        exec(updateSql, values...);
        if (database()->changedRowCount() == 0)
            exec(insertSql, values...);
    }

    // The first column of the first row.
    template <class... Values>
    qint64 number(SqlText sql, qint64 valueWithoutRow, const Values&... values) {
        SQLiteStatementWrapper statement(m_statementPool.preparedStatement(sql));
        (statement.bind(values), ...);
        return statement.nextRow() ? statement.nextInt64() : valueWithoutRow;
    }

    // The first row as a record; the default record when there is none.
    template <class FromRow, class... Values>
    auto find(SqlText sql, FromRow fromRow, const Values&... values) {
        using Record = std::invoke_result_t<FromRow, SQLiteStatementWrapper*>;
        SQLiteStatementWrapper statement(m_statementPool.preparedStatement(sql));
        (statement.bind(values), ...);
        return statement.nextRow() ? std::invoke(fromRow, &statement) : Record();
    }

    template <class Visit, class... Values>
    void forEachRow(SqlText sql, Visit visit, const Values&... values) {
        SQLiteStatementWrapper statement(m_statementPool.preparedStatement(sql));
        (statement.bind(values), ...);
        while (statement.nextRow())
            visit(&statement);
    }

    // For a text composed at run time: prepared for this one call, and no reason to open a transaction.
    template <class Visit>
    void forEachRowOnce(const QString& sql, Visit visit) {
        SQLiteStatementWrapper statement(sql, database());
        while (statement.nextRow())
            visit(&statement);
    }

    // All rows as records in a set or list.
    template <class Records, class FromRow, class... Values>
    Records select(SqlText sql, FromRow fromRow, const Values&... values) {
        Records records;
        forEachRow(sql, appendTo(&records, fromRow), values...);
        return records;
    }

    template <class Records, class FromRow>
    Records selectOnce(const QString& sql, FromRow fromRow) {
        Records records;
        forEachRowOnce(sql, appendTo(&records, fromRow));
        return records;
    }

    // For the schema; opens no transaction.
    void execSqlQuery(const QString& sql);
    void createIndexesIfNotExists(const QString& tableName, const QStringList& columnNames);

    qint64 nextEntityId(const EntityType& entityType) { return m_idCounter.nextEntityId(entityType); }
    void forceCommitTransaction() { m_statementPool.forceCommitTransaction(); }
    int lostTransactionCount() { return m_statementPool.lostTransactionCount(); }
    bool commitWhileInDoubt() { return m_statementPool.commitWhileInDoubt(); }
    void storeTogether(const std::function<void()>& change) { m_statementPool.storeTogether(change); }

private:
    template <class Records, class FromRow>
    static auto appendTo(Records* records, FromRow fromRow) {
        return [records, fromRow](SQLiteStatementWrapper* row) {
            if constexpr (requires { records->insert(std::invoke(fromRow, row)); })
                records->insert(std::invoke(fromRow, row));
            else
                records->append(std::invoke(fromRow, row));
        };
    }

    SQLiteDatabase* database() const { return m_statementPool.database(); }

    PreparedStatementPool m_statementPool;
    EntityIdCounterDaoImpl m_idCounter;
};

} // namespace storage_impl
