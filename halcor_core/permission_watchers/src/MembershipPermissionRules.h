#pragma once

#include "Flag.h"
#include "FlatSet.h"
#include "Permission.h"

class Requester;

// Who may join, leave and moderate public rooms, and let others do so.
namespace permission_rules {

Permission moderatePublicRoom(const Requester& requester, qint64 roomId);
Permission setPublicRoomModerator(const Requester& requester, qint64 roomId, qint64 targetUserId,
                                  Flag isModerator);
Permission addUserToPublicRoom(const Requester& requester, qint64 targetUserId, qint64 roomId,
                               Flag skipUserCheck);
// The first denial counts, in the order of the rooms' ids.
Permission addUserToPublicRooms(const Requester& requester, qint64 targetUserId,
                                const FlatSet<qint64>& roomIds, Flag skipUserCheck);
Permission removeUserFromPublicRoom(const Requester& requester, qint64 targetUserId, qint64 roomId);
Permission selfAddToRoom(const Requester& requester, qint64 roomId);
Permission selfRemoveFromRoom(const Requester& requester, qint64 roomId);

} // namespace permission_rules
