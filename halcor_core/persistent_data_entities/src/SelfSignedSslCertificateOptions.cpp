#include "SelfSignedSslCertificateOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

SelfSignedSslCertificateOptions::SelfSignedSslCertificateOptions(const QByteArray& caCertificateInPem,
                                                                 const QByteArray& privateKeyInPem)
    : m_isNull(false), m_caCertificateInPem(caCertificateInPem), m_privateKeyInPem(privateKeyInPem) {}

QByteArray SelfSignedSslCertificateOptions::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendByteArray(m_caCertificateInPem);
    args.appendByteArray(m_privateKeyInPem);
    return args.data();
}

SelfSignedSslCertificateOptions SelfSignedSslCertificateOptions::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    const SelfSignedSslCertificateOptions options{reader.nextByteArray(), reader.nextByteArray()};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString SelfSignedSslCertificateOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_caCertificateInPem.size()", m_caCertificateInPem.size())
        .append("m_privateKeyInPem.size()", m_privateKeyInPem.size())
        .toString();
}
