#pragma once

#include <QString>

struct sqlite3;
struct sqlite3_stmt;

// One open connection to a database file, from the constructor to the destructor.
// Every statement must be gone before it. Failures are thrown as DataLayerException.
class SQLiteDatabase {
public:
    // Creates the file when it is missing. Waits for locks of other connections instead of failing.
    explicit SQLiteDatabase(const QString& databaseFilePathName);
    ~SQLiteDatabase();
    SQLiteDatabase(const SQLiteDatabase&) = delete;
    SQLiteDatabase& operator=(const SQLiteDatabase&) = delete;

    // Runs one or more statements.
    void exec(const QString& sql);

    // The caller finalizes the statement.
    sqlite3_stmt* prepareStmt(const QString& sql);

    // False between transactions, and also after SQLite has rolled one back by itself,
    // as it does when the disk is full or cannot be read.
    bool isInTransaction() const;

    // Of the latest INSERT, UPDATE or DELETE; without those that triggers changed.
    qint64 changedRowCount() const;

private:
    QString m_databaseFilePathName;
    sqlite3* m_sqliteConnection = nullptr;
};
