/*
 * Tests keys, tokens and the parsing of both services' answers without a network. Fresh OpenSSL
 * keys travel as PEM text through the code under test, and OpenSSL itself then verifies the
 * signatures, so a mistake in the signing code cannot confirm itself. The parsers get literal
 * answers, and LogCapture shows what was logged on the way.
 */
#include "FcmPushTokenFetcher.h"
#include "JsonWebToken.h"
#include "LogCapture.h"
#include "PushTokenServerReply.h"
#include "TestRegistry.h"

#include <QJsonDocument>
#include <QJsonObject>

#include <openssl/ecdsa.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

using namespace Qt::StringLiterals;
using namespace push_token_provider_impl;

// Qt Test runs what stands under Q_SLOTS; the static functions before it are helpers.
class PushTokenProviderTest : public QObject {
    Q_OBJECT

    using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

    // Without a pass phrase the cipher is null and the key is written in the clear; with one it is
    // encrypted, which the loading code must refuse.
    static QString toPem(const Key& key, const QByteArray& passPhrase = {}) {
        const std::unique_ptr<BIO, decltype(&BIO_free)> bio(BIO_new(BIO_s_mem()), BIO_free);
        PEM_write_bio_PKCS8PrivateKey(bio.get(), key.get(),
                                      passPhrase.isEmpty() ? nullptr : EVP_aes_256_cbc(),
                                      passPhrase.constData(), int(passPhrase.size()), nullptr, nullptr);
        char* data = nullptr;
        // The data belongs to the BIO and has no terminating zero, so it is copied by size before
        // the BIO goes.
        const long size = BIO_get_mem_data(bio.get(), &data);
        return QString::fromLatin1(data, size);
    }

    // A character outside the URL-safe alphabet gives an empty result instead of being skipped, so
    // a wrong encoding fails the comparison.
    static QByteArray decode(const QByteArray& part) {
        return QByteArray::fromBase64(part, QByteArray::Base64UrlEncoding |
                                                QByteArray::AbortOnBase64DecodingErrors);
    }

    static const uchar* bytes(const QByteArray& data) {
        return reinterpret_cast<const uchar*>(data.constData());
    }

    // The digest is fixed, so this suits RS256 and ES256 only. For elliptic keys OpenSSL expects
    // the signature in DER.
    static bool verify(const Key& key, const QByteArray& data, const QByteArray& signature) {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(),
                                                                              EVP_MD_CTX_free);
        return EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, key.get()) == 1 &&
               EVP_DigestVerify(context.get(), bytes(signature), signature.size(), bytes(data),
                                data.size()) == 1;
    }

private Q_SLOTS:
    void signsAssertionsWithTheAccountsKey() {
        const Key key(EVP_RSA_gen(2048), EVP_PKEY_free);
        // Writes the line breaks as a credentials file does, as a backslash and an n;
        // createAssertion has to turn them back before the key can be read.
        const QString keyFromFile = toPem(key).replace(u"\n"_s, u"\\n"_s);
        const FcmPushTokenFetcher fetcher(
            {u"key-1"_s, keyFromFile, u"server@example.com"_s, QUrl(u"https://example.com/token"_s)},
            nullptr);

        const QList<QByteArray> parts = fetcher.createAssertion().toLatin1().split('.');
        // A key that cannot sign gives an empty string, which splits into one part instead of
        // three.
        QCOMPARE(parts.size(), 3);
        // QJsonObject sorts its keys, so the header's text is predictable and can be compared as a
        // whole.
        QCOMPARE(decode(parts[0]), R"({"alg":"RS256","kid":"key-1","typ":"JWT"})"_ba);
        QVERIFY(verify(key, parts[0] + '.' + parts[1], decode(parts[2])));

        const QJsonObject claims = QJsonDocument::fromJson(decode(parts[1])).object();
        QCOMPARE(claims.keys(), QStringList({u"aud"_s, u"exp"_s, u"iat"_s, u"iss"_s, u"scope"_s}));
        QCOMPARE(claims["iss"_L1].toString(), u"server@example.com"_s);
        QCOMPARE(claims["aud"_L1].toString(), u"https://example.com/token"_s);
        QCOMPARE(claims["exp"_L1].toInteger() - claims["iat"_L1].toInteger(), 3600);
        // The scopes are adjacent literals that each bring their own space. If one space were
        // lost, two addresses would merge and only five parts remain.
        QCOMPARE(claims["scope"_L1].toString().split(u' ').size(), 6);
    }

    // One number in 256 has a leading zero byte.
    void writesEllipticSignaturesAtFullWidth() {
        const Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
        PrivateKey privateKey;
        QVERIFY(privateKey.loadFromString(toPem(key)));
        // 1000 signatures hold 2000 numbers, so about eight of them should start with a zero byte.
        // A few rounds would mostly miss the case.
        for (int i = 0; i < 1000; ++i) {
            JsonWebToken token(JsonWebToken::ES256);
            token.setClaim(u"n"_s, i);
            const QList<QByteArray> parts = token.createToken(privateKey).toLatin1().split('.');
            const QByteArray signature = decode(parts[2]);
            QCOMPARE(signature.size(), 64);

            const std::unique_ptr<ECDSA_SIG, decltype(&ECDSA_SIG_free)> numbers(ECDSA_SIG_new(),
                                                                                ECDSA_SIG_free);
            // The signature object takes over both numbers and frees them, so nothing else may.
            ECDSA_SIG_set0(numbers.get(), BN_bin2bn(bytes(signature), 32, nullptr),
                           BN_bin2bn(bytes(signature) + 32, 32, nullptr));
            // With a null pointer OpenSSL allocates the buffer itself. The byte array below copies
            // it, so it can be freed before the check.
            uchar* der = nullptr;
            const int size = i2d_ECDSA_SIG(numbers.get(), &der);
            const QByteArray derSignature(reinterpret_cast<const char*>(der), size);
            OPENSSL_free(der);
            QVERIFY(verify(key, parts[0] + '.' + parts[1], derSignature));
        }
    }

    void refusesKeysThatCannotSign() {
        LogCapture log;
        PrivateKey key;
        // OpenSSL must not ask for the pass phrase on the terminal.
        QVERIFY(!key.loadFromString(toPem(Key(EVP_EC_gen("P-256"), EVP_PKEY_free), "secret")));
        QVERIFY(log.take().constFirst().startsWith(u"PEM_read_bio_PrivateKey failed.\n  error:"_s));
        QCOMPARE(ERR_peek_error(), 0UL); // it would end a TLS connection
        // The key object is still empty after two failed loads. RS256 then fails while signing,
        // ES256 already when primeSize finds no elliptic key.
        QVERIFY(!key.loadFromString(u"no key"_s));
        QCOMPARE(JsonWebToken(JsonWebToken::RS256).createToken(key), QString());
        QCOMPARE(JsonWebToken(JsonWebToken::ES256).createToken(key), QString());
    }

    void readsTheTokenEndpointsAnswer() {
        QString error;
        const PushToken token =
            FcmPushTokenFetcher::parseResponse(R"({"access_token":"abc","expires_in":3599})", &error);
        QCOMPARE(error, QString());
        QCOMPARE(token.accessToken(), "abc"_ba);
        const qint64 lifetime = QDateTime::currentDateTimeUtc().secsTo(token.expiresAt());
        // Time that passes after the parsing can only shorten the lifetime, so 3599 is the upper
        // limit; the lower one leaves a slow machine about 99 seconds.
        QVERIFY(lifetime > 3500 && lifetime <= 3599);

        // Nothing at all, an empty object, and either field without the other: both fields are
        // needed.
        for (const char* answer : {"", "{}", R"({"access_token":"abc"})", R"({"expires_in":3599})"}) {
            // parseResponse leaves the text alone on success, so an old message could hide a
            // missing one.
            error.clear();
            QVERIFY(FcmPushTokenFetcher::parseResponse(answer, &error).isNull());
            QVERIFY2(!error.isEmpty(), answer);
        }
    }

    void readsThePushTokenServicesAnswer() {
        // One time is a number and the other a text, as both occur. They differ by one second, so
        // swapped tokens would show, and both exceed 2147483647, the limit of a 32-bit int.
        const PushTokens tokens = PushTokenServerReply::fromJson(R"({"tokens": {
            "apns": {"access_token": "secret-a", "expiration_time": 4102444800},
            "fcm": {"access_token": "secret-f", "expiration_time": "4102444801"}}})")
                                      .pushTokens();
        QCOMPARE(tokens.apnsPushToken().accessToken(), "secret-a"_ba);
        QCOMPARE(tokens.apnsPushToken().expiresAt().toSecsSinceEpoch(), 4102444800);
        QCOMPARE(tokens.fcmPushToken().accessToken(), "secret-f"_ba);
        QCOMPARE(tokens.fcmPushToken().expiresAt().toSecsSinceEpoch(), 4102444801);
        // Both access tokens contain this word, so one search covers the pair.
        QVERIFY(!tokens.toString().contains(u"secret"_s));

        QVERIFY(PushTokenServerReply::fromJson(R"({"tokens": {}})").pushTokens().isNull());
        LogCapture log;
        QVERIFY(PushTokenServerReply::fromJson("<html>").pushTokens().isNull());
        // Taking the lines also empties the capture; the next check sees only what the unknown
        // error code logs.
        QCOMPARE(log.take().size(), 1);

        const auto failure =
            PushTokenServerReply::fromJson(R"({"server_error": {"code": 7, "details": "why"}})");
        QCOMPARE(log.take(), QStringList(u"Unhandled case: 7"_s));
        // 7 is not among the entries, so the fallback replaces it, while the details still arrive.
        QCOMPARE(failure.error(), PushTokenServerError(PushTokenServerError::Unknown));
        QCOMPARE(failure.errorDetails(), u"why"_s);
    }
};

REGISTER_TEST(PushTokenProviderTest)
#include "PushTokenProviderTest.moc"
