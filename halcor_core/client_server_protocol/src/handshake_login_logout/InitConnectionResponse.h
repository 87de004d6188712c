/*
 * Tells whether a connection could be bound to an existing user session.
 */
#pragma once

#include "NamedEnum.h"
#include "core/Message.h"

namespace client_server_protocol {

class InitConnectionResponse : public Response {
public:
    class Status : public NamedEnum<Status> {
    public:
        // The numbers travel as one byte, so they must keep their meaning; 2 is not in use.
        enum Value : qint8 { StatusSuccess = 0, StatusUserSessionNotFound = 1, StatusUnknownError = 3 };

        // A status that nobody sets is an error, not a success.
        constexpr Status(Value value = StatusUnknownError) : NamedEnum(value) {}

        static constexpr Entry entries[] = {{StatusSuccess, "StatusSuccess"},
                                            {StatusUserSessionNotFound, "StatusUserSessionNotFound"},
                                            {StatusUnknownError, "StatusUnknownError"}};
        // Stands in for a received number without an entry, such as 2.
        static constexpr Value fallback = StatusUnknownError;
        static constexpr const char* unknownNumberText = "Unexpected statusValue:";
    };

    DATA_RESPONSE(InitConnectionResponse, (status, Enum<Status>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
