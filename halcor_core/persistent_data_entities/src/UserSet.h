#pragma once

#include "EntitySet.h"
#include "User.h"

class UserSet : public EntitySet<User, &User::userId> {
public:
    using EntitySet::EntitySet;

    User findByUserId(qint64 userId) const { return find(userId); }
    void removeByUserId(qint64 userId) { remove(userId); }

    FlatSet<qint64> userIds() const { return keys(); }
    UserSet usersByUserIds(const FlatSet<qint64>& userIds) const { return UserSet(recordsWithKeys(userIds)); }
    UserSet usersByAdminRole(bool isAdmin) const;

    QString toString() const;
};
