/*
 * Event with an SmtpServerOptions value as its one field, flagged as holding secrets.
 */
#pragma once

#include "core/Message.h"

#include "SmtpServerOptions.h"

namespace client_server_protocol {

class SmtpServerOptionsChangedEvent : public NetworkMessage {
    EVENT(SmtpServerOptionsChangedEvent, (smtpServerOptions, SelfEncoded<SmtpServerOptions>))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
