/*
 * Delivers a sender's video frame under an event id, which SvcVideoFrameEventConfirmationCommand
 * has a field to send back.
 */
#pragma once

#include "SvcVideoFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class SvcVideoFrameSerializer;

class SvcVideoFrameEvent : public NetworkMessage {
    EVENT(SvcVideoFrameEvent, (svcVideoFrameEventId, Int64), (senderUserId, Int64),
          (svcVideoFrame, Encoded<SvcVideoFrame, SvcVideoFrameSerializer>))
};

} // namespace client_server_protocol
