#pragma once

#include "FirebaseOptions.h"
#include "core/WireTypes.h"

namespace client_server_protocol {

using FirebaseOptionsFields =
    Spread<FirebaseOptions, Field<String, &FirebaseOptions::projectId>,
           Field<String, &FirebaseOptions::applicationId>, Field<String, &FirebaseOptions::apiKey>>;

} // namespace client_server_protocol
