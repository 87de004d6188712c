/*
 * Compares server-option messages with literal hex bytes and debug texts, and feeds one reader an
 * argument list it must refuse. Messages are built through their constructors and written or
 * printed directly; only the refusal goes through fromArgs, with a LogCapture alive to collect the
 * line it logs.
 */
#include "TestRegistry.h"
#include "server_property/server_push_notification_options/TestPushNotificationRequest.h"
#include "server_property/smtp_server_options/SendTestEmailResponse.h"
#include "server_property/smtp_server_options/SetSmtpServerOptionsRequest.h"
#include "server_property/web_client_options/SetWebClientOptionsRequest.h"
#include "server_property/web_client_options/WebClientOptionsChangedEvent.h"

#include "LogCapture.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

class ServerPropertyMessagesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void exactBytes() {
        const SetWebClientOptionsRequest request(4, WebClientOptions(true, false));
        // 9e01 is the message type, 0x019e with the low byte first; 06 opens a 32-bit number, here
        // 4, and 18 a byte array preceded by its length. The 4 bytes of that record are two flags,
        // 01 01 and 01 00.
        QCOMPARE(request.toByteArray(false), QByteArray::fromHex("9e01 0604000000 1804000000 01010100"));
        QCOMPARE(SendTestEmailResponse(3, QString()).toByteArray(false),
                 QByteArray::fromHex("5601 0603000000 1a00000000"));
    }

    void someNullMessagesPrintTheirMembers() {
        QCOMPARE(WebClientOptionsChangedEvent().toString(),
                 u"WebClientOptionsChangedEvent[webClientOptions()=QString WebClientOptions[Null]]"_s);
        QCOMPARE(TestPushNotificationRequest().toString(),
                 u"TestPushNotificationRequest[isNull=true, requestId=0, target=SenderOnly]"_s);
        // A target of 7 prints as Unknown and does not make the request null.
        QCOMPARE(TestPushNotificationRequest(9, 7).toString(),
                 u"TestPushNotificationRequest[isNull=false, requestId=9, target=Unknown]"_s);
    }

    void refusedOptionsLeaveNoPasswordInTheLog() {
        ArgList args;
        args.appendString(u"secret"_s);
        LogCapture log;
        QVERIFY(SetSmtpServerOptionsRequest::fromArgs(args).isNull());
        const QStringList lines = log.take();
        QCOMPARE(lines.size(), 1);
        QVERIFY(lines.first().startsWith(u"Wrong args:"_s) && !lines.first().contains(u"secret"_s));
    }
};

REGISTER_TEST(ServerPropertyMessagesTest)

#include "ServerPropertyMessagesTest.moc"
