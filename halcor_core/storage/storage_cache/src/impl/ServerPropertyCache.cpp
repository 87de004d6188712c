/*
 * Keeps each server property after its first lookup, and forgets them all on a write.
 */
#include "ServerPropertyCache.h"

#include "ToStringHelper.h"

namespace storage_cache_impl {

void ServerPropertyCache::insertOrReplaceServerProperty(const ServerProperty& property) {
    m_dao->insertOrReplaceServerProperty(property);
    // Drops every type, not just the changed one; each is read again when asked for.
    m_hash.clear();
}

ServerProperty ServerPropertyCache::findServerPropertyByServerPropertyType(const ServerPropertyType& type) {
    return m_hash.get(type);
}

QString ServerPropertyCache::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO).append("m_hash.size()", m_hash.size()).toString();
}

} // namespace storage_cache_impl
