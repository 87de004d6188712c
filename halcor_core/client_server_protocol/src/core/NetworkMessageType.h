#pragma once

#include "FlatSet.h"
#include "NetworkMessageTypes.h"

#include <QString>

#include <algorithm>

namespace client_server_protocol {

// The number that tells which message class follows on the wire.
class NetworkMessageType {
public:
    enum Value : qint16 {
        Unknown = 0,
#define MESSAGE(number, name, compression) name = number,
        HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE)
#undef MESSAGE
        // Stands in front of the type when the arguments are compressed; names no message.
        NetworkMessageWithCompressedArgsDataMark = 0x7F00
    };
#define MESSAGE(number, name, compression) number,
    // Of the messages themselves.
    static constexpr int LargestNumber = std::max({HALCOR_NETWORK_MESSAGE_TYPES(MESSAGE)});
#undef MESSAGE

    constexpr NetworkMessageType(Value value) : m_value(value) {}

    constexpr Value value() const {
        return m_value;
    }
    QString name() const;
    // False for media, which is compressed already.
    bool isCompressionWorthIt() const;
    // True for files and pictures: they travel as if compressed, but no time is spent on making them smaller.
    bool isMostlyCompressed() const;

    static NetworkMessageType fromInt(int number);
    static const FlatSet<qint16>& all();

    friend constexpr bool operator==(NetworkMessageType left, NetworkMessageType right) {
        return left.m_value == right.m_value;
    }

private:
    Value m_value;
};

} // namespace client_server_protocol
