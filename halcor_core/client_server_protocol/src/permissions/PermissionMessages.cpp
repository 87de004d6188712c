/*
 * Expands DEFINE_MESSAGE for the permission messages. Basic permissions come in three scopes,
 * global, private room and public room, each with a request and response, a set request with its
 * response, and a changed event. Personal global, personal room and specific room permissions have
 * only a set request and its response here. One describe() is written by hand, for the personal
 * room request.
 */
#include "SetPersonalGlobalPermissionsRequest.h"
#include "SetPersonalRoomPermissionsRequest.h"
#include "SetSpecificRoomPermissionsRequest.h"
#include "basic_global/BasicGlobalPermissionsChangedEvent.h"
#include "basic_global/BasicGlobalPermissionsRequest.h"
#include "basic_global/BasicGlobalPermissionsResponse.h"
#include "basic_global/SetBasicGlobalPermissionsRequest.h"
#include "private_room/BasicPrivateRoomPermissionsChangedEvent.h"
#include "private_room/BasicPrivateRoomPermissionsRequest.h"
#include "private_room/BasicPrivateRoomPermissionsResponse.h"
#include "private_room/SetBasicPrivateRoomPermissionsRequest.h"
#include "public_room/BasicPublicRoomPermissionsChangedEvent.h"
#include "public_room/BasicPublicRoomPermissionsRequest.h"
#include "public_room/BasicPublicRoomPermissionsResponse.h"
#include "public_room/SetBasicPublicRoomPermissionsRequest.h"

namespace client_server_protocol {

// The header of a set request declares its response as well, so such a header takes two lines in
// this list.
DEFINE_MESSAGE(SetPersonalGlobalPermissionsRequest)
DEFINE_MESSAGE(SetPersonalGlobalPermissionsResponse)
DEFINE_MESSAGE(SetPersonalRoomPermissionsRequest)
DEFINE_MESSAGE(SetPersonalRoomPermissionsResponse)
DEFINE_MESSAGE(SetSpecificRoomPermissionsRequest)
DEFINE_MESSAGE(SetSpecificRoomPermissionsResponse)
DEFINE_MESSAGE(BasicGlobalPermissionsChangedEvent)
DEFINE_MESSAGE(BasicGlobalPermissionsRequest)
DEFINE_MESSAGE(BasicGlobalPermissionsResponse)
DEFINE_MESSAGE(SetBasicGlobalPermissionsRequest)
DEFINE_MESSAGE(SetBasicGlobalPermissionsResponse)
DEFINE_MESSAGE(BasicPrivateRoomPermissionsChangedEvent)
DEFINE_MESSAGE(BasicPrivateRoomPermissionsRequest)
DEFINE_MESSAGE(BasicPrivateRoomPermissionsResponse)
DEFINE_MESSAGE(SetBasicPrivateRoomPermissionsRequest)
DEFINE_MESSAGE(SetBasicPrivateRoomPermissionsResponse)
DEFINE_MESSAGE(BasicPublicRoomPermissionsChangedEvent)
DEFINE_MESSAGE(BasicPublicRoomPermissionsRequest)
DEFINE_MESSAGE(BasicPublicRoomPermissionsResponse)
DEFINE_MESSAGE(SetBasicPublicRoomPermissionsRequest)
DEFINE_MESSAGE(SetBasicPublicRoomPermissionsResponse)

void SetPersonalRoomPermissionsRequest::describe(ToStringHelper& text) const {
    // The room id goes before the user id, the reverse of the field order in the class, and the
    // request id is not appended.
    text.append("m_roomId", m_roomId)
        .append("m_userId", m_userId)
        .append("m_personalRoomPermissions", m_personalRoomPermissions);
}

} // namespace client_server_protocol
