#pragma once

#include <QString>

// What an SQLite call returned.
class SQLiteResultCode {
public:
    explicit SQLiteResultCode(int code) : m_code(code) {}

    bool isError() const;
    // SQLite's short text for the code; null when it is no error.
    QString errorString() const;

    // Throws a DataLayerException when the code is an error. The location is the caller's
    // signature, ":" and a line number; the details are added to the message.
    void throwOnError(const char* location, const QString& details = QString()) const;

private:
    int m_code;
};
