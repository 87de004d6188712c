#include "LogCapture.h"
#include "TestRegistry.h"
#include "handshake_login_logout/HandshakeRequest.h"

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
        QVERIFY(!shortest.halcorServerHostPort().isNull() && !shortest.halcorServerHostPort().isValid());

        args.appendString(u"chat.example"_s);
        QVERIFY(HandshakeRequest::fromArgs(args).isNull());
        QCOMPARE(log.take(), QStringList(u"Cannot read quint16 by index 3"_s));

        args.appendUInt16(7443);
        args.appendInt16List({7, 1, 7});
        const HandshakeRequest whole = HandshakeRequest::fromArgs(args);
        QCOMPARE(whole.halcorServerHostPort().toHostPortString(), u"chat.example:7443"_s);
        QCOMPARE(whole.networkMessageTypesSupportedByClient(), FlatSet<qint16>({1, 7}));
    }
};

REGISTER_TEST(HandshakeLoginLogoutMessagesTest)
#include "HandshakeLoginLogoutMessagesTest.moc"
