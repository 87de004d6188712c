/*
 * Checks what strangers may do on a server that lets them register: which user names they are
 * refused, how many codes and accounts one network gets, and which mails go out. Each test except
 * the one on the code pool builds an OpenServer, which switches self registration on, and may then
 * point it at a directory or a mail server. Single questions go through askStateless; a
 * ClientFixture is used where several requests must be under way together or where another kind of
 * answer is expected. Failures come from ports where nobody answers and from servers that stall.
 */
#include "DirectoryServerProcess.h"
#include "DirectoryServerSettings.h"
#include "FullDiskFixture.h"
#include "HandlerFixture.h"
#include "MailServerProcess.h"
#include "ServerPropertyEngine.h"
#include "SmtpServerOptions.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSelfRegistrationOptions.h"
#include "user_registration/EmailAddressVerificationDataPool.h"
#include "user_registration/IsUserNameAvailableRequest.h"
#include "user_registration/IsUserNameAvailableResponse.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeRequest.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeResponse.h"
#include "user_registration/user_self_registration/UserSelfRegistrationRequest.h"
#include "user_registration/user_self_registration/UserSelfRegistrationResponse.h"

#include <QTcpServer>
#include <QTcpSocket>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

using CodeError = SendEmailAddressVerificationCodeError;

// Strangers may register themselves here.
class OpenServer : public HandlerFixture {
public:
    explicit OpenServer(bool isEmailVerificationRequired,
                        EngineFixture::Database database = EngineFixture::InMemory)
        : HandlerFixture({}, database) {
        engine->serverPropertyEngine()->setUserSelfRegistrationOptions(
            UserSelfRegistrationOptions(true, isEmailVerificationRequired));
    }

    // The settings are a copy, so the sync can be switched off here for every caller. With it off,
    // a refused name shows that registration itself asked the directory. A second call on a
    // running server takes effect from the next registration on.
    void useDirectory(quint16 port, DirectoryServerSettings settings = {}) const {
        settings.isUserSyncEnabled = false;
        engine->serverPropertyEngine()->setDirectoryServerOptions(settings.optionsFor(port));
    }
    void useMailServer(quint16 port, const QString& senderEmail = u"server@example.org"_s) const {
        engine->serverPropertyEngine()->setSmtpServerOptions(SmtpServerOptions(
            u"localhost"_s, port, u"halcor"_s, u"password"_s, senderEmail, QString(), false, false));
    }

    static UserSelfRegistrationRequest registrationOf(const QString& userName) {
        return UserSelfRegistrationRequest(1, userName, u"Correct-horse-9"_s, QString(), QString());
    }
    // Gives the error's name instead of its number, so that a failed comparison can be read;
    // success is "NoError".
    QString enroll(const QString& userName) const {
        return askStateless<UserSelfRegistrationResponse>(registrationOf(userName))
            .userSelfRegistrationError()
            .name();
    }
    // Gives the whole response, because one test needs the error code and another the error text.
    SendEmailAddressVerificationCodeResponse sendCode(const QString& userName,
                                                      const QString& emailAddress) const {
        return askStateless<SendEmailAddressVerificationCodeResponse>(
            SendEmailAddressVerificationCodeRequest(1, userName, emailAddress));
    }
};

} // namespace

class SelfRegistrationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The match is not symmetrical: a stored "bob" also takes "Bob", while a stored "Carl" leaves
    // "carl" free.
    void leavesPeopleTheirNamesInAnySpelling() {
        const LogCapture log;
        OpenServer server(true);
        server.engine.addUser(u"bob"_s);
        server.engine.addUser(u"Carl"_s);
        const auto isAvailable = [&server](const QString& userName) {
            return server.askStateless<IsUserNameAvailableResponse>(IsUserNameAvailableRequest(1, userName))
                .isUserNameAvailable();
        };
        QVERIFY(!isAvailable(u"Bob"_s));
        QVERIFY(isAvailable(u"carl"_s));
        // A client may skip the question whether a name is free, so asking for a code and
        // registering must each refuse the name themselves.
        QCOMPARE(
            server.sendCode(u"Bob"_s, u"eve@example.org"_s).sendEmailAddressVerificationCodeError().value(),
            int(CodeError::UsernameIsAlreadyInUse));
        QCOMPARE(server.enroll(u"Bob"_s), u"InvalidUserName"_s);
    }

    void leavesTheDirectorysPeopleTheirNames() {
        const LogCapture log;
        const DirectoryServerProcess directory;
        OpenServer server(false);
        server.useDirectory(directory.port());
        // None of these names is in the server's own database, so the refusals come from the
        // directory, and "ANN" shows that case does not matter there either.
        for (const QString& userName : {u"ann"_s, u"ANN"_s, u"twin"_s})
            QCOMPARE(server.enroll(userName), u"InvalidUserName"_s);
        QCOMPARE(server.enroll(u"eve"_s), u"NoError"_s);

        // Both are told there that the name is free.
        ClientFixture first(server.get());
        ClientFixture second(server.get());
        QStringList answers;
        // Both requests are sent before any answer is read, so the second can pass the directory
        // before the first user is stored. The name has to be checked once more when the user is
        // created.
        for (ClientFixture* client : {&first, &second})
            client->send(OpenServer::registrationOf(u"fred"_s));
        for (ClientFixture* client : {&first, &second}) {
            const auto messages = client->takeMessagesUntil(NetworkMessageType::UserSelfRegistrationResponse);
            answers += messages.constLast()
                           .dynamicCast<UserSelfRegistrationResponse>()
                           ->userSelfRegistrationError()
                           .name();
        }
        // Either client may win, so the answers are sorted: one success and one refusal are
        // expected, in no fixed order.
        answers.sort();
        QCOMPARE(answers, QStringList({u"InvalidUserName"_s, u"NoError"_s}));

        // As long as the directory gives no proper answer, nobody knows whether the name belongs
        // to one of its people, so registration must fail and leave no user behind.
        const auto enrollBeside = [&server](quint16 port, const DirectoryServerSettings& settings) {
            server.useDirectory(port, settings);
            return server.enroll(u"bob"_s);
        };
        QCOMPARE(enrollBeside(1, {}), u"UnspecifiedError"_s); // nobody answers there
        QCOMPARE(enrollBeside(directory.port(), {.baseDn = u"dc=typing,dc=error"_s}), u"UnspecifiedError"_s);
        QVERIFY(server.engine->userEngine()->findUserByUserName(u"bob"_s).isNull());
    }

    // The failed write has to reach the client as a ServerErrorEvent instead of leaving it without
    // an answer. The request is sent by hand because enroll expects a
    // UserSelfRegistrationResponse.
    void answersAlsoWhenTheDiskIsFull() {
        const LogCapture log;
        const DirectoryServerProcess directory;
        const OpenServer server(false, EngineFixture::InFile);
        server.useDirectory(directory.port());
        const FullDiskFixture disk(server.engine, {u"USER"_s});
        ClientFixture client(server.get());
        client.send(OpenServer::registrationOf(u"fred"_s));
        const auto messages = client.takeMessagesUntil(NetworkMessageType::ServerErrorEvent);
        QVERIFY(messages.constLast()->toString().contains(u"try again later"_s));
    }

    void givesAMailboxOneCode() {
        EmailAddressVerificationDataPool pool(nullptr);
        const QString address = u"k@example.org"_s;
        const QString code = pool.insert(u"ann"_s, address);
        QVERIFY(pool.isCodeValid(u"ann"_s, address, code));
        // The same mailbox in another spelling, with a leading space and capitals, and for another
        // user name: the new code still replaces ann's.
        pool.insert(u"eve"_s, u" K@Example.org"_s);
        QVERIFY(!pool.isCodeValid(u"ann"_s, address, code));
    }

    void limitsWhatOneNetworkCosts() {
        LogCapture log;
        OpenServer server(true);
        server.useMailServer(1, u"<>"_s); // no mail can leave: only the text tells that one should
        // No mail gets out here, so a request that was let through fails too, only with another
        // text. Just the text about too many codes counts as refused.
        const auto isTried = [&server](const QString& emailAddress) {
            const QString error = server.sendCode(u"eve"_s, emailAddress).errorString();
            return error != u"Too many verification codes were requested. Please try again later."_s;
        };
        // Five spellings of one address share one allowance of five, so the sixth request for it
        // is refused.
        for (const QString& address : {u"a@b.org"_s, u"A@b.org"_s, u"a@B.org"_s, u"a@b.org "_s, u"a@b.Org"_s})
            QVERIFY(isTried(address));
        QVERIFY(!isTried(u"a@b.org"_s));
        // Six requests have been made so far, the refused one included. The numbers 6 to 199 add
        // 194 other addresses, which makes 200, and the next request is refused even though its
        // address is new.
        for (int number = 6; number < 200; ++number)
            QVERIFY(isTried(u"%1@b.org"_s.arg(number)));
        QVERIFY(!isTried(u"last@b.org"_s));

        server.engine->serverPropertyEngine()->setUserSelfRegistrationOptions(
            UserSelfRegistrationOptions(true, false));
        // The bound of 1000 ends the loop should no limit be in force.
        int count = 0;
        while (count < 1000 && server.enroll(u"user%1"_s.arg(count)) == u"NoError"_s)
            ++count;
        QVERIFY(count >= 500 && count < 1000); // one more each second
        // A taken name is still reported as such after the limit has been reached.
        QCOMPARE(server.enroll(u"user0"_s), u"InvalidUserName"_s);
        QVERIFY(log.take().contains(u"Too many users have registered themselves from one network"_s));
    }

    void mailsCodesInTurnAlsoToWhoeverHasLeft() {
        const LogCapture log;
        MailServerProcess mailServer;
        QTcpServer busyMailServer;
        // This server accepts connections but never greets, so mails sent to it stay under way
        // until refuse answers them.
        busyMailServer.listen(QHostAddress::LocalHost);
        const OpenServer server(true);
        server.useMailServer(busyMailServer.serverPort());
        ClientFixture flood(server.get());
        // The addresses differ so that the allowance of a single address does not stop the flood.
        for (int number = 0; number < 20; ++number)
            flood.send(SendEmailAddressVerificationCodeRequest(number, u"eve"_s,
                                                               u"eve@%1.example.org"_s.arg(number)));
        flood.ask<IsUserNameAvailableResponse>(IsUserNameAvailableRequest(1, u"eve"_s)); // all have come
        ClientFixture client(server.get());
        client.send(SendEmailAddressVerificationCodeRequest(1, u"ann"_s, u"ann@example.org"_s));
        client.ask<IsUserNameAvailableResponse>(IsUserNameAvailableRequest(2, u"ann"_s));
        // Ann leaves before her mail has had its turn; it must go out all the same.
        client.disconnect();
        QTRY_VERIFY(!client.connection());

        // Only a mail whose turn is still to come goes there.
        server.useMailServer(mailServer.port());
        int refusedCount = 0;
        // Turns away the connections that have arrived so far and gives the total. QTRY_COMPARE
        // calls it again and again, so the count has to outlive a single call.
        const auto refuse = [&] {
            while (QTcpSocket* connection = busyMailServer.nextPendingConnection()) {
                connection->write("554 Busy\r\n");
                ++refusedCount;
            }
            return refusedCount;
        };
        // All twenty reach the busy server although the options have changed since: they had their
        // turn before the change, and ann's mail, the 21st, had not.
        QTRY_COMPARE(refuse(), 20);
        QCOMPARE(mailServer.waitForMail()["to"_L1].toString(), u"ann <ann@example.org>"_s);
    }
};

// The moc file is included below because the Q_OBJECT class is declared in a source file, not in a
// header.
REGISTER_TEST(SelfRegistrationTest)
#include "SelfRegistrationTest.moc"
