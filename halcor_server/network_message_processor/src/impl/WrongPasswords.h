#pragma once

#include "Allowance.h"
#include "NetworkId.h"

#include <QObject>

class User;

namespace network_message_processor_impl {

// Whoever guesses a user's password soon gets no more answers. Each network has guesses of its own, so that
// nobody keeps a user out who is elsewhere.
class WrongPasswords : public QObject {
public:
    using QObject::QObject;

    // Then nobody may learn from there whether a password is right. The log tells it now and then.
    bool areTooMany(const User& user, const QHostAddress& address);
    void add(const User& user, const QHostAddress& address, const QString& password);

private:
    Allowance<std::pair<qint64, NetworkId>> m_guesses{100, std::chrono::seconds(5)};
    Allowance<size_t> m_repetitions{1, std::chrono::seconds(20)};
    Allowance<qint64> m_logLines{1, std::chrono::hours(1)};
};

} // namespace network_message_processor_impl
