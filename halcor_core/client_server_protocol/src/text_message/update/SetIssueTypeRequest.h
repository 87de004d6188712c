/*
 * Declares the request to change one text message's issue type, sent as an enum, and a response
 * without fields of its own.
 */
#pragma once

#include "IssueType.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetIssueTypeRequest : public Request {
    REQUEST(SetIssueTypeRequest, (textMessageId, Initially<Int64, -1>), (issueType, Enum<IssueType>))
    static constexpr bool HidesNullMark = true;
};

class SetIssueTypeResponse : public Response {
    RESPONSE(SetIssueTypeResponse)
};

} // namespace client_server_protocol
