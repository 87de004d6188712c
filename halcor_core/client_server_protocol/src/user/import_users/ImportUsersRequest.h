/*
 * Declares the request that imports a list of users, and its response. Showing the list by its
 * size keeps the elements' passwords out of the description.
 */
#pragma once

#include "UserToImport.h"
#include "core/Message.h"

namespace client_server_protocol {

class ImportUsersRequest : public Request {
    REQUEST(ImportUsersRequest, (usersToImport, ShownBySize<Encoded<QList<UserToImport>, UserToImport>>))
    static constexpr bool HidesRequestId = true;
    static constexpr bool CarriesSecrets = true;
};

class ImportUsersResponse : public Response {
    RESPONSE(ImportUsersResponse)
};

} // namespace client_server_protocol
