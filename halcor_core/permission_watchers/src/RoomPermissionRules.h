#pragma once

#include "Permission.h"

class Requester;

// What a user may do with a room as a whole.
namespace permission_rules {

inline constexpr qint64 anyUserId = -1;

Permission createPublicRoom(const Requester& requester);
Permission clonePublicRoom(const Requester& requester, qint64 roomId);
// With anyUserId: whether the requester may open private rooms at all.
Permission createPrivateRoom(const Requester& requester, qint64 otherUserId);
Permission deleteRoom(const Requester& requester, qint64 roomId);
Permission readRoomContent(const Requester& requester, qint64 roomId);
Permission setRoomPinnedOrArchivedOrMuted(const Requester& requester, qint64 roomId);

} // namespace permission_rules
