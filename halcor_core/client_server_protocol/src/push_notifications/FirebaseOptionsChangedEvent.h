/*
 * Announces the Firebase options; CarriesSecrets is on, as the fields include an API key.
 */
#pragma once

#include "FirebaseOptionsFields.h"
#include "core/Message.h"

namespace client_server_protocol {

class FirebaseOptionsChangedEvent : public NetworkMessage {
    EVENT(FirebaseOptionsChangedEvent, (firebaseOptions, FirebaseOptionsFields))
    static constexpr bool CarriesSecrets = true;
};

} // namespace client_server_protocol
