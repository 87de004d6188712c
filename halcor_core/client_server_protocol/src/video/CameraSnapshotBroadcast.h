/*
 * Carries one user's camera snapshot as image bytes, which are not compressed for sending.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class CameraSnapshotBroadcast : public NetworkMessage {
    EVENT(CameraSnapshotBroadcast, (userId, Int64), (cameraSnapshotImageData, ShownBySize<ByteArray>))
};

} // namespace client_server_protocol
