#pragma once

#include "EntityIdRange.h"
#include "EntityPageList.h"
#include "FlatSet.h"

#include <QMap>

#include <limits>

// The ids of some entities with their modification times: what a client and the server
// compare, page by page, to find out what the client's copy lacks.
class EntityIdToLastModifiedMap : public QMap<qint64, qint64> {
public:
    using QMap::QMap;

    QList<qint64> entityIds() const { return keys(); }
    // Takes no longer than the smaller of the two makes necessary.
    QList<qint64> entityIdsAmong(const FlatSet<qint64>& ids) const;

    EntityIdToLastModifiedMap submap(const EntityIdRange& range) const;

    // At least one entry a page, whatever the size. After a change, paging may start at the
    // first id of the page that changed: the pages before it stay as they are.
    EntityPageList paginate(qint64 pageSize, qint64 fromEntityId = std::numeric_limits<qint64>::min()) const;

    QString toString() const;
};
