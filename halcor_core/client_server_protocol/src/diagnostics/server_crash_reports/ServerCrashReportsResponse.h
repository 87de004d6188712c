/*
 * Returns crash reports as a list of strings, with its own text form.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class ServerCrashReportsResponse : public Response {
    DATA_RESPONSE(ServerCrashReportsResponse, (crashReports, StringList))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
