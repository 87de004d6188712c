#pragma once

#include <QList>

class LocalDataItem;
class LocalDataItemDataType;

// Typed bytes for the server's own use.
class LocalDataItemDao {
public:
    virtual ~LocalDataItemDao() = default;

    virtual qint64 nextLocalDataItemId() = 0;
    // On disk when the call returns, together with everything written before.
    virtual void insertOrReplaceLocalDataItem(const LocalDataItem& item) = 0;
    virtual LocalDataItem findLocalDataItemByLocalDataItemId(qint64 localDataItemId) = 0;
    // In ascending id order; limit -1 means all.
    virtual QList<LocalDataItem> selectLocalDataItemsByDataType(const LocalDataItemDataType& dataType,
                                                                int limit) = 0;
    virtual void deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) = 0;
    virtual void deleteLocalDataItemsByDataType(const LocalDataItemDataType& dataType) = 0;
};
