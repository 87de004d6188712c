/*
 * Declares the request for the intercom summaries; it has no parameters.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserIntercomSummariesRequest : public Request {
    REQUEST(UserIntercomSummariesRequest)
};

} // namespace client_server_protocol
