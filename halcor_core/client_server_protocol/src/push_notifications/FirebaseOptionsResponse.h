/*
 * Answers FirebaseOptionsRequest with the options; CarriesSecrets is on because they include an
 * API key.
 */
#pragma once

#include "FirebaseOptionsFields.h"
#include "core/Message.h"

namespace client_server_protocol {

class FirebaseOptionsResponse : public Response {
    DATA_RESPONSE(FirebaseOptionsResponse, (firebaseOptions, FirebaseOptionsFields))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
