/*
 * Signs bytes with OpenSSL. Both public methods use sign; an RSA signature is finished then, while
 * an elliptic one arrives DER-encoded and unpack rewrites it as two numbers of fixed width. An
 * empty array means failure all the way up, and whoever finds the failure logs it.
 */
#include "Signature.h"

#include "OpenSslError.h"

#include <QDebug>

#include <openssl/ecdsa.h>
#include <openssl/evp.h>

namespace {

using push_token_provider_impl::OpenSslError;
using push_token_provider_impl::PrivateKey;

// Call it directly after the OpenSSL call that failed: the text takes its reason from the thread's
// error queue.
QByteArray fail(const char* text) {
    qWarning().noquote() << OpenSslError::formatErrorString(text);
    return {};
}

QByteArray sign(const QByteArray& data, const PrivateKey& key, const EVP_MD* digest) {
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    if (!context)
        return fail("Can't create context.");
    if (EVP_DigestSignInit(context.get(), nullptr, digest, nullptr, key.pkey()) != 1)
        return fail("Can't init sign context.");
    const auto* bytes = reinterpret_cast<const unsigned char*>(data.constData());
    size_t size = 0;
    // Without a buffer this only asks for the largest size that the signature may have; the second
    // call signs.
    if (EVP_DigestSign(context.get(), nullptr, &size, bytes, data.size()) != 1)
        return fail("Can't sign data.");
    QByteArray signature(qsizetype(size), Qt::Uninitialized);
    if (EVP_DigestSign(context.get(), reinterpret_cast<unsigned char*>(signature.data()), &size, bytes,
                       data.size()) != 1)
        return fail("Can't sign data.");
    // DER lengths vary: for a 256-bit curve 72 bytes are reserved, but often only 70 or 71 are
    // written. The rest would be uninitialized bytes.
    signature.truncate(qsizetype(size));
    return signature;
}

// OpenSSL leaves out leading zeros.
QByteArray unpack(const QByteArray& der, int numberSize) {
    const auto* bytes = reinterpret_cast<const unsigned char*>(der.constData());
    const std::unique_ptr<ECDSA_SIG, decltype(&ECDSA_SIG_free)> numbers(
        d2i_ECDSA_SIG(nullptr, &bytes, long(der.size())), ECDSA_SIG_free);
    if (!numbers)
        return fail("Can't unpack DER-encoded signature.");
    // With a numberSize of 32, r fills bytes 0 to 31 and s bytes 32 to 63.
    QByteArray signature(2 * numberSize, Qt::Uninitialized);
    auto* target = reinterpret_cast<unsigned char*>(signature.data());
    // Pads with zeros in front, so a number of 31 bytes still takes 32. A number that is too long
    // gives -1.
    if (BN_bn2binpad(ECDSA_SIG_get0_r(numbers.get()), target, numberSize) < 0 ||
        BN_bn2binpad(ECDSA_SIG_get0_s(numbers.get()), target + numberSize, numberSize) < 0)
        return fail("Signature param sizes are inconsistent with the field prime size.");
    return signature;
}

} // namespace

namespace push_token_provider_impl {

QByteArray Signature::signWithRsa(const QByteArray& data, const PrivateKey& key, const EVP_MD* digest) {
    return sign(data, key, digest);
}

QByteArray Signature::signWithEcdsa(const QByteArray& data, const PrivateKey& key, const EVP_MD* digest) {
    const int numberSize = key.primeSize();
    // primeSize has logged the reason. Without this check an RSA key would sign here, and unpack
    // would get bytes that are no DER.
    if (numberSize == 0)
        return {};
    const QByteArray der = sign(data, key, digest);
    return der.isEmpty() ? QByteArray() : unpack(der, numberSize);
}

} // namespace push_token_provider_impl
