/*
 * Checks the messages that open a connection and log a user in, mainly as older peers send them.
 * Tests grow one argument list step by step and read it again after each step, so the order of the
 * append calls matters. They fix which trailing elements must arrive together and which values
 * stand in for absent or unknown ones.
 */
#include "LogCapture.h"
#include "TestRegistry.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/HandshakeResponse.h"
#include "handshake_login_logout/InitConnectionResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class HandshakeLoginLogoutMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void readsHandshakesOfOldClients() {
        LogCapture log;
        ArgList args;
        args.appendInt32(5);
        args.appendInt32(20);
        const HandshakeRequest shortest = HandshakeRequest::fromArgs(args);
        QCOMPARE(shortest.requestId(), 5);
        QCOMPARE(shortest.clientProtocolVersion(), 20);
        // Without host and port the address is invalid but not null, which sets it apart from a
        // refused request.
        QVERIFY(!shortest.halcorServerHostPort().isNull() && !shortest.halcorServerHostPort().isValid());

        // A host needs its port. Counting from 0, the id, the version and the host take indexes 0
        // to 2, so the log names index 3.
        args.appendString(u"chat.example"_s);
        QVERIFY(HandshakeRequest::fromArgs(args).isNull());
        QCOMPARE(log.take(), QStringList(u"\"Cannot read quint16 by index 3\""_s));

        args.appendUInt16(7443);
        // The supported types are optional too, and they are read into a set: {7, 1, 7} becomes
        // {1, 7}.
        args.appendInt16List({7, 1, 7});
        const HandshakeRequest whole = HandshakeRequest::fromArgs(args);
        QCOMPARE(whole.halcorServerHostPort().toHostPortString(), u"chat.example:7443"_s);
        QCOMPARE(whole.networkMessageTypesSupportedByClient(), FlatSet<qint16>({1, 7}));
    }

    void onlyValidRedirectsCount() {
        const FlatSet<qint16> types({1, 7});
        // Sends the address through the argument list and back, because the check on redirects
        // shows in the response that was read.
        const auto redirectOf = [&](const HostPort& address) {
            const HandshakeResponse response(1, ResponseError(), 21, 21, address, "id", types);
            return HandshakeResponse::fromArgs(response.toArgs()).redirectHostPort();
        };
        QVERIFY(redirectOf(HostPort()).isNull());
        // A host with port 0 is no usable address and is read as no redirect at all.
        QVERIFY(redirectOf(HostPort(u"chat.example"_s, 0)).isNull());
        QCOMPARE(redirectOf(HostPort(u"chat.example"_s, 7443)).toHostPortString(), u"chat.example:7443"_s);
    }

    void loginRequestsOfOldClients() {
        ArgList args;
        args.appendInt32(1);
        args.appendString(u"ann"_s);
        args.appendString(u"secret"_s);
        args.appendInt8(4);
        const LoginRequest ofFour = LoginRequest::fromArgs(args);
        // The client type 4 is there but does not count, because it is read only together with the
        // device token.
        QVERIFY(ofFour.clientType() == ClientType::Unknown);
        QVERIFY(ofFour.isClientSignedByProductionCertificate());
        QVERIFY(!ofFour.toString().contains(u"secret"_s));

        // The token completes the pair, so the same 4 now means Android. The certificate flag is
        // still absent and stays true.
        args.appendString(u"token"_s);
        const LoginRequest ofFive = LoginRequest::fromArgs(args);
        QVERIFY(ofFive.clientType() == ClientType::Android);
        QCOMPARE(ofFive.clientDeviceToken(), u"token"_s);
        QVERIFY(ofFive.isClientSignedByProductionCertificate());
    }

    void loginResponses() {
        // The text "no" is not sent, just status 3. The other elements are an empty session id,
        // user id 0 and a false flag.
        QCOMPARE(LoginResponse(1, ResponseError(u"no"_s)).toByteArray(false),
                 QByteArray::fromHex("0800 0601000000 0203 1800000000 080000000000000000 0100"));

        ArgList args;
        args.appendInt32(1);
        args.appendInt8(12);
        args.appendByteArray("session");
        LogCapture log;
        const LoginResponse shortest = LoginResponse::fromArgs(args);
        // Status 12 is unknown, so it is logged and becomes UnknownError. The absent user id reads
        // as -1, not as 0.
        QVERIFY(shortest.status() == LoginResponseStatus::UnknownError);
        QCOMPARE(shortest.userId(), -1);
        QCOMPARE(log.take(), QStringList(u"Unexpected value: 12"_s));
    }

    void connectionStatusTwoIsUnknown() {
        ArgList args;
        args.appendInt32(1);
        args.appendInt8(2);
        LogCapture log;
        // Status 2 is replaced by 3 and logged, but the response is still accepted.
        QVERIFY(InitConnectionResponse::fromArgs(args).toString().endsWith(u", m_status=3]"_s));
        QCOMPARE(log.take(), QStringList(u"Unexpected statusValue: 2"_s));
    }
};

REGISTER_TEST(HandshakeLoginLogoutMessagesTest)
#include "HandshakeLoginLogoutMessagesTest.moc"
