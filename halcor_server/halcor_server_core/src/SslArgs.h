#pragma once

#include <QString>

// The certificate files named on the command line, or nothing.
class SslArgs {
public:
    SslArgs() = default;
    SslArgs(const QString& certificatePath, const QString& privateKeyPath, const QString& privateKeyPassword)
        : m_isNull(false),
          m_sslCertificatePath(certificatePath),
          m_sslPrivateKeyPath(privateKeyPath),
          m_sslPrivateKeyPassword(privateKeyPassword) {}

    bool isNull() const { return m_isNull; }
    const QString& sslCertificatePath() const { return m_sslCertificatePath; }
    const QString& sslPrivateKeyPath() const { return m_sslPrivateKeyPath; }
    const QString& sslPrivateKeyPassword() const { return m_sslPrivateKeyPassword; }

private:
    bool m_isNull = true;
    QString m_sslCertificatePath;
    QString m_sslPrivateKeyPath;
    QString m_sslPrivateKeyPassword;
};
