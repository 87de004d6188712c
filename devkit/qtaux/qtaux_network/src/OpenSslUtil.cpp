#include "OpenSslUtil.h"

#include <openssl/provider.h>

void OpenSslUtil::loadDefaultProvider() {
    [[maybe_unused]] static const OSSL_PROVIDER* const provider = OSSL_PROVIDER_load(nullptr, "default");
}
