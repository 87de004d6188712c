/*
 * Converts a layered video frame to bytes and back; a null frame takes none.
 */
#pragma once

#include "SvcVideoFrame.h"

namespace client_server_protocol {

class SvcVideoFrameSerializer {
public:
    static QByteArray toByteArray(const SvcVideoFrame& frame);
    static bool fromByteArray(const QByteArray& bytes, SvcVideoFrame* frame);
};

} // namespace client_server_protocol
