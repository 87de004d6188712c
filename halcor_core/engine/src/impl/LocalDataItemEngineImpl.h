/*
 * Declares the engine for locally stored data items behind the LocalDataItemEngine interface: one
 * method queues read timestamps, one lists items of a type up to a limit, one deletes by id.
 */
#pragma once

#include "LocalDataItemEngine.h"
#include "SubEngine.h"

namespace engine_impl {

class LocalDataItemEngineImpl : public SubEngine<LocalDataItemEngine> {
public:
    using SubEngine::SubEngine;

    void scheduleSendingTextMessagesReadTimestampsToServer(const FlatSet<qint64>& textMessageIds,
                                                           qint64 readTimestampUtcMillis) override;
    QList<LocalDataItem> localDataItemsByDataType(const LocalDataItemDataType& dataType,
                                                  int limit) const override;
    void deleteLocalDataItemByLocalDataItemId(qint64 localDataItemId) override;
};

} // namespace engine_impl
