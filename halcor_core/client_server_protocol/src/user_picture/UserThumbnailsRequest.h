/*
 * Declares the request for the thumbnails of a set of users, shown by its size.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class UserThumbnailsRequest : public Request {
    REQUEST(UserThumbnailsRequest, (userIds, ShownBySize<Int64Set>))
    static constexpr bool HidesRequestId = true;
};

} // namespace client_server_protocol
