#pragma once

#include "SslArgs.h"
#include "SslCertificate.h"

#include <QObject>

class Engine;

// The certificate that the server shows its clients: from the files named on the command
// line, which are read again whenever they change, or one that the server has made for itself
// and keeps in the database.
class SslCertificateManager : public QObject {
    Q_OBJECT

public:
    SslCertificateManager(const SslArgs& sslArgs, Engine* engine, QObject* parent);

    const SslCertificate& sslCertificate() const { return m_sslCertificate; }

Q_SIGNALS:
    void changed();

private:
    void watchFile(const QString& path);
    void reloadSslCertificateFromFile();
    SslCertificate createSslCertificateFromFile() const;
    SslCertificate getOrCreateSelfSignedSslCertificate();
    SslCertificate recreateSelfSignedSslCertificate();

    const SslArgs m_sslArgs;
    Engine* const m_engine;
    SslCertificate m_sslCertificate;
};
