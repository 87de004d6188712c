/*
 * Stores typed blobs in LOCAL_DATA_ITEM and treats the type StorageCache specially. Storing such
 * an item also puts triggers on the other tables, which delete it as soon as one of their rows is
 * inserted, updated or deleted. The triggers outlive the item they delete; deleting by the type
 * StorageCache is what drops them. ID_COUNTER is watched too, so handing out any id also discards
 * a stored snapshot.
 */
#include "LocalDataItemDaoImpl.h"

#include "DaoImplNeeds.h"
#include "EntityType.h"
#include "LocalDataItem.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

namespace {

constexpr QLatin1StringView triggerEvents[] = {"INSERT"_L1, "DELETE"_L1, "UPDATE"_L1};

// The columns must be read in table order. The first two go into variables because C++ does not
// fix the order in which function arguments are evaluated.
LocalDataItem localDataItemFromRow(SQLiteStatementWrapper* row) {
    const qint64 localDataItemId = row->nextInt64();
    const auto dataType = LocalDataItemDataType::fromInt(row->nextInt32());
    return LocalDataItem(localDataItemId, dataType, row->nextByteArray());
}

} // namespace

LocalDataItemDaoImpl::LocalDataItemDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    m_needs->execSqlQuery(
        u"CREATE TABLE IF NOT EXISTS LOCAL_DATA_ITEM "
        "(LOCAL_DATA_ITEM_ID INTEGER PRIMARY KEY, DATA_TYPE INTEGER NOT NULL, DATA BLOB)"_s);
    // Serves the lookups and deletions by type, including the delete inside the triggers.
    m_needs->createIndexesIfNotExists(u"LOCAL_DATA_ITEM"_s, {u"DATA_TYPE"_s});
}

// Take the id before storing a snapshot: this call writes to ID_COUNTER, whose triggers would
// delete one already stored.
qint64 LocalDataItemDaoImpl::nextLocalDataItemId() {
    return m_needs->nextEntityId(EntityType::LocalDataItem);
}

void LocalDataItemDaoImpl::insertOrReplaceLocalDataItem(const LocalDataItem& item) {
    // An item may be too large for the disk: then it must not take along what was written before it.
    m_needs->forceCommitTransaction();
    m_needs->exec("INSERT OR REPLACE INTO LOCAL_DATA_ITEM (LOCAL_DATA_ITEM_ID, DATA_TYPE, DATA) "
                  "VALUES (?, ?, ?)",
                  item.localDataItemId(), item.dataType().value(), item.data());
    if (item.dataType() == LocalDataItemDataType::StorageCache)
        createTriggers();
    // Commits the item and any new triggers now, so that a later write that fails cannot take them
    // along.
    m_needs->forceCommitTransaction();
}

LocalDataItem LocalDataItemDaoImpl::findLocalDataItemByLocalDataItemId(qint64 localDataItemId) {
    return m_needs->find("SELECT * FROM LOCAL_DATA_ITEM WHERE LOCAL_DATA_ITEM_ID = ?", localDataItemFromRow,
                         localDataItemId);
}

// Lower ids come first: with the ids 3, 5 and 9 and a limit of 2, items 3 and 5 are returned.
QList<LocalDataItem>
LocalDataItemDaoImpl::selectLocalDataItemsByDataType(const LocalDataItemDataType& dataType, int limit) {
    // SQLite, too, takes a negative limit for none.
    return m_needs->select<QList<LocalDataItem>>(
        "SELECT * FROM LOCAL_DATA_ITEM WHERE DATA_TYPE = ? ORDER BY LOCAL_DATA_ITEM_ID ASC LIMIT ?",
        localDataItemFromRow, dataType.value(), limit);
}

void LocalDataItemDaoImpl::deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) {
    m_needs->exec("DELETE FROM LOCAL_DATA_ITEM WHERE LOCAL_DATA_ITEM_ID = ?", localDataItemId);
}

void LocalDataItemDaoImpl::deleteLocalDataItemsByDataType(const LocalDataItemDataType& dataType) {
    m_needs->exec("DELETE FROM LOCAL_DATA_ITEM WHERE DATA_TYPE = ?", dataType.value());
    if (dataType == LocalDataItemDataType::StorageCache)
        removeTriggers();
}

void LocalDataItemDaoImpl::createTriggers() {
    for (const QString& tableName : loadAvailableTableNames()) {
        for (const QLatin1StringView event : triggerEvents) {
            // For ROOM and INSERT this creates ON_ROOM_ROW_INSERT. The type is written into the
            // text because SQLite allows no bound parameters in a trigger.
            m_needs->execSqlQuery(
                "CREATE TRIGGER IF NOT EXISTS ON_%1_ROW_%2 AFTER %2 ON %1 "
                "BEGIN DELETE FROM LOCAL_DATA_ITEM WHERE DATA_TYPE = %3;END"_L1.arg(
                    tableName, event, QString::number(LocalDataItemDataType::StorageCache)));
        }
    }
}

void LocalDataItemDaoImpl::removeTriggers() {
    for (const QString& tableName : loadAvailableTableNames()) {
        // The names must be built exactly as in createTriggers, or IF EXISTS silently skips the
        // trigger.
        for (const QLatin1StringView event : triggerEvents)
            m_needs->execSqlQuery("DROP TRIGGER IF EXISTS ON_%1_ROW_%2"_L1.arg(tableName, event));
    }
}

QStringList LocalDataItemDaoImpl::loadAvailableTableNames() {
    // A trigger on LOCAL_DATA_ITEM would delete a snapshot on its own insertion, and SQLite
    // refuses triggers on its internal table sqlite_stat1.
    return m_needs->select<QStringList>("SELECT name FROM sqlite_schema WHERE type == 'table' "
                                        "and name != 'LOCAL_DATA_ITEM' and name != 'sqlite_stat1'",
                                        &SQLiteStatementWrapper::nextString);
}

} // namespace storage_impl
