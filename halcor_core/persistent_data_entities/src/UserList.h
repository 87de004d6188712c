#pragma once

#include "User.h"

// Users on their way to a client, who must not see all of them.
class UserList {
public:
    explicit UserList(const QList<User>& users) : m_users(users) {}

    const QList<User>& users() const { return m_users; }

    void clearPasswordHashesForAllUsers();
    void clearPersonalDetailsForAllUsers(const QList<qint64>& exceptUserIds);

private:
    QList<User> m_users;
};
