#pragma once

#include <QtGlobal>

namespace client_server_protocol {

// What a peer may send, and what it may cost. Whoever reads or answers messages takes the numbers from here.
struct MessageLimits {
    static constexpr int MaxPayloadSize = 8 * 1024 * 1024;     // of a frame
    static constexpr qsizetype MaxArgsSize = 32 * 1024 * 1024; // after inflating
    static constexpr int MaxSizeWithoutSession = 64 * 1024;    // both, for whoever has not logged in
    static constexpr qsizetype MaxPrintedArgsSize =
        4096; // of larger ones, answers and log tell type and size
};

} // namespace client_server_protocol
