#pragma once

#include "SslCertificateFactory.h"

#include <QSslSocket>

// One pair for all tests of the program: making it takes a second.
inline const SslCertificate& testCertificate() {
    static const SslCertificate pair = SslCertificateFactory::createSelfSignedCertificate();
    return pair;
}

// A client socket that takes any server certificate.
class TlsClient : public QSslSocket {
public:
    TlsClient() { setPeerVerifyMode(QSslSocket::VerifyNone); }
};
