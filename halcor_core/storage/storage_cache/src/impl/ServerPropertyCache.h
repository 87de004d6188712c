/*
 * Declares a server property dao that wraps another one and remembers its answers by type.
 */
#pragma once

#include "LazyHash.h"
#include "ServerProperty.h"
#include "ServerPropertyDao.h"

namespace storage_cache_impl {

class ServerPropertyCache : public ServerPropertyDao {
public:
    explicit ServerPropertyCache(ServerPropertyDao* dao) : m_dao(dao) {}

    void insertOrReplaceServerProperty(const ServerProperty& property) override;
    ServerProperty findServerPropertyByServerPropertyType(const ServerPropertyType& type) override;

    void clear() { m_hash.clear(); }
    QString toString() const;

private:
    ServerPropertyDao* m_dao;
    // Whatever the dao returns for a type is kept, also when it has no such property, until the
    // next write or clear().
    LazyHash<ServerPropertyType, ServerProperty> m_hash{[this](const ServerPropertyType& type) {
        return m_dao->findServerPropertyByServerPropertyType(type);
    }};
};

} // namespace storage_cache_impl
