#include "PushServiceFixture.h"

#include <QFile>
#include <QJsonDocument>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

void createCertificate(const QString& keyPath, const QString& certificatePath) {
    const int exitCode = QProcess::execute(
        u"openssl"_s,
        {u"req"_s, u"-x509"_s, u"-newkey"_s, u"ec"_s, u"-pkeyopt"_s, u"ec_paramgen_curve:P-256"_s,
         u"-nodes"_s, u"-subj"_s, u"/CN=push service"_s, u"-addext"_s,
         u"subjectAltName=IP:127.0.0.1,DNS:localhost"_s, u"-keyout"_s, keyPath, u"-out"_s, certificatePath});
    if (exitCode != 0)
        qFatal("openssl makes no certificate.");
}

void trustCertificate(const QString& path) {
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.addCaCertificates(QSslCertificate::fromPath(path));
    QSslConfiguration::setDefaultConfiguration(configuration);
}

QByteArray script() {
    QFile file(u":/push_service_test_support/push_service.py"_s);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("The push service's script is missing.");
    return file.readAll();
}

} // namespace

QJsonObject PushServiceFixture::Request::json() const {
    return QJsonDocument::fromJson(body).object();
}

PushServiceFixture::PushServiceFixture() {
    const QString keyPath = m_directory.filePath(u"key.pem"_s);
    const QString certificatePath = m_directory.filePath(u"certificate.pem"_s);
    createCertificate(keyPath, certificatePath);
    trustCertificate(certificatePath);

    m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    // Debian's own interpreter has the HTTP/2 package.
    m_process.start(u"/usr/bin/python3"_s, {u"-c"_s, QString::fromUtf8(script()), certificatePath, keyPath});
    if (!m_process.waitForReadyRead())
        qFatal("The push service does not start.");
    m_url.setScheme(u"https"_s);
    m_url.setHost(u"127.0.0.1"_s);
    m_url.setPort(m_process.readLine().trimmed().toInt());
}

void PushServiceFixture::stop() {
    m_process.kill();
    m_process.waitForFinished();
}

PushServices PushServiceFixture::services() const {
    QUrl developmentUrl = m_url;
    developmentUrl.setHost(u"localhost"_s);
    return {.productionApnsUrl = m_url,
            .developmentApnsUrl = developmentUrl,
            .fcmUrl = m_url,
            .pushTokenServerUrl = m_url};
}

QList<PushServiceFixture::Request> PushServiceFixture::takeRequests() {
    QList<Request> requests;
    while (m_process.canReadLine()) {
        const QJsonObject json = QJsonDocument::fromJson(m_process.readLine()).object();
        requests.append({json["connection"_L1].toInt(), json["path"_L1].toString(),
                         json["query"_L1].toString(), json["headers"_L1].toObject(),
                         json["body"_L1].toString().toUtf8()});
    }
    return requests;
}

QList<PushServiceFixture::Request> PushServiceFixture::waitForPushes(qsizetype count) {
    QList<Request> pushes;
    const auto isComplete = [&] {
        for (const Request& request : takeRequests()) {
            if (request.path.startsWith("/v1/"_L1) || request.path.startsWith("/3/"_L1))
                pushes.append(request);
        }
        return pushes.size() >= count;
    };
    if (!QTest::qWaitFor(isComplete, 30'000))
        qFatal("Only %d of %d push notifications came.", int(pushes.size()), int(count));
    return pushes;
}
