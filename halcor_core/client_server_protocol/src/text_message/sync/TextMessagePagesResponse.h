/*
 * Answers with a room's list of text message pages, which NetworkMessageUtil packs and unpacks as
 * one field.
 */
#pragma once

#include "EntityPageList.h"
#include "core/Message.h"

namespace client_server_protocol {

class NetworkMessageUtil;

class TextMessagePagesResponse : public Response {
    DATA_RESPONSE(TextMessagePagesResponse, (roomId, Int64),
                  (textMessagePages, Encoded<EntityPageList, NetworkMessageUtil>))
};

} // namespace client_server_protocol
