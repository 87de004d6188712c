#pragma once

#include "PrivateKey.h"

#include <QJsonObject>

namespace push_token_provider_impl {

// Claims that the holder of a private key has signed, as RFC 7519 writes them.
class JsonWebToken {
public:
    enum Algorithm { None, ES256, ES384, ES512, RS256, RS384, RS512 };

    explicit JsonWebToken(Algorithm algorithm);

    void setKeyId(const QString& keyId);
    void setClaim(const QString& name, const QJsonValue& value) { m_payload[name] = value; }

    // Empty, after a log line, when the key cannot sign.
    QString createToken(const PrivateKey& privateKey) const;

private:
    QByteArray createSignature(const QByteArray& content, const PrivateKey& privateKey) const;

    const Algorithm m_algorithm;
    QJsonObject m_header;
    QJsonObject m_payload;
};

} // namespace push_token_provider_impl
