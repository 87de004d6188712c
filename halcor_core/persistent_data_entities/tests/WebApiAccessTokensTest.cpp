/*
 * Checks the set of web API access tokens, which holds one token per user and finds the user by
 * the hash of the token data. In bytes, each token is a byte array of its own inside the outer
 * list. This lets the reader skip one bad token and go on, whereas an element of another type
 * makes the whole read fail.
 */
#include "WebApiAccessTokens.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class WebApiAccessTokensTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void findsTheOwnerAfterWritingAndReading() {
        WebApiAccessTokens tokens;
        // User 42 goes in first, but the expected bytes start with user 7, so the output is
        // ordered by user id.
        tokens.insert(WebApiAccessToken(42, -1, "b"_ba));
        tokens.insert(WebApiAccessToken(7, -1, "a"_ba));

        ArgList expected;
        for (const auto& [userId, hash] : {std::pair(7, "a"_ba), std::pair(42, "b"_ba)}) {
            ArgList token;
            token.appendInt64(userId);
            token.appendInt64(-1);
            token.appendByteArray(hash);
            expected.appendByteArray(token.data());
        }
        QCOMPARE(tokens.toByteArray(), expected.data());

        const auto readTokens = WebApiAccessTokens::fromByteArray(tokens.toByteArray());
        QCOMPARE(readTokens.userIdByTokenDataHash("b"_ba), 42);
        QCOMPARE(readTokens.userIdByTokenDataHash("a"_ba), 7);
        // An unknown hash yields -1 in place of a user id.
        QCOMPARE(readTokens.userIdByTokenDataHash("c"_ba), -1);
        QCOMPARE(readTokens.toString(), u"QString WebApiAccessTokens[m_userIdToTokenMap.size()=2]"_s);
    }

    void aRenewedTokenIsNoLongerValid() {
        WebApiAccessTokens tokens;
        tokens.insert(WebApiAccessToken(42, -1, "old"_ba));
        // The second token for user 42 replaces the first, so the old hash must stop leading to
        // the user.
        tokens.insert(WebApiAccessToken(42, -1, "new"_ba));
        QCOMPARE(tokens.userIdByTokenDataHash("old"_ba), -1);
        QCOMPARE(tokens.userIdByTokenDataHash("new"_ba), 42);
    }

    void anUnreadableTokenIsSkipped() {
        ArgList args;
        // The element has the right type but does not hold a token: it is logged, and the call
        // still succeeds.
        args.appendByteArray("?"_ba);
        args.appendByteArray(WebApiAccessToken(42, -1, "good"_ba).toByteArray());
        LogCapture log;
        WebApiAccessTokens tokens;
        QVERIFY(WebApiAccessTokens::fromByteArray(args.data(), &tokens));
        QCOMPARE(tokens.userIdByTokenDataHash("good"_ba), 42);
        QCOMPARE(log.take(), QStringList(u"Wrong args"_s));
    }

    void aForeignElementFailsTheWholeSet() {
        ArgList args;
        args.appendByteArray(WebApiAccessToken(42, -1, "good"_ba).toByteArray());
        // The good token comes before the bool, so this shows that tokens already read are not
        // handed over when a later element fails.
        args.appendBool(true);
        WebApiAccessTokens tokens;
        tokens.insert(WebApiAccessToken(1, -1, "kept"_ba));
        LogCapture log;
        QVERIFY(!WebApiAccessTokens::fromByteArray(args.data(), &tokens));
        // A failed read leaves the caller's set as it was; the overload without an output argument
        // returns an empty set.
        QCOMPARE(tokens.userIdByTokenDataHash("kept"_ba), 1);
        QCOMPARE(tokens.userIdByTokenDataHash("good"_ba), -1);
        QVERIFY(WebApiAccessTokens::fromByteArray(args.data()).toByteArray().isEmpty());
    }

    void aNullTokenIsRefused() {
        LogCapture log;
        WebApiAccessTokens tokens;
        // The null token is logged and not stored, so the set still has no bytes.
        tokens.insert(WebApiAccessToken());
        QCOMPARE(log.take(), QStringList(u"token.isNull()"_s));
        QVERIFY(tokens.toByteArray().isEmpty());
    }
};

REGISTER_TEST(WebApiAccessTokensTest)

#include "WebApiAccessTokensTest.moc"
