#pragma once

#include "ClientType.h"
#include "RecordSerializer.h"
#include "UserSessionInfo.h"

namespace client_server_protocol {

// The record holds the bare number; one that names no client type becomes Unknown on reading.
struct ClientTypeNumber : Int8 {
    static bool read(const ArgList& args, qint64 index, qint8* value) {
        if (!Int8::read(args, index, value))
            return false;
        *value = qint8(ClientType::fromInt(*value).value());
        return true;
    }
};

class UserSessionInfoSerializer
    : public RecordSerializer<UserSessionInfo, Field<ByteArray, &UserSessionInfo::userSessionIdHash>,
                              Field<Int64, &UserSessionInfo::userSessionCreatedUtcInMillis>,
                              Field<UInt32, &UserSessionInfo::clientIpV4Address>,
                              Field<ClientTypeNumber, &UserSessionInfo::clientType>> {};

} // namespace client_server_protocol
