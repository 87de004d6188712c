#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Tells a client to synchronise its data with the server again.
class DataSyncRequiredEvent : public NetworkMessage {
    MESSAGE_BODY(DataSyncRequiredEvent, false)
public:
    explicit DataSyncRequiredEvent(bool isNull = true)
        : NetworkMessage(NetworkMessageType::DataSyncRequiredEvent, isNull) {}
};

} // namespace client_server_protocol
