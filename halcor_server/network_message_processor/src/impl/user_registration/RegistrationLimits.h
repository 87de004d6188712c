#pragma once

#include "Allowance.h"
#include "EmailAddressKey.h"
#include "NetworkId.h"

#include <QObject>

namespace network_message_processor_impl {

// Whoever has no account yet may cost the organisation only so much: too many mails, and its mail account
// ends on block lists; too many accounts, and clients can't read the list of people any more.
class RegistrationLimits : public QObject {
public:
    using QObject::QObject;

    // Both are false when the network, or the mailbox, has had too many.
    bool takeCodeMail(NetworkId network, const QString& emailAddress) {
        return m_codeMailsByNetwork.take(network) && m_codeMailsByAddress.take(emailAddressKey(emailAddress));
    }
    bool takeAccount(NetworkId network) { return m_accountsByNetwork.take(network); }

private:
    Allowance<NetworkId> m_codeMailsByNetwork{200, std::chrono::seconds(10)};
    Allowance<QString> m_codeMailsByAddress{5, std::chrono::minutes(5)};
    Allowance<NetworkId> m_accountsByNetwork{500, std::chrono::seconds(1)};
};

} // namespace network_message_processor_impl
