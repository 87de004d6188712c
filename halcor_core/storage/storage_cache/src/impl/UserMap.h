#pragma once

#include "UserSet.h"

#include <QHash>

namespace storage_cache_impl {

// All users, found by id and by name. No two have the same name.
class UserMap {
public:
    explicit UserMap(const UserSet& users);

    void insertUser(const User& user);
    void removeUser(qint64 userId);

    User findUserByUserId(qint64 userId) const { return m_users.findByUserId(userId); }
    User findUserByUserName(const QString& userName) const;
    const UserSet& allUsers() const { return m_users; }

private:
    UserSet m_users;
    QHash<QString, qint64> m_userIdsByName;
};

} // namespace storage_cache_impl
