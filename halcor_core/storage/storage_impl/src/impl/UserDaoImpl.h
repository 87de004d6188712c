/*
 * Puts storage of users behind the UserDao interface, working through a DaoImplNeeds that it holds
 * as a raw pointer and does not own, since no destructor is declared.
 */
#pragma once

#include "UserDao.h"

namespace storage_impl {

class DaoImplNeeds;

class UserDaoImpl : public UserDao {
public:
    explicit UserDaoImpl(DaoImplNeeds* needs);

    qint64 nextUserId() override;
    void insertOrReplaceUser(const User& user) override;
    void deleteUserByUserId(qint64 userId) override;
    User findUserByUserId(qint64 userId) override;
    User findUserByUserName(const QString& userName) override;
    UserSet selectAllUsers() override;
    UserSet selectUsersByAdminRole(bool isAdmin) override;

private:
    DaoImplNeeds* m_needs;
};

} // namespace storage_impl
