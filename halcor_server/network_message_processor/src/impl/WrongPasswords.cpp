#include "WrongPasswords.h"

#include "User.h"

#include <QDebug>

namespace network_message_processor_impl {

bool WrongPasswords::areTooMany(const User& user, const QHostAddress& address) {
    if (!m_guesses.isUsedUp({user.userId(), networkIdOf(address)}))
        return false;
    if (m_logLines.take(user.userId()))
        qWarning() << "Too many wrong passwords for" << user.userName() << "from" << address.toString();
    return true;
}

// A phone may repeat an old password for days while its owner works beside it. It counts again only when its
// guess has long come back.
void WrongPasswords::add(const User& user, const QHostAddress& address, const QString& password) {
    const NetworkId network = networkIdOf(address);
    if (m_repetitions.take(qHashMulti(QHashSeed::globalSeed(), user.userId(), network, password)))
        m_guesses.take({user.userId(), network});
}

} // namespace network_message_processor_impl
