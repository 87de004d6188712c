#pragma once

#include <QByteArray>

// The certificate that the server made for itself, with its private key.
class SelfSignedSslCertificateOptions {
public:
    SelfSignedSslCertificateOptions() = default;
    SelfSignedSslCertificateOptions(const QByteArray& caCertificateInPem, const QByteArray& privateKeyInPem);

    bool isNull() const { return m_isNull; }
    const QByteArray& caCertificateInPem() const { return m_caCertificateInPem; }
    const QByteArray& privateKeyInPem() const { return m_privateKeyInPem; }

    QByteArray toByteArray() const;
    static SelfSignedSslCertificateOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isNull = true;
    QByteArray m_caCertificateInPem;
    QByteArray m_privateKeyInPem;
};
