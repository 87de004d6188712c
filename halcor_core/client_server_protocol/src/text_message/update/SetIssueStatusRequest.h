/*
 * Declares the request that sets the issue status of one text message, whose id starts at -1, and
 * its response without fields.
 */
#pragma once

#include "IssueStatus.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetIssueStatusRequest : public Request {
    REQUEST(SetIssueStatusRequest, (textMessageId, Initially<Int64, -1>), (issueStatus, Enum<IssueStatus>))
    static constexpr bool HidesNullMark = true;
};

class SetIssueStatusResponse : public Response {
    RESPONSE(SetIssueStatusResponse)
};

} // namespace client_server_protocol
