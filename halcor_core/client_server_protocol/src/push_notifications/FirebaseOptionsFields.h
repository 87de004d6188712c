#pragma once

#include "FirebaseOptions.h"
#include "WireTypes.h"

namespace client_server_protocol {

using namespace wire;

using FirebaseOptionsFields =
    Spread<FirebaseOptions, Field<String, &FirebaseOptions::projectId>,
           Field<String, &FirebaseOptions::applicationId>, Field<String, &FirebaseOptions::apiKey>>;

} // namespace client_server_protocol
