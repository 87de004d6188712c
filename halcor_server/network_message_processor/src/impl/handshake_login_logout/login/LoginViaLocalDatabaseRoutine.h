#pragma once

#include "handshake_login_logout/LoginResponse.h"
#include "handshake_login_logout/LoginResponseStatus.h"

class HalcorServer;
class UserSession;

namespace client_server_protocol {
class LoginRequest;
}

namespace network_message_processor_impl {

// Checks a log-in against the stored users and gives its client a session.
class LoginViaLocalDatabaseRoutine {
public:
    struct Result {
        client_server_protocol::LoginResponse response;
        UserSession* userSession; // null when the log-in is refused
    };

    static Result refuse(const client_server_protocol::LoginRequest& request,
                         const LoginResponseStatus& status, HalcorServer* server);
    static Result login(const client_server_protocol::LoginRequest& request, HalcorServer* server);
};

} // namespace network_message_processor_impl
