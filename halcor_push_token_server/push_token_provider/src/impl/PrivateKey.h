#pragma once

#include <QString>

#include <memory>

struct evp_pkey_st;

namespace push_token_provider_impl {

// Copies share the key.
class PrivateKey {
public:
    // PEM without a pass phrase. False, after a log line, when it cannot be read.
    bool loadFromString(const QString& pem);

    // Bytes of a number in the key's elliptic curve; 0, after a log line, for other keys.
    int primeSize() const;
    evp_pkey_st* pkey() const { return m_pkey.get(); }

private:
    std::shared_ptr<evp_pkey_st> m_pkey;
};

} // namespace push_token_provider_impl
