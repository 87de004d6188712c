#pragma once

#include <QString>

class User;
class UserSet;

// The user accounts. A find gives the null user when there is none.
class UserDao {
public:
    virtual ~UserDao() = default;

    virtual qint64 nextUserId() = 0;
    virtual void insertOrReplaceUser(const User& user) = 0;
    virtual void deleteUserByUserId(qint64 userId) = 0;
    virtual User findUserByUserId(qint64 userId) = 0;
    // Letter case matters.
    virtual User findUserByUserName(const QString& userName) = 0;
    virtual UserSet selectAllUsers() = 0;
    virtual UserSet selectUsersByAdminRole(bool isAdmin) = 0;
};
