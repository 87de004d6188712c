#pragma once

#include <QTemporaryDir>

// A new certificate for 127.0.0.1 and its key, as files. This process trusts it.
class ServiceCertificate {
public:
    ServiceCertificate();

    QString certificatePath() const { return m_directory.filePath(QStringLiteral("certificate.pem")); }
    QString keyPath() const { return m_directory.filePath(QStringLiteral("key.pem")); }

private:
    QTemporaryDir m_directory;
};
