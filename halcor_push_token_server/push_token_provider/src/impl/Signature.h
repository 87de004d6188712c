#pragma once

#include "PrivateKey.h"

struct evp_md_st;

namespace push_token_provider_impl {

// Each gives an empty signature, after a log line, when the key cannot make one.
class Signature {
public:
    // PKCS #1.
    static QByteArray signWithRsa(const QByteArray& data, const PrivateKey& key, const evp_md_st* digest);
    // Two numbers of the curve's size, one behind the other.
    static QByteArray signWithEcdsa(const QByteArray& data, const PrivateKey& key, const evp_md_st* digest);
};

} // namespace push_token_provider_impl
