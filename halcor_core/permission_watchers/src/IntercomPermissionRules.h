#pragma once

#include "Permission.h"

class Requester;

// What a user may do live in a room: calls, the shared screen, nudges and the intercom.
namespace permission_rules {

// In a private room the other member must be able to take part, too.
Permission call(const Requester& requester, qint64 roomId);
Permission shareScreen(const Requester& requester, qint64 roomId);
Permission sendNudge(const Requester& requester, qint64 roomId);
Permission intercomListen(const Requester& requester, qint64 roomId);
Permission intercomTalk(const Requester& requester, qint64 roomId);
Permission intercomWatchVideo(const Requester& requester, qint64 roomId);
Permission intercomStreamVideo(const Requester& requester, qint64 roomId);

} // namespace permission_rules
