/*
 * Checks three small settings records: web client options, self registration options and the
 * self-signed certificate. Each is stored as an ArgList of two values without names, so the order
 * of the values is the format. The records differ in how they treat null and empty input, and the
 * tests pin down these differences together with the messages they cause.
 */
#include "ArgList.h"
#include "LogCapture.h"
#include "SelfSignedSslCertificateOptions.h"
#include "TestRegistry.h"
#include "UserSelfRegistrationOptions.h"
#include "WebClientOptions.h"

using namespace Qt::StringLiterals;

namespace {

// Builds the expected bytes independently of the records. Web client and registration options
// share this form.
QByteArray switches(bool first, bool second) {
    ArgList args;
    args.appendBool(first);
    args.appendBool(second);
    return args.data();
}

} // namespace

class SmallServerOptionsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void webClientOptions() {
        QCOMPARE(WebClientOptions::defaultValue().toByteArray(), switches(true, true));
        // The two switches get different values so that reading them in the wrong order would show
        // in the text.
        const auto options = WebClientOptions::fromByteArray(switches(true, false));
        QCOMPARE(options.toString(),
                 u"QString WebClientOptions[m_isWebApiEnabled=true, m_isWebClientEnabled=false]"_s);

        LogCapture log;
        // A null record is written as no bytes and no bytes are read as null, so null survives
        // storing. This is a normal case and logs nothing, unlike bytes that are no list.
        QVERIFY(WebClientOptions().toByteArray().isEmpty());
        QVERIFY(WebClientOptions::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList());
        QVERIFY(WebClientOptions::fromByteArray("?"_ba).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot create ArgList from QByteArray\""_s));
    }

    void userSelfRegistrationOptions() {
        const auto options = UserSelfRegistrationOptions::fromByteArray(switches(true, false));
        QCOMPARE(options.toByteArray(), switches(true, false));
        QCOMPARE(options.toString(), u"QString UserSelfRegistrationOptions[m_isUserSelfRegistrationEnabled="
                                     "true, m_isEmailVerificationRequired=false]"_s);

        // Closed and unset registration are stored alike, so an unset one comes back as closed.
        QCOMPARE(UserSelfRegistrationOptions().toByteArray(), switches(false, false));
        QVERIFY(!UserSelfRegistrationOptions::fromByteArray(switches(false, false)).isNull());

        LogCapture log;
        // Since even unset registration options are written as two switches, empty input is no
        // regular stored form here. It gives null and a message, where the web client options stay
        // silent.
        QVERIFY(UserSelfRegistrationOptions::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read bool by index 0\""_s));
    }

    void selfSignedSslCertificateOptions() {
        ArgList args;
        args.appendByteArray("certificate"_ba);
        args.appendByteArray("key"_ba);
        // Both values have the same type and could be swapped unnoticed, so the bytes and each
        // getter are checked separately.
        const SelfSignedSslCertificateOptions options("certificate"_ba, "key"_ba);
        QCOMPARE(options.toByteArray(), args.data());
        const auto readOptions = SelfSignedSslCertificateOptions::fromByteArray(args.data());
        QCOMPARE(readOptions.caCertificateInPem(), "certificate"_ba);
        QCOMPARE(readOptions.privateKeyInPem(), "key"_ba);
        // The text gives only the sizes, 11 for "certificate" and 3 for "key", and never the
        // contents.
        QCOMPARE(readOptions.toString(), u"QString SelfSignedSslCertificateOptions["
                                         "m_caCertificateInPem.size()=11, m_privateKeyInPem.size()=3]"_s);

        LogCapture log;
        // Null survives storing here as well, in the same way as for the web client options.
        QVERIFY(SelfSignedSslCertificateOptions().toByteArray().isEmpty());
        QVERIFY(SelfSignedSslCertificateOptions::fromByteArray({}).isNull());
        QCOMPARE(log.take(), QStringList());
    }
};

REGISTER_TEST(SmallServerOptionsTest)

#include "SmallServerOptionsTest.moc"
