#include "SslCertificateFactory.h"

#include "FileUtil.h"
#include "OpenSslCertificateGenerator.h"

#include <QDebug>
#include <QFile>

using qtaux_network_impl::OpenSslCertificateGenerator;

namespace {

SslCertificate failure(const char* reason, const QString& path, QStringList* errors) {
    qCritical() << reason << path;
    if (errors)
        errors->append(QString::fromLatin1(reason) + u' ' + path);
    return {};
}

// Always empties OpenSSL's queue: what stays there fails the next TLS operation of the thread.
SslCertificate withErrors(const SslCertificate& pair, QStringList* errors) {
    const QStringList taken = OpenSslCertificateGenerator::takeErrors();
    if (errors)
        *errors = pair.isNull ? taken : QStringList();
    return pair;
}

} // namespace

SslCertificate SslCertificateFactory::createFromFile(const QString& certificatePath,
                                                     const QString& privateKeyPath,
                                                     const QByteArray& passPhrase, QStringList* errors) {
    if (errors)
        errors->clear();
    if (!QFile::exists(certificatePath))
        return failure("SSL Certificate is not found by path:", certificatePath, errors);
    if (!QFile::exists(privateKeyPath))
        return failure("SSL Private Key is not found by path:", privateKeyPath, errors);
    QByteArray certificate;
    if (!FileUtil::readAll(certificatePath, &certificate))
        return failure("SSL Certificate file read error, path:", certificatePath, errors);
    QByteArray privateKey;
    if (!FileUtil::readAll(privateKeyPath, &privateKey))
        return failure("SSL Private Key file read error, path:", privateKeyPath, errors);
    return createFromPemData(certificate, privateKey, passPhrase, errors);
}

SslCertificate SslCertificateFactory::createFromPemData(const QByteArray& certificate,
                                                        const QByteArray& privateKey,
                                                        const QByteArray& passPhrase, QStringList* errors) {
    return withErrors(OpenSslCertificateGenerator::read(certificate, privateKey, passPhrase), errors);
}

SslCertificate SslCertificateFactory::createSelfSignedCertificate(QStringList* errors) {
    return withErrors(OpenSslCertificateGenerator::generate(QSsl::Rsa), errors);
}
