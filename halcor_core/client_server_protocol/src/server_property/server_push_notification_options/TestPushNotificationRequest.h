#pragma once

#include "core/Message.h"

namespace client_server_protocol {

// Any target other than SenderOnly is taken as AllUsers.
class TestPushNotificationRequest : public Request {
public:
    enum Target { SenderOnly = 0, AllUsers = 1 };

    REQUEST(TestPushNotificationRequest, (target, Int32))
    static constexpr bool HidesNullMark = true;
    void describe(ToStringHelper& text) const;
};

class TestPushNotificationResponse : public Response {
    RESPONSE(TestPushNotificationResponse)
};

} // namespace client_server_protocol
