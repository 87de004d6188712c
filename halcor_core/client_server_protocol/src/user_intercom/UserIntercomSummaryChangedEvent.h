/*
 * Declares the event that carries one changed intercom summary, spread over its single fields.
 */
#pragma once

#include "UserIntercomSummaryFields.h"
#include "core/Message.h"

namespace client_server_protocol {

class UserIntercomSummaryChangedEvent : public NetworkMessage {
    EVENT(UserIntercomSummaryChangedEvent, (userIntercomSummary, UserIntercomSummaryFields))
};

} // namespace client_server_protocol
