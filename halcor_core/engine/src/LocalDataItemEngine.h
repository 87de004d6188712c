#pragma once

#include "FlatSet.h"

#include <QObject>

class LocalDataItem;
class LocalDataItemDataType;

// What the engine stores for its own later use.
class LocalDataItemEngine : public QObject {
public:
    using QObject::QObject;

    virtual void scheduleSendingTextMessagesReadTimestampsToServer(const FlatSet<qint64>& textMessageIds,
                                                                   qint64 readTimestampUtcMillis) = 0;
    // The oldest come first; a limit of -1 means all.
    virtual QList<LocalDataItem> localDataItemsByDataType(const LocalDataItemDataType& dataType,
                                                          int limit) const = 0;
    virtual void deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) = 0;
};
