/*
 * Builds signed tokens in the compact form. The constructor and setKeyId fill the header, setClaim
 * the payload; createToken encodes both, signs the encoded text and appends the signature. The
 * algorithm's name in the header and the choice in createSignature come from the same m_algorithm,
 * so they have to be extended together.
 */
#include "JsonWebToken.h"

#include "Signature.h"

#include <QJsonDocument>

#include <openssl/evp.h>

using namespace Qt::StringLiterals;

namespace {

QByteArray toBase64(const QByteArray& bytes) {
    return bytes.toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals);
}

QByteArray toBase64(const QJsonObject& json) {
    return toBase64(QJsonDocument(json).toJson(QJsonDocument::Compact));
}

} // namespace

namespace push_token_provider_impl {

JsonWebToken::JsonWebToken(Algorithm algorithm) : m_algorithm(algorithm) {
    // The enum value is the index, so the order must be that of Algorithm: RS256 is 4, and
    // names[4] is "RS256".
    static constexpr const char* names[] = {"none", "ES256", "ES384", "ES512", "RS256", "RS384", "RS512"};
    m_header = {{u"alg"_s, QString::fromLatin1(names[algorithm])}, {u"typ"_s, u"JWT"_s}};
}

void JsonWebToken::setKeyId(const QString& keyId) {
    m_header["kid"_L1] = keyId;
}

QString JsonWebToken::createToken(const PrivateKey& privateKey) const {
    const QByteArray content = toBase64(m_header) + '.' + toBase64(m_payload);
    const QByteArray signature = createSignature(content, privateKey);
    // Without an algorithm the empty signature is intended, and the token ends with its second
    // dot. With any other one it means that signing failed.
    if (signature.isEmpty() && m_algorithm != None)
        return {};
    return QString::fromLatin1(content + '.' + toBase64(signature));
}

QByteArray JsonWebToken::createSignature(const QByteArray& content, const PrivateKey& privateKey) const {
    switch (m_algorithm) {
    case None:
        return {};
    case ES256:
        return Signature::signWithEcdsa(content, privateKey, EVP_sha256());
    case ES384:
        return Signature::signWithEcdsa(content, privateKey, EVP_sha384());
    case ES512:
        return Signature::signWithEcdsa(content, privateKey, EVP_sha512());
    case RS256:
        return Signature::signWithRsa(content, privateKey, EVP_sha256());
    case RS384:
        return Signature::signWithRsa(content, privateKey, EVP_sha384());
    case RS512:
        return Signature::signWithRsa(content, privateKey, EVP_sha512());
    }
    return {};
}

} // namespace push_token_provider_impl
