#include "EmailAddressIndex.h"

#include "EmailAddressKey.h"

namespace engine_impl {

User EmailAddressIndex::find(const UserSet& users, const QString& emailAddress) {
    // Whoever changes a shared list gets one of their own.
    if (!users.list().isSharedWith(m_users.list()))
        build(users);
    return users.findByUserId(m_userIds.value(emailAddressKey(emailAddress), -1));
}

void EmailAddressIndex::build(const UserSet& users) {
    m_users = users;
    m_userIds.clear();
    for (const User& user : users) {
        const QString emailAddress = emailAddressKey(user.properties().emailAddress());
        if (!m_userIds.contains(emailAddress)) // of several users with one address, the first is found
            m_userIds.insert(emailAddress, user.userId());
    }
}

} // namespace engine_impl
