#pragma once

#include "LocalDataItemDao.h"

#include <QStringList>

namespace storage_impl {

class DaoImplNeeds;

// While a snapshot of the storage cache is stored, triggers on every other table watch
// for changes and delete it with the first one: a snapshot that is found is never stale.
class LocalDataItemDaoImpl : public LocalDataItemDao {
public:
    explicit LocalDataItemDaoImpl(DaoImplNeeds* needs);

    qint64 nextLocalDataItemId() override;
    void insertOrReplaceLocalDataItem(const LocalDataItem& item) override;
    LocalDataItem findLocalDataItemByLocalDataItemId(qint64 localDataItemId) override;
    QList<LocalDataItem> selectLocalDataItemsByDataType(const LocalDataItemDataType& dataType,
                                                        int limit) override;
    void deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) override;
    void deleteLocalDataItemsByDataType(const LocalDataItemDataType& dataType) override;

private:
    void createTriggers();
    void removeTriggers();
    QStringList loadAvailableTableNames();

    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
