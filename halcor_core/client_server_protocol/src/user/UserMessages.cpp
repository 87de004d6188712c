/*
 * Expands the definitions of the user messages, among them lookup, creation, import, search and
 * the updates of name, password, role, profile and status. The message headers just declare their
 * classes, and the code behind them is generated here in one place. A new message in those headers
 * needs its own line here.
 */
#include "UserSerializer.h"
#include "UsersByUserIdsRequest.h"
#include "UsersByUserIdsResponse.h"
#include "create/CreateUserRequest.h"
#include "create/CreateUserResponse.h"
#include "import_users/ImportUsersRequest.h"
#include "search/SearchUserRequest.h"
#include "search/SearchUserResponse.h"
#include "update/ForceUserToChangeItsPasswordRequest.h"
#include "update/ForceUserToChangeItsPasswordResponse.h"
#include "update/SetUserAdminRoleRequest.h"
#include "update/SetUserNameRequest.h"
#include "update/SetUserNameResponse.h"
#include "update/SetUserPasswordRequest.h"
#include "update/SetUserPasswordResponse.h"
#include "update/SetUserProfileFieldsRequest.h"
#include "update/SetUserStatusRequest.h"

namespace client_server_protocol {

// UserSerializer.h must be included above: the headers of the responses that carry users just
// forward-declare UserSerializer, and encoding with it needs the complete class.
DEFINE_MESSAGE(UsersByUserIdsRequest)
DEFINE_MESSAGE(UsersByUserIdsResponse)
DEFINE_MESSAGE(CreateUserRequest)
DEFINE_MESSAGE(CreateUserResponse)
DEFINE_MESSAGE(ImportUsersRequest)
DEFINE_MESSAGE(ImportUsersResponse)
DEFINE_MESSAGE(SearchUserRequest)
DEFINE_MESSAGE(SearchUserResponse)
DEFINE_MESSAGE(ForceUserToChangeItsPasswordRequest)
DEFINE_MESSAGE(ForceUserToChangeItsPasswordResponse)
DEFINE_MESSAGE(SetUserAdminRoleRequest)
DEFINE_MESSAGE(SetUserAdminRoleResponse)
DEFINE_MESSAGE(SetUserNameRequest)
DEFINE_MESSAGE(SetUserNameResponse)
DEFINE_MESSAGE(SetUserPasswordRequest)
DEFINE_MESSAGE(SetUserPasswordResponse)
DEFINE_MESSAGE(SetUserProfileFieldsRequest)
DEFINE_MESSAGE(SetUserProfileFieldsResponse)
DEFINE_MESSAGE(SetUserStatusRequest)
DEFINE_MESSAGE(SetUserStatusResponse)

} // namespace client_server_protocol
