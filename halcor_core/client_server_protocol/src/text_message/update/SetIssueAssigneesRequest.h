/*
 * Declares the request that gives an issue message a set of assignee user ids, and its response
 * without fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetIssueAssigneesRequest : public Request {
    REQUEST(SetIssueAssigneesRequest, (textMessageId, Initially<Int64, -1>),
            (issueAssigneesUserIds, Int64Set))
};

class SetIssueAssigneesResponse : public Response {
    RESPONSE(SetIssueAssigneesResponse)
};

} // namespace client_server_protocol
