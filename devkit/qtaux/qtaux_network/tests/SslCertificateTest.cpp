#include "CaCertificateLoader.h"
#include "LogCapture.h"
#include "NetworkToStringHelper.h"
#include "OpenSslCertificateGenerator.h"
#include "SslCertificateFactory.h"
#include "TestRegistry.h"

#include <QSslConfiguration>
#include <QTemporaryDir>
#include <QTemporaryFile>

using namespace Qt::StringLiterals;
using qtaux_network_impl::OpenSslCertificateGenerator;

class SslCertificateTest : public QObject {
    Q_OBJECT

    SslCertificate m_pair;
    QByteArray m_certificatePem;

private Q_SLOTS:
    void initTestCase() {
        m_pair = OpenSslCertificateGenerator::generate(QSsl::Ec);
        QVERIFY(!m_pair.isNull);
        QCOMPARE(m_pair.privateKey.algorithm(), QSsl::Ec);
        m_certificatePem = m_pair.certificate.toPem();
    }

    void makesASelfSignedPair() {
        const SslCertificate pair = SslCertificateFactory::createSelfSignedCertificate();
        QVERIFY(!pair.isNull);
        QCOMPARE(pair.privateKey.algorithm(), QSsl::Rsa);
        QCOMPARE(pair.privateKey.length(), 4096);
        const QSslCertificate& certificate = pair.certificate;
        QVERIFY(certificate.isSelfSigned());
        QCOMPARE(certificate.serialNumber(), "01"_ba);
        QVERIFY(certificate.subjectInfoAttributes().isEmpty());
        QCOMPARE(certificate.effectiveDate().secsTo(certificate.expiryDate()), 94'608'000);
        QVERIFY(certificate.toText().contains(u"Signature Algorithm: sha384WithRSAEncryption"_s));
    }

    void readsPemData_data() {
        QTest::addColumn<QByteArray>("keyPem");
        QTest::addColumn<QByteArray>("passPhrase");
        QTest::addColumn<bool>("isRead");
        const QByteArray plain = m_pair.privateKey.toPem();
        const QByteArray locked = m_pair.privateKey.toPem("secret");
        QTest::newRow("plain key") << plain << ""_ba << true;
        QTest::newRow("plain key, needless pass phrase") << plain << "secret"_ba << true;
        QTest::newRow("protected key") << locked << "secret"_ba << true;
        QTest::newRow("wrong pass phrase") << locked << "Secret"_ba << false;
        // Would wait at the terminal for ever if OpenSSL asked for it.
        QTest::newRow("missing pass phrase") << locked << ""_ba << false;
        QTest::newRow("pass phrase longer than OpenSSL's buffer") << locked << QByteArray(5000, 'x') << false;
        QTest::newRow("no key") << m_certificatePem << ""_ba << false;
        QTest::newRow("kind of key that Qt cannot use")
            << "-----BEGIN PRIVATE KEY-----\n"
               "MC4CAQAwBQYDK2VwBCIEIEe7SZrR/oE6Kteym6y64/ovhYMQGRnHUca25mw2fWxd\n"
               "-----END PRIVATE KEY-----\n"_ba
            << ""_ba << false;
    }
    void readsPemData() {
        QFETCH(QByteArray, keyPem);
        QFETCH(QByteArray, passPhrase);
        QFETCH(bool, isRead);
        QStringList errors{u"of an earlier call"_s};
        const SslCertificate pair =
            SslCertificateFactory::createFromPemData(m_certificatePem, keyPem, passPhrase, &errors);
        QCOMPARE(pair.isNull, !isRead);
        QCOMPARE(pair.privateKey, isRead ? m_pair.privateKey : QSslKey());
        QCOMPARE(pair.certificate, isRead ? m_pair.certificate : QSslCertificate());
        QCOMPARE(errors.isEmpty(), isRead);
        QVERIFY(!errors.contains(u"of an earlier call"_s));

        // Reasons that nobody asks for must not stay behind for the next TLS operation.
        SslCertificateFactory::createFromPemData(m_certificatePem, keyPem, passPhrase);
        QCOMPARE(OpenSslCertificateGenerator::takeErrors(), QStringList());
    }

    void tellsThatAKeyBelongsToAnotherCertificate() {
        LogCapture log;
        const QByteArray otherKey = OpenSslCertificateGenerator::generate(QSsl::Ec).privateKey.toPem();
        QVERIFY(!SslCertificateFactory::createFromPemData(m_certificatePem, otherKey, {}).isNull);
        QCOMPARE(log.take().size(), 1);
        QCOMPARE(OpenSslCertificateGenerator::takeErrors(), QStringList());
        QVERIFY(!SslCertificateFactory::createFromPemData(m_certificatePem, m_pair.privateKey.toPem(), {})
                     .isNull);
        QCOMPARE(log.take(), QStringList());
    }

    void readsFiles() {
        LogCapture log;
        const QTemporaryDir directory;
        const QString certificatePath = directory.filePath(u"certificate.pem"_s);
        const QString keyPath = directory.filePath(u"key.pem"_s);
        const auto write = [](const QString& path, const QByteArray& data) {
            QFile file(path);
            return file.open(QFile::WriteOnly) && file.write(data) == data.size();
        };

        QStringList errors;
        QVERIFY(SslCertificateFactory::createFromFile(certificatePath, keyPath, {}, &errors).isNull);
        QCOMPARE(errors, QStringList(u"SSL Certificate is not found by path: "_s + certificatePath));
        QVERIFY(write(certificatePath, m_certificatePem));
        QVERIFY(SslCertificateFactory::createFromFile(certificatePath, keyPath, {}, &errors).isNull);
        QCOMPARE(errors, QStringList(u"SSL Private Key is not found by path: "_s + keyPath));
        QCOMPARE(log.take().size(), 2);
        QVERIFY(write(keyPath, m_pair.privateKey.toPem()));
        QCOMPARE(SslCertificateFactory::createFromFile(certificatePath, keyPath, {}, &errors).certificate,
                 m_pair.certificate);
        QVERIFY(errors.isEmpty());
    }

    void extendsTheTrustedAuthoritiesOnce() {
        LogCapture log;
        const QSslConfiguration original = QSslConfiguration::defaultConfiguration();
        CaCertificateLoader::loadExtraCaCertificates();
        const auto trusted = [] { return QSslConfiguration::defaultConfiguration().caCertificates(); };
        const QList<QSslCertificate> certificates = trusted();
        const QList<QSslCertificate> embedded = CaCertificateLoader::createCaCertificatesFromAppResources();
        QVERIFY(embedded.size() > 100);
        for (const QSslCertificate& authority : embedded + QSslConfiguration::systemCaCertificates())
            QCOMPARE(certificates.count(authority), 1);
        CaCertificateLoader::loadExtraCaCertificates();
        QCOMPARE(trusted(), certificates);
        QSslConfiguration::setDefaultConfiguration(original);
    }

    void readsBundleFiles() {
        LogCapture log;
        QTemporaryFile file;
        QVERIFY(file.open());
        QVERIFY(CaCertificateLoader::createCaCertificatesFromBundleFile(file.fileName()).isEmpty());
        QVERIFY(log.take().last().startsWith(u"No ca-certificates created from bundle file:"_s));
        file.write(m_certificatePem + "text between\n" + m_certificatePem);
        file.flush();
        QCOMPARE(CaCertificateLoader::createCaCertificatesFromBundleFile(file.fileName()),
                 QList<QSslCertificate>(2, m_pair.certificate));
        QCOMPARE(CaCertificateLoader::createCaCertificatesFromBundleData(m_pair.certificate.toDer()),
                 QList<QSslCertificate>(1, m_pair.certificate));
    }

    void printsTlsErrors() {
        QCOMPARE(NetworkToStringHelper::name(QSslError::UnspecifiedError), u"UnspecifiedError"_s);
        QCOMPARE(NetworkToStringHelper::name(QSslError::SslError(31)), u"OcspSigRequred"_s);
        QCOMPARE(NetworkToStringHelper::name(QSslError::SslError(60)), u"60"_s);
        QCOMPARE(NetworkToStringHelper::toString(QList<QSslError>()), u"{}"_s);
        const QSslError expired(QSslError::CertificateExpired);
        const QString text =
            u"QSslError[error=CertificateExpired, errorString=%1]"_s.arg(expired.errorString());
        QCOMPARE(NetworkToStringHelper::toString({expired, expired}), u"{%1, %1}"_s.arg(text));
    }
};

REGISTER_TEST(SslCertificateTest)
#include "SslCertificateTest.moc"
