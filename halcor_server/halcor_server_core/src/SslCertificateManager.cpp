#include "SslCertificateManager.h"

#include "CaCertificateLoader.h"
#include "Engine.h"
#include "FileWatcher.h"
#include "SelfSignedSslCertificateOptions.h"
#include "ServerPropertyEngine.h"
#include "SslCertificateFactory.h"

#include <QDateTime>
#include <QDebug>

using namespace Qt::StringLiterals;

namespace {

// Clients may know the certificate by its key, so the server never replaces it by itself.
void tellOfExpiry(const QSslCertificate& certificate) {
    constexpr int DaysBefore = 90; // a server may run for so long without another start
    const QDateTime expiryDate = certificate.expiryDate();
    if (expiryDate < QDateTime::currentDateTime().addDays(DaysBefore))
        qCritical().noquote() << "The certificate that the server has made for itself is valid until"
                              << expiryDate.date().toString(Qt::ISODate) +
                                     "; after that, clients may refuse it."_L1
                              << "Start the server with --ssl-certificate and --ssl-private-key.";
}

} // namespace

SslCertificateManager::SslCertificateManager(const SslArgs& sslArgs, Engine* engine, QObject* parent)
    : QObject(parent), m_sslArgs(sslArgs), m_engine(engine) {
    CaCertificateLoader::loadExtraCaCertificates();
    if (sslArgs.isNull()) {
        m_sslCertificate = getOrCreateSelfSignedSslCertificate();
        return;
    }
    watchFile(sslArgs.sslCertificatePath());
    watchFile(sslArgs.sslPrivateKeyPath());
    reloadSslCertificateFromFile();
}

void SslCertificateManager::watchFile(const QString& path) {
    auto* watcher = new FileWatcher(path, this);
    watcher->setCheckIntervalInMillis(5000);
    connect(watcher, &FileWatcher::fileEitherCreatedOrDeletedOrTouched, this,
            &SslCertificateManager::reloadSslCertificateFromFile);
}

void SslCertificateManager::reloadSslCertificateFromFile() {
    m_sslCertificate = createSslCertificateFromFile();
    if (m_sslCertificate.isNull) {
        qCritical() << "Cannot create SSL Certificate from file; using self signed SSL Certificate instead.";
        m_sslCertificate = getOrCreateSelfSignedSslCertificate();
    }
    Q_EMIT changed();
}

SslCertificate SslCertificateManager::createSslCertificateFromFile() const {
    const QString& path = m_sslArgs.sslCertificatePath();
    if (path.isEmpty()) {
        qCritical() << "m_sslArgs.sslCertificatePath().isEmpty()";
        return SslCertificate();
    }
    QStringList errors;
    const SslCertificate sslCertificate = SslCertificateFactory::createFromFile(
        path, m_sslArgs.sslPrivateKeyPath(), m_sslArgs.sslPrivateKeyPassword().toUtf8(), &errors);
    if (sslCertificate.isNull)
        qCritical() << "Cannot create SSL certificate from file:" << path << errors.join("; "_L1);
    else
        qInfo() << "SSL certificate loaded successfully from file:" << path;
    return sslCertificate;
}

SslCertificate SslCertificateManager::getOrCreateSelfSignedSslCertificate() {
    const SelfSignedSslCertificateOptions options =
        m_engine->serverPropertyEngine()->selfSignedSslCertificateOptions();
    if (options.isNull())
        return recreateSelfSignedSslCertificate();

    qDebug() << "Reading the saved self-signed SSL certificate from local storage...";
    const QList<QSslCertificate> certificates = QSslCertificate::fromData(options.caCertificateInPem());
    const QSslKey privateKey(options.privateKeyInPem(), QSsl::Rsa);
    if (certificates.isEmpty() || privateKey.isNull()) {
        qCritical() << "Invalid self-signed SSL certificate from local storage. Creating new one.";
        return recreateSelfSignedSslCertificate();
    }
    qInfo() << "The saved self-signed SSL certificate successfully read from local storage.";
    tellOfExpiry(certificates.first());
    return SslCertificate(certificates.first(), privateKey);
}

SslCertificate SslCertificateManager::recreateSelfSignedSslCertificate() {
    qDebug() << "Creating a new self-signed SSL certificate...";
    QStringList errors;
    const SslCertificate sslCertificate = SslCertificateFactory::createSelfSignedCertificate(&errors);
    if (sslCertificate.isNull) {
        qCritical() << "Cannot create self-signed SSL certificate. Errors:" << errors.join("; "_L1);
        std::exit(1);
    }
    m_engine->serverPropertyEngine()->setSelfSignedSslCertificateOptions(SelfSignedSslCertificateOptions(
        sslCertificate.certificate.toPem(), sslCertificate.privateKey.toPem()));
    qDebug() << "A new self-signed SSL certificate created successfully.";
    return sslCertificate;
}
