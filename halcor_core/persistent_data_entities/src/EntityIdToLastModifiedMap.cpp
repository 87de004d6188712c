/*
 * Intersects the map's ids with a set, cuts out a range of ids, and splits the entries into pages
 * with a SHA-1 digest each. All of this rests on the ascending key order of QMap, which lets
 * searches skip entries that do not matter.
 */
#include "EntityIdToLastModifiedMap.h"

#include "PairHash.h"

#include <QStringList>

using namespace Qt::StringLiterals;

QList<qint64> EntityIdToLastModifiedMap::entityIdsAmong(const FlatSet<qint64>& ids) const {
    QList<qint64> common;
    auto id = ids.cbegin();
    auto entity = cbegin();
    while (id != ids.cend() && entity != cend()) {
        // Whichever side is behind leaps to the first id not below the other's. With ids 1 to 1000
        // and map keys 900 and 950, one search goes from 1 to 900.
        if (*id < entity.key()) {
            id = std::lower_bound(id, ids.cend(), entity.key());
        } else if (entity.key() < *id) {
            entity = lowerBound(*id);
        } else {
            common.append(*id);
            ++id;
            ++entity;
        }
    }
    return common;
}

EntityIdToLastModifiedMap EntityIdToLastModifiedMap::submap(const EntityIdRange& range) const {
    EntityIdToLastModifiedMap part;
    // The keys arrive in ascending order, so the end is the right insertion hint for each.
    for (auto it = lowerBound(range.fromEntityId()); it != cend() && it.key() <= range.toEntityId(); ++it)
        part.insert(part.cend(), it.key(), it.value());
    return part;
}

EntityPageList EntityIdToLastModifiedMap::paginate(qint64 pageSize, qint64 fromEntityId) const {
    EntityPageList pages;
    QCryptographicHash hash(QCryptographicHash::Sha1);
    for (auto it = lowerBound(fromEntityId); it != cend();) {
        const qint64 firstEntityId = it.key();
        qint64 lastEntityId = firstEntityId;
        qint64 entryCount = 0;
        hash.reset();
        // One entry is taken before the size is tested; otherwise a pageSize of 0 would never
        // advance the outer loop. Five entries with pageSize 2 give pages of 2, 2 and 1.
        do {
            lastEntityId = it.key();
            addPair(&hash, it.key(), it.value());
            ++it;
            ++entryCount;
        } while (it != cend() && entryCount < pageSize);
        pages.append(EntityPage(firstEntityId, lastEntityId, hash.result()));
    }
    return pages;
}

QString EntityIdToLastModifiedMap::toString() const {
    QStringList entries;
    for (auto it = cbegin(); it != cend(); ++it)
        entries.append(u"%1:%2"_s.arg(it.key()).arg(it.value()));
    return QString("EntityIdToLastModifiedMap["_L1 + entries.join(", "_L1) + u']');
}
