#pragma once

#include "SslCertificate.h"

#include <QStringList>

namespace qtaux_network_impl {

// Makes pairs of certificate and key with OpenSSL. After a null pair the reasons wait
// in OpenSSL's error queue for takeErrors().
class OpenSslCertificateGenerator {
public:
    // A new key and its self-signed certificate; QSsl::Rsa and QSsl::Ec only.
    static SslCertificate generate(QSsl::KeyAlgorithm algorithm);
    static SslCertificate read(const QByteArray& certificatePem, const QByteArray& privateKeyPem,
                               const QByteArray& passPhrase);

    static QStringList takeErrors();
};

} // namespace qtaux_network_impl
