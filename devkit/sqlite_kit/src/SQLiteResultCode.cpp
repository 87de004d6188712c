/*
 * Tells SQLite's success codes from its errors and turns an error into an exception with SQLite's
 * text.
 */
#include "SQLiteResultCode.h"

#include "DataLayerException.h"

#include <sqlite3.h>

using namespace Qt::StringLiterals;

bool SQLiteResultCode::isError() const {
    // ROW and DONE are the two good answers of sqlite3_step().
    return m_code != SQLITE_OK && m_code != SQLITE_ROW && m_code != SQLITE_DONE;
}

QString SQLiteResultCode::errorString() const {
    return isError() ? QString::fromUtf8(sqlite3_errstr(m_code)) : QString();
}

void SQLiteResultCode::throwOnError(const char* location, const QString& details) const {
    if (!isError())
        return;
    QString message = errorString();
    // Details that are empty but not null still add "; ".
    if (!details.isNull())
        message += "; "_L1 + details;
    throw DataLayerException(QString::fromLatin1(location), message);
}
