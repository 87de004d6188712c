/*
 * Holds two inclusive id bounds and tests ids against them; a flag, not the bounds, tells whether
 * the range is null.
 */
#pragma once

#include <QString>

// Ids from the first to the last, both included.
class EntityIdRange {
public:
    EntityIdRange() = default;
    EntityIdRange(qint64 fromEntityId, qint64 toEntityId)
        : m_isNull(false), m_fromEntityId(fromEntityId), m_toEntityId(toEntityId) {}

    bool isNull() const { return m_isNull; }
    qint64 fromEntityId() const { return m_fromEntityId; }
    qint64 toEntityId() const { return m_toEntityId; }

    // A range whose first id is greater than its last contains nothing. The null flag is not
    // consulted.
    bool isInRange(qint64 entityId) const { return m_fromEntityId <= entityId && entityId <= m_toEntityId; }

    QString toString() const;

private:
    bool m_isNull = true;
    qint64 m_fromEntityId = 0;
    qint64 m_toEntityId = 0;
};
