/*
 * Answers the requests that read or change the basic permissions, of which there are three sets:
 * global, for public rooms and for private rooms. No handler here has a body of its own. Each
 * alias fills in a shared template: a reading one names the getter of ServerPropertyEngine, a
 * changing one names the getter of the request and the setter that belongs to it. As these are
 * template arguments, the choice is made at compile time, and the handlers differ in nothing but
 * their types and these methods.
 */
#include "CommonHandlers.h"
#include "RequestHandlerFactory.h"
#include "permissions/basic_global/BasicGlobalPermissionsRequest.h"
#include "permissions/basic_global/BasicGlobalPermissionsResponse.h"
#include "permissions/basic_global/SetBasicGlobalPermissionsRequest.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsRequest.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsResponse.h"
#include "permissions/private_room/SetBasicPrivateRoomPermissionsRequest.h"
#include "permissions/public_room/BasicPublicRoomPermissionsRequest.h"
#include "permissions/public_room/BasicPublicRoomPermissionsResponse.h"
#include "permissions/public_room/SetBasicPublicRoomPermissionsRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

using BasicGlobalPermissionsRequestHandler =
    ServerPropertyHandler<BasicGlobalPermissionsRequest, BasicGlobalPermissionsResponse,
                          &ServerPropertyEngine::basicGlobalPermissions>;
using SetBasicGlobalPermissionsRequestHandler =
    SetServerPropertyHandler<SetBasicGlobalPermissionsRequest, SetBasicGlobalPermissionsResponse,
                             &SetBasicGlobalPermissionsRequest::basicGlobalPermissions,
                             &ServerPropertyEngine::setBasicGlobalPermissions>;
using BasicPublicRoomPermissionsRequestHandler =
    ServerPropertyHandler<BasicPublicRoomPermissionsRequest, BasicPublicRoomPermissionsResponse,
                          &ServerPropertyEngine::basicPublicRoomPermissions>;
using SetBasicPublicRoomPermissionsRequestHandler =
    SetServerPropertyHandler<SetBasicPublicRoomPermissionsRequest, SetBasicPublicRoomPermissionsResponse,
                             &SetBasicPublicRoomPermissionsRequest::basicPublicRoomPermissions,
                             &ServerPropertyEngine::setBasicPublicRoomPermissions>;
using BasicPrivateRoomPermissionsRequestHandler =
    ServerPropertyHandler<BasicPrivateRoomPermissionsRequest, BasicPrivateRoomPermissionsResponse,
                          &ServerPropertyEngine::basicPrivateRoomPermissions>;
using SetBasicPrivateRoomPermissionsRequestHandler =
    SetServerPropertyHandler<SetBasicPrivateRoomPermissionsRequest, SetBasicPrivateRoomPermissionsResponse,
                             &SetBasicPrivateRoomPermissionsRequest::basicPrivateRoomPermissions,
                             &ServerPropertyEngine::setBasicPrivateRoomPermissions>;

} // namespace

// Each set has its reading and its changing handler in this list. An alias missing here would
// still compile, since an unused alias is no error, but its request would have no entry in the
// table; a new one therefore has to be added in both places.
HandlerTable basicPermissionHandlers() {
    return handlerTable<BasicGlobalPermissionsRequestHandler, SetBasicGlobalPermissionsRequestHandler,
                        BasicPublicRoomPermissionsRequestHandler, SetBasicPublicRoomPermissionsRequestHandler,
                        BasicPrivateRoomPermissionsRequestHandler,
                        SetBasicPrivateRoomPermissionsRequestHandler>();
}

} // namespace network_message_processor_impl
