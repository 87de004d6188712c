#pragma once

#include <QByteArray>

// A run of consecutive entities and the SHA-1 digest of their ids and modification times.
class EntityPage {
public:
    EntityPage(qint64 firstEntityId, qint64 lastEntityId, const QByteArray& checksum)
        : m_firstEntityId(firstEntityId), m_lastEntityId(lastEntityId), m_checksum(checksum) {}

    qint64 firstEntityId() const { return m_firstEntityId; }
    qint64 lastEntityId() const { return m_lastEntityId; }
    const QByteArray& checksum() const { return m_checksum; }

private:
    qint64 m_firstEntityId;
    qint64 m_lastEntityId;
    QByteArray m_checksum;
};

Q_DECLARE_TYPEINFO(EntityPage, Q_RELOCATABLE_TYPE);
