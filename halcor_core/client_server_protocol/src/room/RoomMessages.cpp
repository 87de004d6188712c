#include "ClonePublicRoomRequest.h"
#include "ClonePublicRoomResponse.h"
#include "CreatePrivateRoomRequest.h"
#include "CreatePrivateRoomResponse.h"
#include "CreatePublicRoomRequest.h"
#include "CreatePublicRoomResponse.h"
#include "DeleteRoomRequest.h"
#include "NetworkMessageUtil.h"
#include "RenamePublicRoomRequest.h"
#include "RoomSerializer.h"
#include "RoomsByRoomIdsRequest.h"
#include "RoomsByRoomIdsResponse.h"
#include "SetAutoAddNewUsersToRoomRequest.h"
#include "SetCanUsersSelfAddToRoomRequest.h"
#include "SetCanUsersSelfRemoveFromRoomRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(ClonePublicRoomRequest)
DEFINE_MESSAGE(ClonePublicRoomResponse)
DEFINE_MESSAGE(CreatePrivateRoomRequest)
DEFINE_MESSAGE(CreatePrivateRoomResponse)
DEFINE_MESSAGE(CreatePublicRoomRequest)
DEFINE_MESSAGE(CreatePublicRoomResponse)
DEFINE_MESSAGE(DeleteRoomRequest)
DEFINE_MESSAGE(DeleteRoomResponse)
DEFINE_MESSAGE(RenamePublicRoomRequest)
DEFINE_MESSAGE(RenamePublicRoomResponse)
DEFINE_MESSAGE(RoomsByRoomIdsRequest)
DEFINE_MESSAGE(RoomsByRoomIdsResponse)
DEFINE_MESSAGE(SetAutoAddNewUsersToRoomRequest)
DEFINE_MESSAGE(SetAutoAddNewUsersToRoomResponse)
DEFINE_MESSAGE(SetCanUsersSelfAddToRoomRequest)
DEFINE_MESSAGE(SetCanUsersSelfAddToRoomResponse)
DEFINE_MESSAGE(SetCanUsersSelfRemoveFromRoomRequest)
DEFINE_MESSAGE(SetCanUsersSelfRemoveFromRoomResponse)

} // namespace client_server_protocol
