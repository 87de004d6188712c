#pragma once

#include "SettingsRecord.h"

// The certificate that the server made for itself, with its private key.
class SelfSignedSslCertificateOptions {
    SETTINGS_RECORD(SelfSignedSslCertificateOptions, (caCertificateInPem, wire::ShownBySize<wire::ByteArray>),
                    (privateKeyInPem, wire::ShownBySize<wire::ByteArray>))
    static constexpr bool NullIsEmpty = true;
};
