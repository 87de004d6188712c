/*
 * Keeps the set of users and the index of their names in step, so that a lookup by name leads to
 * an id and from there to the user.
 */
#include "UserMap.h"

namespace storage_cache_impl {

UserMap::UserMap(const UserSet& users) : m_users(users) {
    m_userIdsByName.reserve(users.size());
    for (const User& user : users)
        m_userIdsByName.insert(user.userName(), user.userId());
}

void UserMap::insertUser(const User& user) {
    // The database, too, removes another user who had this name.
    removeUser(findUserByUserName(user.userName()).userId());
    // Takes away the old name: if user 5 changes from ann to bob, ann would otherwise still lead
    // to 5.
    removeUser(user.userId());
    m_users.insert(user);
    m_userIdsByName.insert(user.userName(), user.userId());
}

void UserMap::removeUser(qint64 userId) {
    const User user = findUserByUserId(userId);
    // An unknown id changes nothing.
    if (user.isNull())
        return;
    m_userIdsByName.remove(user.userName());
    m_users.removeByUserId(userId);
}

User UserMap::findUserByUserName(const QString& userName) const {
    const auto userId = m_userIdsByName.constFind(userName);
    return userId == m_userIdsByName.cend() ? User() : findUserByUserId(*userId);
}

} // namespace storage_cache_impl
