/*
 * Declares the request that carries diagnostic settings for a user session, encoded by their own
 * class, and a response that brings back only the outcome.
 */
#pragma once

#include "UserSessionDiagnosticSettings.h"
#include "core/Message.h"

namespace client_server_protocol {

class SetUserSessionDiagnosticSettingsRequest : public Request {
    REQUEST(SetUserSessionDiagnosticSettingsRequest,
            (userSessionDiagnosticSettings, SelfEncoded<UserSessionDiagnosticSettings>))
};

class SetUserSessionDiagnosticSettingsResponse : public Response {
    RESPONSE(SetUserSessionDiagnosticSettingsResponse)
};

} // namespace client_server_protocol
