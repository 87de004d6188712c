#pragma once

#include <QMap>

class EntityType;

namespace storage_impl {

class DaoImplNeeds;

// Hands out the ids of new records, from 1 on and never one twice.
class EntityIdCounterDaoImpl {
public:
    explicit EntityIdCounterDaoImpl(DaoImplNeeds* needs);

    qint64 nextEntityId(const EntityType& entityType);
    // A lost transaction takes ids along that clients have seen: the next write has to store them again.
    void restoreLostIds();

private:
    DaoImplNeeds* m_needs;
    QMap<int, qint64> m_nextEntityIds; // by entity type, those asked for in this run
    int m_knownLostTransactionCount = 0;
};

} // namespace storage_impl
