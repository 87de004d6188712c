#include "OpenSslCertificateGenerator.h"

#include <QDebug>

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

#include <cstring>
#include <memory>

namespace {

template <auto Free>
struct Deleter {
    template <class T>
    void operator()(T* handle) const {
        Free(handle);
    }
};

using Certificate = std::unique_ptr<X509, Deleter<X509_free>>;
using Key = std::unique_ptr<EVP_PKEY, Deleter<EVP_PKEY_free>>;
using Bio = std::unique_ptr<BIO, Deleter<BIO_free>>;

constexpr long ValiditySeconds = 1095L * 24 * 60 * 60;

Bio reader(const QByteArray& bytes) {
    return Bio(BIO_new_mem_buf(bytes.constData(), int(bytes.size())));
}

QByteArray contents(const Bio& bio) {
    char* data = nullptr;
    const long size = BIO_get_mem_data(bio.get(), &data);
    return QByteArray(data, size);
}

// Without a callback OpenSSL would ask on the terminal and stop the server there.
int givePassPhrase(char* buffer, int size, int /*isWriting*/, void* passPhrase) {
    const QByteArray& text = *static_cast<const QByteArray*>(passPhrase);
    if (text.isEmpty() || text.size() > size)
        return -1;
    std::memcpy(buffer, text.constData(), text.size());
    return int(text.size());
}

Key makeKey(QSsl::KeyAlgorithm algorithm) {
    switch (algorithm) {
    case QSsl::Rsa:
        return Key(EVP_RSA_gen(4096));
    case QSsl::Ec:
        return Key(EVP_EC_gen("secp384r1"));
    default:
        return nullptr;
    }
}

Certificate selfSign(EVP_PKEY* key) {
    Certificate certificate(X509_new());
    X509* const x509 = certificate.get();
    const bool isSigned =
        x509 && ASN1_INTEGER_set(X509_get_serialNumber(x509), 1) &&
        X509_gmtime_adj(X509_getm_notBefore(x509), 0) &&
        X509_gmtime_adj(X509_getm_notAfter(x509), ValiditySeconds) && X509_set_pubkey(x509, key) &&
        X509_set_issuer_name(x509, X509_get_subject_name(x509)) && X509_sign(x509, key, EVP_sha384());
    return isSigned ? std::move(certificate) : nullptr;
}

QSsl::KeyAlgorithm keyAlgorithm(const EVP_PKEY* key) {
    switch (EVP_PKEY_get_base_id(key)) {
    case EVP_PKEY_RSA:
        return QSsl::Rsa;
    case EVP_PKEY_DSA:
        return QSsl::Dsa;
    case EVP_PKEY_EC:
        return QSsl::Ec;
    case EVP_PKEY_DH:
        return QSsl::Dh;
    default:
        return QSsl::Opaque;
    }
}

SslCertificate toQt(X509* certificate, EVP_PKEY* key) {
    const Bio certificatePem(BIO_new(BIO_s_mem()));
    const Bio keyPem(BIO_new(BIO_s_mem()));
    if (!PEM_write_bio_X509(certificatePem.get(), certificate) ||
        !PEM_write_bio_PKCS8PrivateKey(keyPem.get(), key, nullptr, nullptr, 0, nullptr, nullptr))
        return {};
    const SslCertificate pair(QSslCertificate(contents(certificatePem), QSsl::Pem),
                              QSslKey(contents(keyPem), keyAlgorithm(key), QSsl::Pem, QSsl::PrivateKey));
    if (pair.certificate.isNull() || pair.privateKey.isNull()) {
        // OpenSSL reads more kinds of keys than Qt does.
        ERR_raise(ERR_LIB_EVP, EVP_R_UNSUPPORTED_PRIVATE_KEY_ALGORITHM);
        return {};
    }
    return pair;
}

} // namespace

namespace qtaux_network_impl {

SslCertificate OpenSslCertificateGenerator::generate(QSsl::KeyAlgorithm algorithm) {
    ERR_clear_error();
    const Key key = makeKey(algorithm);
    if (!key)
        return {};
    const Certificate certificate = selfSign(key.get());
    if (!certificate)
        return {};
    return toQt(certificate.get(), key.get());
}

SslCertificate OpenSslCertificateGenerator::read(const QByteArray& certificatePem,
                                                 const QByteArray& privateKeyPem,
                                                 const QByteArray& passPhrase) {
    ERR_clear_error();
    void* const phrase = const_cast<QByteArray*>(&passPhrase);
    const Certificate certificate(
        PEM_read_bio_X509(reader(certificatePem).get(), nullptr, givePassPhrase, phrase));
    if (!certificate)
        return {};
    const Key key(PEM_read_bio_PrivateKey(reader(privateKeyPem).get(), nullptr, givePassPhrase, phrase));
    if (!key)
        return {};
    if (!X509_check_private_key(certificate.get(), key.get()))
        qCritical() << "The private key does not belong to the certificate: every TLS connection will fail.";
    return toQt(certificate.get(), key.get());
}

QStringList OpenSslCertificateGenerator::takeErrors() {
    const Bio text(BIO_new(BIO_s_mem()));
    ERR_print_errors(text.get());
    return QString::fromUtf8(contents(text)).split(u'\n', Qt::SkipEmptyParts);
}

} // namespace qtaux_network_impl
