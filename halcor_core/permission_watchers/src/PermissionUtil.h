#pragma once

#include "GlobalPermissions.h"
#include "RoomPermissions.h"

class Engine;

// What the server's, a room's and a user's own settings come to for one user.
// Final permissions are either granted or denied.
class PermissionUtil {
public:
    static GlobalPermissions finalPersonalGlobalPermissions(qint64 userId, Engine* engine);
    // Who is not in the room has no permission there, administrators included.
    static RoomPermissions finalPersonalRoomPermissions(qint64 userId, qint64 roomId, Engine* engine);

    // Denies what is still inherited, and everything that makes no sense without a denied permission.
    static GlobalPermissions consistentForPermissionWatchers(GlobalPermissions permissions);
    static RoomPermissions consistentForPermissionWatchers(RoomPermissions permissions);
};
