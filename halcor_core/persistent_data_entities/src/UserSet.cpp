#include "UserSet.h"

UserSet UserSet::usersByAdminRole(bool isAdmin) const {
    UserSet users;
    for (const User& user : *this) {
        if (user.isAdmin() == isAdmin)
            users.insert(user);
    }
    return users;
}

QString UserSet::toString() const {
    return describe(Q_FUNC_INFO, [](const User& user) { return QString::number(user.userId()); });
}
