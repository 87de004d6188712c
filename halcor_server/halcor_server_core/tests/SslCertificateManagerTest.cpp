/*
 * Checks where SslCertificateManager takes its certificate from: the files named in its arguments
 * if they can be used, otherwise a self-signed one kept in the server properties. Tests make
 * several managers on one engine, so whatever a later manager knows must come from the stored
 * options. LogCapture shows whether the manager reported a fallback or an expired certificate. The
 * last test also follows a manager while its files appear.
 */
#include "SslCertificateManager.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "SelfSignedSslCertificateOptions.h"
#include "ServerPropertyEngine.h"
#include "SslCertificateFactory.h"
#include "TestRegistry.h"

#include <QFile>
#include <QSignalSpy>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class SslCertificateManagerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsTheCertificateItMade() {
        const LogCapture log;
        const EngineFixture engine;
        // The manager is a temporary and is gone at the end of this statement. With no files given
        // it has to make a certificate, and the engine is the one thing it shares with the next
        // manager.
        const SslCertificate first = SslCertificateManager({}, engine.get(), nullptr).sslCertificate();
        QVERIFY(!first.isNull && !first.certificate.isNull() && !first.privateKey.isNull());
        const SslCertificate second = SslCertificateManager({}, engine.get(), nullptr).sslCertificate();
        QCOMPARE(second.certificate, first.certificate);
        QCOMPARE(second.privateKey, first.privateKey);

        // The certificate stays readable but its key does not. A pair with one unusable half has
        // to be replaced, hence a valid key that differs from the first.
        engine->serverPropertyEngine()->setSelfSignedSslCertificateOptions(
            SelfSignedSslCertificateOptions(first.certificate.toPem(), "damaged"_ba));
        const SslCertificate third = SslCertificateManager({}, engine.get(), nullptr).sslCertificate();
        QVERIFY(!third.privateKey.isNull() && third.privateKey != first.privateKey);
    }

    // An expired certificate of its own stays in use, but the manager has to say so in the log.
    void tellsThatItsOwnHasExpired() {
        const QByteArray expired = "-----BEGIN CERTIFICATE-----\n"
                                   "MIH+MIGmAgEBMAoGCCqGSM49BAMCMAwxCjAIBgNVBAMMAXgwHhcNMTcwMTAxMDAw\n"
                                   "MDAwWhcNMjAwMTAxMDAwMDAwWjAMMQowCAYDVQQDDAF4MFkwEwYHKoZIzj0CAQYI\n"
                                   "KoZIzj0DAQcDQgAElHmM/kMon3xVihYNjzEARPWfDjdHNVtbcwkWIGvFyc6CDdpx\n"
                                   "0xGtmOXAQNI1onnWhUzK10L6QcKCDyySLzqGBTAKBggqhkjOPQQDAgNHADBEAiBQ\n"
                                   "b5YgKDxRixvGeoIz58xqCkCFTZNmNR/CIdpnUtiULgIgTI0hAmr0F3MIXv8yuXYM\n"
                                   "QnbLxOMBS88vrm51YHTqHcI=\n"
                                   "-----END CERTIFICATE-----\n"_ba;
        LogCapture log;
        const EngineFixture engine;
        const SslCertificate own = SslCertificateManager({}, engine.get(), nullptr).sslCertificate();
        // Stores the given certificate, starts a new manager and returns what it logs about
        // validity. Older log lines are dropped first. If the manager replaced the certificate, a
        // marker text is returned instead, which makes both the check for no complaints and the
        // check for the date fail.
        const auto complaintsAbout = [&](const QByteArray& certificate) {
            engine->serverPropertyEngine()->setSelfSignedSslCertificateOptions(
                SelfSignedSslCertificateOptions(certificate, own.privateKey.toPem()));
            log.take();
            const SslCertificateManager manager({}, engine.get(), nullptr);
            return manager.sslCertificate().certificate.toPem() == certificate
                       ? log.take().filter(u"valid until"_s)
                       : QStringList{u"other certificate"_s};
        };
        QCOMPARE(complaintsAbout(own.certificate.toPem()), QStringList());
        QCOMPARE(complaintsAbout(expired).size(), 1);
        QVERIFY(complaintsAbout(expired).first().contains(u"2020-01-01"_s));
    }

    void followsTheFilesAndDoesWithoutThem() {
        LogCapture log;
        const EngineFixture engine;
        const SslCertificate own = SslCertificateManager({}, engine.get(), nullptr).sslCertificate();
        const SslCertificate other = SslCertificateFactory::createSelfSignedCertificate();
        const QTemporaryDir dir;
        const QString certificatePath = dir.filePath(u"certificate.pem"_s);
        const QString keyPath = dir.filePath(u"key.pem"_s);
        // QVERIFY leaves just this lambda when it fails; the test is marked as failed but goes on.
        // The file is closed, and so written out, when the lambda returns.
        const auto write = [](const QString& path, const QByteArray& data) {
            QFile file(path);
            QVERIFY(file.open(QIODevice::WriteOnly) && file.write(data) == data.size());
        };
        // The key file is still missing, so the pair is incomplete and the manager has to start
        // with its own certificate.
        write(certificatePath, other.certificate.toPem());

        SslCertificateManager manager(SslArgs(certificatePath, keyPath, QString()), engine.get(), nullptr);
        QCOMPARE(manager.sslCertificate().certificate, own.certificate);
        QVERIFY(log.take().contains(
            u"Cannot create SSL Certificate from file; using self signed SSL Certificate instead."_s));

        // Attached after the first load, so it counts later changes alone.
        const QSignalSpy changes(&manager, &SslCertificateManager::changed);
        write(keyPath, other.privateKey.toPem());
        // The key file did not exist when the manager started, so it has to notice a new file and
        // not just a changed one. The wait ends as soon as one change is seen, at the latest after
        // ten seconds.
        QTRY_COMPARE_WITH_TIMEOUT(changes.size(), 1, 10'000);
        QCOMPARE(manager.sslCertificate().certificate, other.certificate);
        QCOMPARE(manager.sslCertificate().privateKey, other.privateKey);
    }
};

REGISTER_TEST(SslCertificateManagerTest)
#include "SslCertificateManagerTest.moc"
