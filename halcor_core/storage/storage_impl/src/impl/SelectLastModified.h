#pragma once

#include "DaoImplNeeds.h"
#include "EntityIdToLastModifiedMap.h"

namespace storage_impl {

// From rows of an id and a modification time, ascending by id.
template <class... Values>
EntityIdToLastModifiedMap selectLastModified(DaoImplNeeds* needs, SqlText sql, const Values&... values) {
    EntityIdToLastModifiedMap map;
    needs->forEachRow(
        sql,
        [&map](SQLiteStatementWrapper* row) {
            const qint64 entityId = row->nextInt64();
            map.insert(map.cend(), entityId, row->nextInt64());
        },
        values...);
    return map;
}

} // namespace storage_impl
