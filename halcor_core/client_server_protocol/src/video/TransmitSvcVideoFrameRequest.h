/*
 * Uploads one SvcVideoFrame; the header needs just the serializer's name, which VideoMessages.cpp
 * completes by its include.
 */
#pragma once

#include "SvcVideoFrame.h"
#include "core/Message.h"

namespace client_server_protocol {

class SvcVideoFrameSerializer;

class TransmitSvcVideoFrameRequest : public Request {
    REQUEST(TransmitSvcVideoFrameRequest, (svcVideoFrame, Encoded<SvcVideoFrame, SvcVideoFrameSerializer>))
};

} // namespace client_server_protocol
