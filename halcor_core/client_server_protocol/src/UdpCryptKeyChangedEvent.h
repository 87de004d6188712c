#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Hands a client the key of its session's voice datagrams.
class UdpCryptKeyChangedEvent : public NetworkMessage {
    EVENT(UdpCryptKeyChangedEvent, (udpCryptKey, ByteArray))
    static constexpr bool CarriesSecrets = true;
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
