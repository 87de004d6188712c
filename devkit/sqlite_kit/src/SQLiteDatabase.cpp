/*
 * Opens an SQLite connection, runs SQL on it and closes it again. The constructor creates a
 * missing file with narrow permissions before SQLite opens it. Return codes pass through
 * SQLiteResultCode, which throws on an error; the destructor only logs. Statements from
 * prepareStmt() belong to the connection and must be finalized before it closes.
 */
#include "SQLiteDatabase.h"

#include "DataLayerException.h"
#include "SQLiteResultCode.h"

#include <QDebug>
#include <QFile>

#include <sqlite3.h>

#include <limits>
#include <memory>

using namespace Qt::StringLiterals;

namespace {

// SQLite itself would let everybody read the file, and it holds passwords and session ids.
// A failure here needs no report: SQLite meets the same one.
void createPrivateFileIfMissing(const QString& filePathName) {
    // NewOnly makes open() fail when the file exists, so its content and permissions stay. Without
    // the check, a real file named ":memory:" would appear.
    if (filePathName != ":memory:"_L1)
        QFile(filePathName)
            .open(QIODevice::WriteOnly | QIODevice::NewOnly, QFile::ReadOwner | QFile::WriteOwner);
}

} // namespace

SQLiteDatabase::SQLiteDatabase(const QString& databaseFilePathName)
    : m_databaseFilePathName(databaseFilePathName) {
    createPrivateFileIfMissing(databaseFilePathName);

    // FULLMUTEX lets several threads use the connection in turn, and EXRESCODE makes SQLite return
    // its extended result codes.
    constexpr int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_FULLMUTEX |
                          SQLITE_OPEN_PRIVATECACHE | SQLITE_OPEN_EXRESCODE;
    const int openCode =
        sqlite3_open_v2(databaseFilePathName.toUtf8().constData(), &m_sqliteConnection, flags, nullptr);
    // A connection that failed to open must still be closed.
    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> connection(m_sqliteConnection, sqlite3_close);
    SQLiteResultCode(openCode).throwOnError("SQLiteDatabase::SQLiteDatabase(const QString &):35",
                                            databaseFilePathName);
    if (!connection)
        throw DataLayerException(u"SQLiteDatabase::SQLiteDatabase(const QString &):40"_s,
                                 "m_sqliteConnection == nullptr; "_L1 + databaseFilePathName);
    // The longest timeout, 2,147,483,647 ms, is nearly 25 days. A throw here still closes the
    // connection through the guard, as no destructor runs for an object whose constructor throws.
    SQLiteResultCode(sqlite3_busy_timeout(m_sqliteConnection, std::numeric_limits<int>::max()))
        .throwOnError("SQLiteDatabase::SQLiteDatabase(const QString &):49");
    (void)connection.release();
}

SQLiteDatabase::~SQLiteDatabase() {
    // While a statement is not finalized, sqlite3_close() refuses with SQLITE_BUSY and leaves the
    // connection open. A destructor must not throw, so this is only logged.
    const SQLiteResultCode result(sqlite3_close(m_sqliteConnection));
    if (result.isError())
        qCritical() << result.errorString();
}

void SQLiteDatabase::exec(const QString& sql) {
    SQLiteResultCode(sqlite3_exec(m_sqliteConnection, sql.toUtf8().constData(), nullptr, nullptr, nullptr))
        .throwOnError("void SQLiteDatabase::exec(const QString &):74", sql);
}

sqlite3_stmt* SQLiteDatabase::prepareStmt(const QString& sql) {
    const QByteArray text = sql.toUtf8();
    sqlite3_stmt* sqlStatement = nullptr;
    // Only the first statement of the text is compiled; the null for the tail ignores the rest.
    SQLiteResultCode(sqlite3_prepare_v3(m_sqliteConnection, text.constData(), int(text.size()),
                                        SQLITE_PREPARE_PERSISTENT, &sqlStatement, nullptr))
        .throwOnError("sqlite3_stmt *SQLiteDatabase::prepareStmt(const QString &):98", sql);
    // Text without a statement, such as a lone comment, is no error for SQLite but gives a null
    // pointer.
    if (!sqlStatement)
        throw DataLayerException(u"sqlite3_stmt *SQLiteDatabase::prepareStmt(const QString &):102"_s,
                                 "sqlStatement == nullptr; "_L1 + sql);
    return sqlStatement;
}

bool SQLiteDatabase::isInTransaction() const {
    // Autocommit is off from BEGIN until COMMIT or ROLLBACK.
    return sqlite3_get_autocommit(m_sqliteConnection) == 0;
}

qint64 SQLiteDatabase::changedRowCount() const {
    return sqlite3_changes64(m_sqliteConnection);
}
