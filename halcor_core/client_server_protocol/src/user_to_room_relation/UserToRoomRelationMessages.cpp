/*
 * Defines the messages on users and rooms that the headers declare, with one DEFINE_MESSAGE for
 * each class. It also holds the serializer that the chart response names for its chart. The
 * response's header merely forward-declares that class, so its body must stand above the
 * definitions that use it.
 */
#include "AddUserToPublicRoomRequest.h"
#include "AddUserToPublicRoomsRequest.h"
#include "AddUserToPublicRoomsResponse.h"
#include "NetworkMessageUtil.h"
#include "RemoveUserFromPublicRoomRequest.h"
#include "SetPublicRoomModeratorRequest.h"
#include "SetRoomArchivedRequest.h"
#include "SetRoomNotificationsMutedRequest.h"
#include "SetRoomPinnedRequest.h"
#include "UsersToRoomsChartRequest.h"
#include "UsersToRoomsChartResponse.h"

namespace client_server_protocol {

// Unlike elsewhere, a null chart takes no bytes.
class UsersToRoomsChartSerializer {
public:
    static QByteArray toByteArray(const UsersToRoomsChart& chart) {
        return chart.isNull() ? QByteArray() : NetworkMessageUtil::toByteArray(chart);
    }
    static bool fromByteArray(const QByteArray& bytes, UsersToRoomsChart* chart) {
        // Empty bytes succeed without touching the chart, so the caller's chart must already be
        // null to read as null. Other bytes succeed or fail as NetworkMessageUtil decides.
        return bytes.isEmpty() || NetworkMessageUtil::fromByteArray(bytes, chart);
    }
};

DEFINE_MESSAGE(AddUserToPublicRoomRequest)
DEFINE_MESSAGE(AddUserToPublicRoomResponse)
DEFINE_MESSAGE(AddUserToPublicRoomsRequest)
DEFINE_MESSAGE(AddUserToPublicRoomsResponse)
DEFINE_MESSAGE(RemoveUserFromPublicRoomRequest)
DEFINE_MESSAGE(RemoveUserFromPublicRoomResponse)
DEFINE_MESSAGE(SetPublicRoomModeratorRequest)
DEFINE_MESSAGE(SetPublicRoomModeratorResponse)
DEFINE_MESSAGE(SetRoomArchivedRequest)
DEFINE_MESSAGE(SetRoomArchivedResponse)
DEFINE_MESSAGE(SetRoomNotificationsMutedRequest)
DEFINE_MESSAGE(SetRoomNotificationsMutedResponse)
DEFINE_MESSAGE(SetRoomPinnedRequest)
DEFINE_MESSAGE(SetRoomPinnedResponse)
DEFINE_MESSAGE(UsersToRoomsChartRequest)
DEFINE_MESSAGE(UsersToRoomsChartResponse)

} // namespace client_server_protocol
