#pragma once

#include <QtGlobal>

#include <algorithm>

namespace client_server_protocol {

// What a peer may send, and what it may cost. Whoever reads or answers messages takes the numbers from here.
struct MessageLimits {
    static constexpr int MaxPayloadSize = 8 * 1024 * 1024; // of a frame
    // Of a file's chunk or a picture: data that does not compress grows a little when it is deflated.
    static constexpr qsizetype MaxFileDataSize = 8'380'000;
    // Of the records in an answer that would grow without end. What stands beside them has room in the frame.
    static constexpr qsizetype MaxAnswerSize = 7'549'747;
    // Of a message when it is written: an answer with it also has room for its readers, reactions and files.
    static constexpr qsizetype MaxTextMessageSize = 7'000'000;
    // Clients fetch many people, rooms and files at once: a few endless ones would make an answer that none
    // of them reads.
    static constexpr qsizetype MaxProfileSize = 64 * 1024;
    static constexpr qsizetype MaxNameLength = 1000;           // of a room, a file or a reaction
    static constexpr qsizetype MaxArgsSize = 32 * 1024 * 1024; // after inflating
    static constexpr int MaxSizeWithoutSession = 64 * 1024;    // both, for whoever has not logged in
    static constexpr qsizetype MaxPrintedArgsSize = 4096;      // answers and log tell the others' size

    // What compressed arguments may inflate to: what one frame could carry uncompressed in any case. Beyond
    // that deflate could pack a thousand bytes into one, and every byte of a list can take many in memory.
    static constexpr qsizetype maxArgsSize(qsizetype compressedSize) {
        constexpr qsizetype maxRatio = 32;
        return std::clamp(compressedSize * maxRatio, qsizetype(MaxPayloadSize), MaxArgsSize);
    }
};

} // namespace client_server_protocol
