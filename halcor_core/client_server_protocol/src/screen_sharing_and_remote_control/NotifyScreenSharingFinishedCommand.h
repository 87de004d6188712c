/*
 * Reports by room id that a screen sharing has finished, without a response.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class NotifyScreenSharingFinishedCommand : public NetworkMessage {
    EVENT(NotifyScreenSharingFinishedCommand, (roomId, Int64))
};

} // namespace client_server_protocol
