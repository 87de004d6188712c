#include "ServiceProcess.h"

#include <QFile>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

void createCertificate(const QString& certificatePath, const QString& keyPath) {
    const QStringList arguments{u"req"_s,
                                u"-x509"_s,
                                u"-newkey"_s,
                                u"ec"_s,
                                u"-pkeyopt"_s,
                                u"ec_paramgen_curve:P-256"_s,
                                u"-nodes"_s,
                                u"-subj"_s,
                                u"/CN=service"_s,
                                u"-addext"_s,
                                u"subjectAltName=IP:127.0.0.1,DNS:localhost"_s,
                                u"-keyout"_s,
                                keyPath,
                                u"-out"_s,
                                certificatePath};
    if (QProcess::execute(u"openssl"_s, arguments) != 0)
        qFatal("openssl makes no certificate.");
}

void trustCertificate(const QString& path) {
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.addCaCertificates(QSslCertificate::fromPath(path));
    QSslConfiguration::setDefaultConfiguration(configuration);
}

QString readScript(const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("There is no script %s", qPrintable(path));
    return QString::fromUtf8(file.readAll());
}

} // namespace

ServiceProcess::ServiceProcess(const QString& scriptPath, const QStringList& arguments) {
    const QString certificatePath = m_directory.filePath(u"certificate.pem"_s);
    const QString keyPath = m_directory.filePath(u"key.pem"_s);
    createCertificate(certificatePath, keyPath);
    trustCertificate(certificatePath);

    m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    // Debian's own interpreter has Debian's packages.
    m_process.start(u"/usr/bin/python3"_s,
                    QStringList{u"-c"_s, readScript(scriptPath), certificatePath, keyPath} + arguments);
    m_port = waitForLine().toUShort();
}

QByteArray ServiceProcess::waitForLine() {
    if (!QTest::qWaitFor([this] { return m_process.canReadLine(); }, 30'000))
        qFatal("The service says nothing.");
    return m_process.readLine().chopped(1);
}

void ServiceProcess::stop() {
    m_process.kill();
    m_process.waitForFinished();
}
