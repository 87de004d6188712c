#include "OpenSslError.h"

#include <openssl/err.h>

using namespace Qt::StringLiterals;

namespace push_token_provider_impl {

QString OpenSslError::formatErrorString(const char* text) {
    char reason[256];
    ERR_error_string_n(ERR_get_error(), reason, sizeof reason);
    // This thread's next TLS connection would take what is left for its own failure.
    ERR_clear_error();
    return QString::fromUtf8(text) + "\n  "_L1 + QString::fromUtf8(reason);
}

} // namespace push_token_provider_impl
