/*
 * Defines the events for a local data item being created or deleted; both carry the whole item, so
 * a receiver of a deletion still has its contents.
 */
#pragma once

#include "EngineEvent.h"
#include "LocalDataItem.h"

struct LocalDataItemField {
    using Type = LocalDataItem;
    Type localDataItem;
    void print(ToStringHelper* text) const { text->append("m_localDataItem", localDataItem); }
};

using LocalDataItemCreatedEngineEvent =
    DetailedEngineEvent<EngineEventType::LocalDataItemCreatedEngineEvent, LocalDataItemField>;

using LocalDataItemDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::LocalDataItemDeletedEngineEvent, LocalDataItemField>;
