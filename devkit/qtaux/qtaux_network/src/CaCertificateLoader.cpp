#include "CaCertificateLoader.h"

#include "FileUtil.h"
#include "OpenSslUtil.h"

#include <QDebug>
#include <QFileInfo>
#include <QSet>
#include <QSslConfiguration>

using namespace Qt::StringLiterals;

namespace {

// The first of equal certificates stays where it is.
void removeDuplicates(QList<QSslCertificate>* certificates) {
    QSet<QSslCertificate> seen;
    seen.reserve(certificates->size());
    certificates->removeIf([&seen](const QSslCertificate& certificate) {
        if (seen.contains(certificate))
            return true;
        seen.insert(certificate);
        return false;
    });
}

} // namespace

void CaCertificateLoader::loadExtraCaCertificates() {
    OpenSslUtil::loadDefaultProvider();
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    // Qt looks the system's authorities up on demand only until a list is set, so that
    // list has to name them.
    static const QList<QSslCertificate> extraCertificates = QSslConfiguration::systemCaCertificates() +
                                                            createCaCertificatesFromAppResources() +
                                                            createCaCertificatesFromSystemBundle();
    QList<QSslCertificate> certificates = configuration.caCertificates() + extraCertificates;
    const qsizetype sizeBefore = certificates.size();
    removeDuplicates(&certificates);
    if (certificates.size() < sizeBefore)
        qDebug() << sizeBefore - certificates.size() << "duplicated ca-certificates ignored.";
    configuration.setCaCertificates(certificates);
    QSslConfiguration::setDefaultConfiguration(configuration);
    qDebug() << certificates.size() << "ca-certificates are currently in the default SSL configuration.";
}

QList<QSslCertificate> CaCertificateLoader::createCaCertificatesFromAppResources() {
    const QString path = u":/qtaux_network_impl/root_store_certs.pem"_s;
    QByteArray data;
    if (!FileUtil::readAll(path, &data))
        qCritical() << "Cannot read file:" << path << ", SSL may not work properly.";
    const QList<QSslCertificate> certificates = createCaCertificatesFromBundleData(data);
    if (certificates.isEmpty())
        qCritical("No ca-certificates created from app resources. SSL connections may not work properly.");
    else
        qDebug() << certificates.size() << "created from app resources.";
    return certificates;
}

QList<QSslCertificate> CaCertificateLoader::createCaCertificatesFromSystemBundle() {
    const QString path = u"/etc/ssl/cert.pem"_s;
    if (!QFileInfo(path).isFile())
        return {};
    return createCaCertificatesFromBundleFile(path);
}

QList<QSslCertificate> CaCertificateLoader::createCaCertificatesFromBundleFile(const QString& path) {
    QByteArray data;
    if (!FileUtil::readAll(path, &data)) {
        qWarning() << "Cannot read file:" << path;
        return {};
    }
    const QList<QSslCertificate> certificates = createCaCertificatesFromBundleData(data);
    if (certificates.isEmpty())
        qCritical() << "No ca-certificates created from bundle file:" << path;
    else
        qDebug() << certificates.size() << "ca-certificates created from bundle bundle file:" << path;
    return certificates;
}

QList<QSslCertificate> CaCertificateLoader::createCaCertificatesFromBundleData(const QByteArray& data) {
    return QSslCertificate::fromData(data, QSsl::Pem) + QSslCertificate::fromData(data, QSsl::Der);
}
