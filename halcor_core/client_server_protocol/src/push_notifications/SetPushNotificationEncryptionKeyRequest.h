/*
 * Carries an encryption key as raw bytes, which are shown by size and marked with CarriesSecrets;
 * the response has no fields.
 */
#pragma once

#include "core/Message.h"

namespace client_server_protocol {

class SetPushNotificationEncryptionKeyRequest : public Request {
    REQUEST(SetPushNotificationEncryptionKeyRequest, (encryptionKey, ShownBySize<ByteArray>))
    static constexpr bool CarriesSecrets = true;
};

class SetPushNotificationEncryptionKeyResponse : public Response {
    RESPONSE(SetPushNotificationEncryptionKeyResponse)
};

} // namespace client_server_protocol
