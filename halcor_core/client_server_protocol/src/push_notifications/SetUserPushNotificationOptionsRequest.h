/*
 * Carries push notification options in their own encoding, without a user id among the fields and
 * with HidesNullMark on; the response has no fields.
 */
#pragma once

#include "UserPushNotificationOptions.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetUserPushNotificationOptionsRequest : public Request {
    REQUEST(SetUserPushNotificationOptionsRequest,
            (userPushNotificationOptions, SelfEncoded<UserPushNotificationOptions>))
    static constexpr bool HidesNullMark = true;
};

class SetUserPushNotificationOptionsResponse : public Response {
    RESPONSE(SetUserPushNotificationOptionsResponse)
};

} // namespace client_server_protocol
