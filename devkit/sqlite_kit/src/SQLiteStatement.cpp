/*
 * Wraps one prepared statement of a database from its preparation to its finalization. Values are
 * bound first, then exec() or nextRow() steps the statement, and value() reads the columns of the
 * current row. It must be reset before values are bound for another run. The database has to
 * outlive it.
 */
#include "SQLiteStatement.h"

#include "DataLayerException.h"
#include "SQLiteDatabase.h"
#include "SQLiteResultCode.h"

#include <QDebug>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

SQLiteStatement::SQLiteStatement(const QString& sql, SQLiteDatabase* database)
    : m_statement(database->prepareStmt(sql)) {}

SQLiteStatement::~SQLiteStatement() {
    // sqlite3_finalize() repeats the error of the latest step, so a failure that exec() or
    // nextRow() has thrown is also logged here, unless a reset came between.
    const SQLiteResultCode result(sqlite3_finalize(m_statement));
    if (result.isError())
        qCritical() << result.errorString();
}

void SQLiteStatement::exec() {
    const int code = sqlite3_step(m_statement);
    // SQLite itself takes back only this statement when it changes many rows. The transaction could then
    // still be committed, and half of a change with it.
    sqlite3* const connection = sqlite3_db_handle(m_statement);
    // Autocommit is 0 only while a transaction is open; otherwise there is nothing to roll back.
    // The result is ignored, because the full disk is what the caller must hear of.
    if (code == SQLITE_FULL && sqlite3_get_autocommit(connection) == 0)
        sqlite3_exec(connection, "ROLLBACK", nullptr, nullptr, nullptr);
    // A row counts as a failure too. SQLITE_ROW has no error text, so the reason in the exception
    // is then empty.
    if (code != SQLITE_DONE)
        throw DataLayerException(u"void SQLiteStatement::exec():37"_s, SQLiteResultCode(code).errorString());
}

bool SQLiteStatement::nextRow() {
    const int code = sqlite3_step(m_statement);
    SQLiteResultCode(code).throwOnError("bool SQLiteStatement::nextRow():44");
    // What is left is ROW or DONE, or OK, which a step does not give.
    return code == SQLITE_ROW;
}

void SQLiteStatement::reset() {
    // sqlite3_reset() returns the error of the latest step although it has reset the statement, so
    // this can throw after a failed step and the statement is still ready.
    SQLiteResultCode(sqlite3_reset(m_statement)).throwOnError("void SQLiteStatement::reset():57");
}

void SQLiteStatement::bind(int index, bool value) {
    // SQLite has no type for truth values and stores them as integers.
    SQLiteResultCode(sqlite3_bind_int(m_statement, index, value ? 1 : 0))
        .throwOnError("void SQLiteStatement::bind(int, bool):64");
}

void SQLiteStatement::bind(int index, qint32 value) {
    SQLiteResultCode(sqlite3_bind_int(m_statement, index, value))
        .throwOnError("void SQLiteStatement::bind(int, qint32):72");
}

void SQLiteStatement::bind(int index, qint64 value) {
    SQLiteResultCode(sqlite3_bind_int64(m_statement, index, value))
        .throwOnError("void SQLiteStatement::bind(int, qint64):80");
}

void SQLiteStatement::bind(int index, const QString& value) {
    const QByteArray text = value.toUtf8();
    // SQLITE_TRANSIENT makes SQLite copy the bytes, which are gone when this method returns. The
    // size counts bytes, not characters: "grüß" has 4 characters and 6 bytes.
    SQLiteResultCode(sqlite3_bind_text64(m_statement, index, text.constData(), sqlite3_uint64(text.size()),
                                         SQLITE_TRANSIENT, SQLITE_UTF8))
        .throwOnError("void SQLiteStatement::bind(int, const QString &):98");
}

void SQLiteStatement::bind(int index, const QByteArray& value) {
    // constData() is never null, which SQLite would store as NULL.
    SQLiteResultCode(sqlite3_bind_blob64(m_statement, index, value.constData(), sqlite3_uint64(value.size()),
                                         SQLITE_TRANSIENT))
        .throwOnError("void SQLiteStatement::bind(int, const QByteArray &):114");
}

void SQLiteStatement::value(int column, bool* out) const {
    *out = sqlite3_column_int(m_statement, column) != 0;
}

void SQLiteStatement::value(int column, qint32* out) const {
    *out = sqlite3_column_int(m_statement, column);
}

void SQLiteStatement::value(int column, qint64* out) const {
    *out = sqlite3_column_int64(m_statement, column);
}

void SQLiteStatement::value(int column, QString* out) const {
    QByteArrayView bytes;
    // An empty view has a null pointer, and fromUtf8() makes a null string of that.
    value(column, &bytes);
    *out = QString::fromUtf8(bytes);
}

void SQLiteStatement::value(int column, QByteArray* out) const {
    // The view points into SQLite's memory; toByteArray() copies it, so the result outlives the
    // next step.
    QByteArrayView bytes;
    value(column, &bytes);
    *out = bytes.isEmpty() ? QByteArray() : bytes.toByteArray();
}

void SQLiteStatement::value(int column, QByteArrayView* out) const {
    // The size first: asking for it turns a number into its text.
    const int size = sqlite3_column_bytes(m_statement, column);
    *out = size <= 0
               ? QByteArrayView()
               : QByteArrayView(static_cast<const char*>(sqlite3_column_blob(m_statement, column)), size);
}
