#pragma once

#include <QByteArray>
#include <QString>

class SQLiteDatabase;
struct sqlite3_stmt;

// One prepared statement. Failures are thrown as DataLayerException.
class SQLiteStatement {
public:
    SQLiteStatement(const QString& sql, SQLiteDatabase* database);
    ~SQLiteStatement();
    SQLiteStatement(const SQLiteStatement&) = delete;
    SQLiteStatement& operator=(const SQLiteStatement&) = delete;

    // For statements that give no rows.
    void exec();
    // False after the last row.
    bool nextRow();
    // Ready to run again, with the same values bound.
    void reset();

    // Indexes start at 1. Null texts and bytes are stored as empty ones, never as NULL.
    void bind(int index, bool value);
    void bind(int index, qint32 value);
    void bind(int index, qint64 value);
    void bind(int index, const QString& value);
    void bind(int index, const QByteArray& value);

    // Columns start at 0. NULL reads as false, 0 or null; so does an empty text or byte array.
    void value(int column, bool* out) const;
    void value(int column, qint32* out) const;
    void value(int column, qint64* out) const;
    void value(int column, QString* out) const;
    void value(int column, QByteArray* out) const;
    // Not a copy: valid until the next step.
    void value(int column, QByteArrayView* out) const;

private:
    sqlite3_stmt* m_statement;
};
