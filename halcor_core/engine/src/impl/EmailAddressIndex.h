#pragma once

#include "UserSet.h"

#include <QHash>

namespace engine_impl {

// Finds users by their first e-mail address, whatever its letter case and the blanks around it.
class EmailAddressIndex {
public:
    // Cheap as long as these are the users of the last call.
    User find(const UserSet& users, const QString& emailAddress);

private:
    void build(const UserSet& users);

    UserSet m_users;
    QHash<QString, qint64> m_userIds;
};

} // namespace engine_impl
