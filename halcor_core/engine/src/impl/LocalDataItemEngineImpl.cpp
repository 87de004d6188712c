/*
 * Queues read timestamps as stored items for later sending, and lists or deletes such items.
 * Creating and deleting are announced after the storage was changed.
 */
#include "LocalDataItemEngineImpl.h"

#include "LocalDataItemEngineEvents.h"
#include "Storage.h"

namespace engine_impl {

void LocalDataItemEngineImpl::scheduleSendingTextMessagesReadTimestampsToServer(
    const FlatSet<qint64>& textMessageIds, qint64 readTimestampUtcMillis) {
    constexpr qint64 idsPerItem = 100;
    LocalDataItemDao* dao = m_storage->localDataItemDao();
    // 250 ids become three items of 100, 100 and 50, each stored and announced by itself. An empty
    // set creates nothing.
    for (qint64 first = 0; first < textMessageIds.size(); first += idsPerItem) {
        QMap<qint64, qint64> readTimestamps;
        for (const qint64 textMessageId : textMessageIds.mid(first, idsPerItem))
            readTimestamps.insert(textMessageId, readTimestampUtcMillis);
        // Starts without type and data; the setter on the next line fills in the timestamps before
        // anything is stored.
        LocalDataItem item(dao->nextLocalDataItemId(), LocalDataItemDataType::Undefined, QByteArray());
        item.setDataAsTextMessagesReadTimestamps(readTimestamps);
        dao->insertOrReplaceLocalDataItem(item);
        announce(LocalDataItemCreatedEngineEvent(item));
    }
}

QList<LocalDataItem> LocalDataItemEngineImpl::localDataItemsByDataType(const LocalDataItemDataType& dataType,
                                                                       int limit) const {
    return m_storage->localDataItemDao()->selectLocalDataItemsByDataType(dataType, limit);
}

void LocalDataItemEngineImpl::deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) {
    LocalDataItemDao* dao = m_storage->localDataItemDao();
    const LocalDataItem item = dao->findLocalDataItemByLocalDataItemId(localDataItemId);
    // An item that is already gone is no error, so nothing is logged or announced.
    if (item.isNull())
        return;
    dao->deleteLocalDataItemByLocalDataItemId(localDataItemId);
    announce(LocalDataItemDeletedEngineEvent(item));
}

} // namespace engine_impl
