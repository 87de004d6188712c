/*
 * Counts ids per entity type in ID_COUNTER and mirrors the counters in memory, so that a lost
 * transaction cannot bring an id back.
 */
#include "EntityIdCounterDaoImpl.h"

#include "DaoImplNeeds.h"
#include "EntityType.h"

using namespace Qt::StringLiterals;

namespace storage_impl {

EntityIdCounterDaoImpl::EntityIdCounterDaoImpl(DaoImplNeeds* needs) : m_needs(needs) {
    // DaoImplNeeds is still under construction here; execSqlQuery needs just its statement pool,
    // which is declared before the counter.
    m_needs->execSqlQuery(u"CREATE TABLE IF NOT EXISTS ID_COUNTER "
                          "(ENTITY_TYPE INTEGER PRIMARY KEY, NEXT_ENTITY_ID INTEGER)"_s);
}

qint64 EntityIdCounterDaoImpl::nextEntityId(const EntityType& entityType) {
    restoreLostIds();
    const qint32 type = entityType.value();
    // Without a row the first id is 1, and 2 is stored as the next.
    const qint64 id = m_needs->number("SELECT NEXT_ENTITY_ID FROM ID_COUNTER WHERE ENTITY_TYPE = ?", 1, type);
    m_needs->updateOrInsert("UPDATE ID_COUNTER SET NEXT_ENTITY_ID = ?2 WHERE ENTITY_TYPE = ?1",
                            "INSERT INTO ID_COUNTER VALUES (?, ?)", type, id + 1);
    m_nextEntityIds.insert(type, id + 1);
    return id;
}

void EntityIdCounterDaoImpl::restoreLostIds() {
    const int lostTransactionCount = m_needs->lostTransactionCount();
    if (lostTransactionCount == m_knownLostTransactionCount)
        return;
    // exec would call restoreLostIds again without end, hence execAlone.
    for (auto it = m_nextEntityIds.cbegin(); it != m_nextEntityIds.cend(); ++it)
        m_needs->execAlone("INSERT OR REPLACE INTO ID_COUNTER VALUES (?, ?)", it.key(), it.value());
    // This count was read before the writes, so a loss during them triggers another restore.
    m_knownLostTransactionCount = lostTransactionCount;
}

} // namespace storage_impl
