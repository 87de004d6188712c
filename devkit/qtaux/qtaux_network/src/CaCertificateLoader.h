#pragma once

#include <QSslCertificate>

// The certificate authorities that TLS connections of this process trust.
class CaCertificateLoader {
public:
    // Adds the embedded and the operating system's authorities to the default TLS
    // configuration. Call it at start-up: existing sockets keep what they have.
    static void loadExtraCaCertificates();

    static QList<QSslCertificate> createCaCertificatesFromAppResources();
    static QList<QSslCertificate> createCaCertificatesFromSystemBundle();
    static QList<QSslCertificate> createCaCertificatesFromBundleFile(const QString& path);
    static QList<QSslCertificate> createCaCertificatesFromBundleData(const QByteArray& data);
};
