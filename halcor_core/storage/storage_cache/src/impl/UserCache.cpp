/*
 * Answers user queries from a map of all users, read at first use; writes go to the dao beneath
 * first and then to the map.
 */
#include "UserCache.h"

#include "CacheText.h"

namespace storage_cache_impl {

qint64 UserCache::nextUserId() {
    return m_dao->nextUserId();
}

void UserCache::insertOrReplaceUser(const User& user) {
    m_dao->insertOrReplaceUser(user);
    m_users->insertUser(user);
}

void UserCache::deleteUserByUserId(qint64 userId) {
    m_dao->deleteUserByUserId(userId);
    m_users->removeUser(userId);
}

User UserCache::findUserByUserId(qint64 userId) {
    return m_users->findUserByUserId(userId);
}

User UserCache::findUserByUserName(const QString& userName) {
    return m_users->findUserByUserName(userName);
}

UserSet UserCache::selectAllUsers() {
    return m_users->allUsers();
}

UserSet UserCache::selectUsersByAdminRole(bool isAdmin) {
    // Filters the users in memory, without asking the dao.
    return m_users->allUsers().usersByAdminRole(isAdmin);
}

QString UserCache::toString() const {
    // Looks at loaded() so that writing a log text does not read all users; 0 also means not
    // loaded.
    return cacheText(Q_FUNC_INFO, m_users.loaded() ? m_users.loaded()->allUsers().size() : 0);
}

} // namespace storage_cache_impl
