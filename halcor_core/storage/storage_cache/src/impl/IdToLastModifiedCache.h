#pragma once

#include "EntityIdToLastModifiedMap.h"
#include "LazyHash.h"

namespace storage_cache_impl {

// When the messages or attachments of a room were last modified, by room.
class IdToLastModifiedCache : public LazyHash<qint64, EntityIdToLastModifiedMap> {
public:
    using LazyHash::LazyHash;

    void insertEntity(qint64 roomId, qint64 entityId, qint64 lastModifiedUtcMillis) {
        if (EntityIdToLastModifiedMap* entities = findLoaded(roomId))
            entities->insert(entityId, lastModifiedUtcMillis);
    }

    void removeEntity(qint64 roomId, qint64 entityId) {
        if (EntityIdToLastModifiedMap* entities = findLoaded(roomId))
            entities->remove(entityId);
    }
};

} // namespace storage_cache_impl
