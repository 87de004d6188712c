#pragma once

#include "SQLiteStatement.h"

#include <memory>

// One use of a statement: bind every parameter in the order of the question marks, then
// either exec() once or nextRow() until it is false, reading the columns in their order.
class SQLiteStatementWrapper {
public:
    // Borrows the statement, and leaves it reset for its next use.
    explicit SQLiteStatementWrapper(SQLiteStatement* statement) : m_statement(statement) {}
    // Prepares a statement for this use only.
    SQLiteStatementWrapper(const QString& sql, SQLiteDatabase* database);
    ~SQLiteStatementWrapper();
    SQLiteStatementWrapper(const SQLiteStatementWrapper&) = delete;
    SQLiteStatementWrapper& operator=(const SQLiteStatementWrapper&) = delete;

    void exec() { m_statement->exec(); }
    bool nextRow();

    void bind(bool value) { m_statement->bind(m_bindIndex++, value); }
    void bind(qint32 value) { m_statement->bind(m_bindIndex++, value); }
    void bind(qint64 value) { m_statement->bind(m_bindIndex++, value); }
    void bind(const QString& value) { m_statement->bind(m_bindIndex++, value); }
    void bind(const QByteArray& value) { m_statement->bind(m_bindIndex++, value); }

    bool nextBool() { return next<bool>(); }
    qint32 nextInt32() { return next<qint32>(); }
    qint64 nextInt64() { return next<qint64>(); }
    QByteArray nextByteArray() { return next<QByteArray>(); }
    // Valid until the next row.
    QByteArrayView nextByteArrayView() { return next<QByteArrayView>(); }
    QString nextString() { return next<QString>(); }

private:
    template <class T>
    T next() {
        T value;
        m_statement->value(m_columnIndex++, &value);
        return value;
    }

    std::unique_ptr<SQLiteStatement> m_ownStatement;
    SQLiteStatement* m_statement;
    int m_bindIndex = 1;
    int m_columnIndex = 0;
};
