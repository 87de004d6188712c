#include "UserList.h"

void UserList::clearPasswordHashesForAllUsers() {
    for (User& user : m_users)
        user.setPasswordHash(QString());
}

void UserList::clearPersonalDetailsForAllUsers(const QList<qint64>& exceptUserIds) {
    for (User& user : m_users) {
        if (user.isNull() || exceptUserIds.contains(user.userId()))
            continue;
        UserProperties properties = user.properties();
        properties.clearPersonalDetails();
        user.setProperties(properties);
    }
}
