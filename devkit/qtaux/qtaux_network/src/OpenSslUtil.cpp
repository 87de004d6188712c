#include "OpenSslUtil.h"

#include <openssl/provider.h>

void OpenSslUtil::loadDefaultProvider() {
    struct DefaultProvider {
        ~DefaultProvider() { OSSL_PROVIDER_unload(provider); }
        OSSL_PROVIDER* provider = OSSL_PROVIDER_load(nullptr, "default");
    };
    static const DefaultProvider defaultProvider;
}
