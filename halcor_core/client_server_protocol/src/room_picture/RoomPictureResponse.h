#pragma once

#include "RoomPicture.h"
#include "core/Message.h"

namespace client_server_protocol {

class RoomPictureSerializer;

class RoomPictureResponse : public Response {
public:
    class Status : public NamedEnum<Status> {
    public:
        enum Value : qint8 { StatusNotFound = 0, StatusNotModified = 1, CreatedOrUpdated = 2 };

        constexpr Status(Value value = StatusNotModified) : NamedEnum(value) {}

        static constexpr Entry entries[] = {{StatusNotFound, "StatusNotFound"},
                                            {StatusNotModified, "StatusNotModified"},
                                            {CreatedOrUpdated, "CreatedOrUpdated"}};
        static constexpr Value fallback = StatusNotModified;
        static constexpr const char* unknownNumberText = "Unexpected statusValue:";
        static constexpr const char* unnamedValueText = "Unexpected status:";
    };

    DATA_RESPONSE(RoomPictureResponse, (status, Enum<Status>), (roomId, Initially<Int64, -1>),
                  (roomPicture, Encoded<RoomPicture, RoomPictureSerializer>))
    void describe(ToStringHelper& text) const;
};

} // namespace client_server_protocol
