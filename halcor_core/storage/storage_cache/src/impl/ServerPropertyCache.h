#pragma once

#include "ServerProperty.h"
#include "ServerPropertyDao.h"

#include <QHash>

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
    QHash<ServerPropertyType, ServerProperty> m_hash; // those asked for, also when there was none
};

} // namespace storage_cache_impl
