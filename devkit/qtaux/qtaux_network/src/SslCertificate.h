#pragma once

#include <QSslCertificate>
#include <QSslKey>

// A certificate with its private key, or nothing.
struct SslCertificate {
    SslCertificate() = default;
    SslCertificate(const QSslCertificate& certificate, const QSslKey& privateKey)
        : isNull(false), certificate(certificate), privateKey(privateKey) {}

    bool isNull = true;
    QSslCertificate certificate;
    QSslKey privateKey;
};
