/*
 * Decides whether a user may read a room by asking the shared permission rule for room content.
 */
#include "RoomAccess.h"

#include "Requester.h"
#include "RoomPermissionRules.h"

namespace network_message_processor_impl {

bool mayReadRoom(qint64 userId, qint64 roomId, Engine* engine) {
    return permission_rules::readRoomContent(Requester(userId, engine), roomId).isGranted();
}

} // namespace network_message_processor_impl
