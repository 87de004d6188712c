/*
 * Reads a private key from PEM text and shares it among copies through a counted pointer. A failed
 * load returns before the pointer changes, so an earlier key stays in place.
 */
#include "PrivateKey.h"

#include "OpenSslError.h"

#include <QDebug>

#include <openssl/evp.h>
#include <openssl/pem.h>

namespace {

// Without a callback OpenSSL would ask on the terminal and stop the server there.
int refusePassPhrase(char* /*buffer*/, int /*size*/, int /*isWriting*/, void* /*userData*/) {
    return -1;
}

} // namespace

namespace push_token_provider_impl {

bool PrivateKey::loadFromString(const QString& pem) {
    const QByteArray bytes = pem.toUtf8();
    // The BIO reads these bytes where they are, without a copy, so they must outlive it.
    const std::unique_ptr<BIO, decltype(&BIO_free)> bio(BIO_new_mem_buf(bytes.constData(), int(bytes.size())),
                                                        BIO_free);
    if (!bio) {
        qCritical().noquote() << OpenSslError::formatErrorString("Can't initialize private key BIO.");
        return false;
    }
    EVP_PKEY* pkey = PEM_read_bio_PrivateKey(bio.get(), nullptr, refusePassPhrase, nullptr);
    if (!pkey) {
        qCritical().noquote() << OpenSslError::formatErrorString("PEM_read_bio_PrivateKey failed.");
        return false;
    }
    m_pkey.reset(pkey, EVP_PKEY_free);
    return true;
}

int PrivateKey::primeSize() const {
    if (!m_pkey || EVP_PKEY_get_base_id(m_pkey.get()) != EVP_PKEY_EC) {
        qWarning() << "Key is not an Elliptic Curve key.";
        return 0;
    }
    // Rounds up to whole bytes: 256 bits give 263 / 8 = 32, and 521 bits give 528 / 8 = 66.
    return (EVP_PKEY_get_bits(m_pkey.get()) + 7) / 8;
}

} // namespace push_token_provider_impl
