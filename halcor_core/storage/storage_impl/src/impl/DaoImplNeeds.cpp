/*
 * Runs schema statements directly on the database, past the statement pool.
 */
#include "DaoImplNeeds.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

void DaoImplNeeds::execSqlQuery(const QString& sql) {
    database()->exec(sql);
}

void DaoImplNeeds::createIndexesIfNotExists(const QString& tableName, const QStringList& columnNames) {
    for (const QString& columnName : columnNames) {
        // Table LOCAL_DATA_ITEM with column DATA_TYPE gives the index
        // IDX_LOCAL_DATA_ITEM_DATA_TYPE.
        database()->exec("CREATE INDEX IF NOT EXISTS IDX_%1_%2 ON %1(%2)"_L1.arg(tableName, columnName));
    }
}

} // namespace storage_impl
