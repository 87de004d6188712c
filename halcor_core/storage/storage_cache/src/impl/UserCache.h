/*
 * Declares a user dao that wraps another one and keeps all its users in memory until clear().
 */
#pragma once

#include "Lazy.h"
#include "UserDao.h"
#include "UserMap.h"

namespace storage_cache_impl {

class UserCache : public UserDao {
public:
    explicit UserCache(UserDao* dao) : m_dao(dao) {}

    qint64 nextUserId() override;
    void insertOrReplaceUser(const User& user) override;
    void deleteUserByUserId(qint64 userId) override;
    User findUserByUserId(qint64 userId) override;
    User findUserByUserName(const QString& userName) override;
    UserSet selectAllUsers() override;
    UserSet selectUsersByAdminRole(bool isAdmin) override;

    void clear() { m_users.clear(); }
    QString toString() const;

private:
    UserDao* m_dao;
    // Builds the map from one query. The lambda holds this, so a copied cache would read through
    // the original.
    Lazy<UserMap> m_users{[this] { return UserMap(m_dao->selectAllUsers()); }};
};

} // namespace storage_cache_impl
