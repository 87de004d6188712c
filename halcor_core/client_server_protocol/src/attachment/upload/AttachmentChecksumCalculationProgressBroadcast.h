#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class AttachmentChecksumCalculationProgressBroadcast : public NetworkMessage {
    EVENT(AttachmentChecksumCalculationProgressBroadcast, (attachmentId, Int64), (numberOfBytesDone, Int64))
};

} // namespace client_server_protocol
