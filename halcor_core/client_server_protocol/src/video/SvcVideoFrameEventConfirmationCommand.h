/*
 * Confirms a SvcVideoFrameEvent by its id and adds the client's UTC time in milliseconds.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SvcVideoFrameEventConfirmationCommand : public NetworkMessage {
    EVENT(SvcVideoFrameEventConfirmationCommand, (svcVideoFrameEventId, Int64),
          (clientUtcTimestampInMillis, Int64))
};

} // namespace client_server_protocol
