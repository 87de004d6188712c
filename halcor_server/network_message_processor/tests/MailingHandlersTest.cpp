/*
 * Runs the handlers for self-registration, verification codes and test mails against a mail server
 * that each test starts for itself. A test first points the server's SMTP options at that mail
 * server's port, then switches self-registration on, and only then sends requests. The code needed
 * for registering is read from the body of the delivered mail, so the path from request through
 * mail and back to the server is covered. Requests go either through a connected client without a
 * session or straight to the fixture, and the error values in the responses are compared.
 */
#include "HandlerFixture.h"
#include "MailServerProcess.h"
#include "ServerPropertyEngine.h"
#include "SmtpServerOptions.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSelfRegistrationOptions.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "server_property/smtp_server_options/SendTestEmailRequest.h"
#include "server_property/smtp_server_options/SendTestEmailResponse.h"
#include "user_registration/IsUserNameAvailableRequest.h"
#include "user_registration/IsUserNameAvailableResponse.h"
#include "user_registration/UserSelfRegistrationRequirementsRequest.h"
#include "user_registration/UserSelfRegistrationRequirementsResponse.h"
#include "user_registration/check_email_address_verification_code/CheckEmailAddressVerificationCodeRequest.h"
#include "user_registration/check_email_address_verification_code/CheckEmailAddressVerificationCodeResponse.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeRequest.h"
#include "user_registration/send_email_address_verification_code/SendEmailAddressVerificationCodeResponse.h"
#include "user_registration/user_self_registration/UserSelfRegistrationRequest.h"
#include "user_registration/user_self_registration/UserSelfRegistrationResponse.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using namespace client_server_protocol;

namespace {

using CodeError = SendEmailAddressVerificationCodeError;
using RegistrationError = UserSelfRegistrationError;

// Only the port and the password vary between callers. A password other than the default one is
// how testsTheMailServersSettings provokes a failed authentication.
SmtpServerOptions optionsFor(quint16 port, const QString& password = u"password"_s) {
    return SmtpServerOptions(u"localhost"_s, port, u"halcor"_s, password, u"server@example.org"_s, QString(),
                             false, false);
}

} // namespace

class MailingHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Sends all five requests over one connection that has no session at first. This shows that
    // everything up to and including the login is served to a client that isn't logged in.
    void servesAStrangerUntilLogin() {
        MailServerProcess mailServer;
        HandlerFixture server;
        server.engine->serverPropertyEngine()->setSmtpServerOptions(optionsFor(mailServer.port()));
        server.engine->serverPropertyEngine()->setUserSelfRegistrationOptions(
            UserSelfRegistrationOptions(true, true));
        const QString address = u"ann@example.org"_s;
        const QString password = u"Correct-horse-9"_s;

        ClientFixture client(server.get());
        const auto requirements =
            client.ask<UserSelfRegistrationRequirementsResponse>(UserSelfRegistrationRequirementsRequest(1));
        QVERIFY(requirements.isUserSelfRegistrationEnabled() && requirements.isEmailVerificationRequired());
        QVERIFY(client.ask<IsUserNameAvailableResponse>(IsUserNameAvailableRequest(2, u"ann"_s))
                    .isUserNameAvailable());
        client.ask<SendEmailAddressVerificationCodeResponse>(
            SendEmailAddressVerificationCodeRequest(3, u"ann"_s, address));
        // section() with start 1 gives all that follows the first ": ", so a body of "Your
        // verification code is: X" yields X. Without that separator the result is empty, and the
        // registration below would fail.
        const QString code = mailServer.waitForMail()["body"_L1].toString().section(u": "_s, 1);
        const auto registration = client.ask<UserSelfRegistrationResponse>(
            UserSelfRegistrationRequest(4, u"ann"_s, password, address, code));
        // QCOMPARE wants the same type on both sides, hence the conversion of the enumerator to
        // int.
        QCOMPARE(registration.userSelfRegistrationError().value(), int(RegistrationError::NoError));
        const auto login = client.ask<LoginResponse>(
            LoginRequest(5, u"ann"_s, password, ClientType::Windows, QString(), false));
        QVERIFY(login.status() == LoginResponseStatus::Success);
        // The login must also bind the session to the server's side of this very connection, not
        // just report its id in the response.
        QCOMPARE(client.connection()->userSessionId(), login.userSessionId());
    }

    // Walks through the refusals in the order in which the options get switched on, then through
    // the life of a code. The steps build on each other: the options, the codes mailed so far and
    // the user ann carry over from one to the next.
    void letsPeopleRegisterWithAMailedCode() {
        MailServerProcess mailServer;
        HandlerFixture server;
        const LogCapture log;
        ServerPropertyEngine* settings = server.engine->serverPropertyEngine();
        settings->setSmtpServerOptions(optionsFor(mailServer.port()));
        server.engine.addUser(u"taken"_s);
        const QString address = u"ann@example.org"_s;

        const auto sendCode = [&](const QString& userName, const QString& recipient) {
            const auto response = server.askStateless<SendEmailAddressVerificationCodeResponse>(
                SendEmailAddressVerificationCodeRequest(1, userName, recipient));
            return response.sendEmailAddressVerificationCodeError().value();
        };
        // Checks for the user ann in all cases, so a result can differ only by the code and the
        // address.
        const auto isValid = [&](const QString& code, const QString& recipient) {
            return server
                .askStateless<CheckEmailAddressVerificationCodeResponse>(
                    CheckEmailAddressVerificationCodeRequest(2, u"ann"_s, recipient, code))
                .isVerificationCodeValid();
        };
        // User name and address are fixed, so the password and the code alone decide between the
        // outcomes, apart from what earlier steps have left behind.
        const auto enroll = [&](const QString& password, const QString& code) {
            return server
                .askStateless<UserSelfRegistrationResponse>(
                    UserSelfRegistrationRequest(3, u"ann"_s, password, address, code))
                .userSelfRegistrationError()
                .value();
        };

        // No registration options have been set yet, and without them both sending a code and
        // registering are refused.
        QCOMPARE(sendCode(u"ann"_s, address), int(CodeError::UserSelfRegistrationDisabled));
        QCOMPARE(enroll(u"Correct-horse-9"_s, QString()),
                 int(RegistrationError::UserSelfRegistrationDisabled));
        // The first flag allows self-registration, the second demands a verified address. With the
        // second one off there is no code to send, which has an error of its own.
        settings->setUserSelfRegistrationOptions(UserSelfRegistrationOptions(true, false));
        QCOMPARE(sendCode(u"ann"_s, address), int(CodeError::EmailAddressVerificationDisabled));
        settings->setUserSelfRegistrationOptions(UserSelfRegistrationOptions(true, true));
        QCOMPARE(sendCode(u"taken"_s, address), int(CodeError::UsernameIsAlreadyInUse));
        QCOMPARE(sendCode(u"Visit\r\nhttps://example.org"_s, address), int(CodeError::EmailSendingError));
        QCOMPARE(sendCode(u"ann"_s, u"nobody@example.org"_s), int(CodeError::EmailSendingError));

        const auto mailedCode = [&] {
            const QJsonObject mail = mailServer.waitForMail();
            // QCOMPARE leaves the enclosing function with a plain return when it fails, which
            // doesn't compile in a lambda that returns a string. The inner lambdas return nothing,
            // so the macro can stand there. A mismatch is still recorded, but the code is returned
            // all the same.
            [&] { QCOMPARE(mail["from"_L1].toString(), u"Halcor Server <server@example.org>"_s); }();
            [&] { QCOMPARE(mail["to"_L1].toString(), u"ann <ann@example.org>"_s); }();
            return mail["body"_L1].toString().section(u"Your verification code is: "_s, 1);
        };
        QCOMPARE(sendCode(u"ann"_s, address), int(CodeError::NoError));
        const QString firstCode = mailedCode();
        QVERIFY(isValid(firstCode, address));
        QCOMPARE(sendCode(u"ann"_s, address), int(CodeError::NoError));
        const QString code = mailedCode();
        // Sending a second code for the same user and address makes the first one invalid.
        QVERIFY(!isValid(firstCode, address));
        // A code holds only for the address it was mailed to.
        QVERIFY(!isValid(code, u"bob@example.org"_s));
        // The code isn't normalised before it is compared: a copy in lower case with a space
        // behind it doesn't pass.
        QVERIFY(!isValid(code.toLower() + u' ', address));

        QCOMPARE(enroll(u"Correct-horse-9"_s, firstCode),
                 int(RegistrationError::EmailAddressVerificationFailed));
        // A valid code together with an empty password is refused for the password. The attempt
        // doesn't use up the code, since the next line registers with the same one.
        QCOMPARE(enroll(QString(), code), int(RegistrationError::InvalidPassword));
        QCOMPARE(enroll(u"Correct-horse-9"_s, code), int(RegistrationError::NoError));
        // The same request once more fails because of the name, as ann exists by now.
        QCOMPARE(enroll(u"Correct-horse-9"_s, code), int(RegistrationError::InvalidUserName));
        const User ann = server.engine->userEngine()->findUserByUserName(u"ann"_s);
        QCOMPARE(ann.properties().emailAddress(), address);
        QVERIFY(!ann.isAdmin());
        // The name bob is free, but the address belongs to ann since her registration, and an
        // address can't serve two users.
        QCOMPARE(sendCode(u"bob"_s, address), int(CodeError::EmailAddressIsAlreadyInUse));
    }

    // Has two mails under way to a server that doesn't finish in time, and expects both requesters
    // to get an answer instead of waiting on.
    void waitsForNoSilentMailServer() {
        const MailServerProcess mailServer;
        HalcorServerConfig config;
        // Has to be set before the fixture is made from the config. One second keeps the test
        // short.
        config.mailServerTimeout = 1s;
        HandlerFixture server(config);
        const LogCapture log;
        ServerPropertyEngine* settings = server.engine->serverPropertyEngine();
        settings->setSmtpServerOptions(optionsFor(mailServer.port()));
        settings->setUserSelfRegistrationOptions(UserSelfRegistrationOptions(true, true));
        const QString address = u"slow@example.org"_s;

        ClientFixture stranger(server.get());
        // send() doesn't wait for the answer, so the stranger's request is still pending when the
        // administrator's is made below.
        stranger.send(SendEmailAddressVerificationCodeRequest(1, u"ann"_s, address));
        const qint64 admin = server.engine.addUser(u"admin"_s, true);
        QCOMPARE(server.ask<SendTestEmailResponse>(SendTestEmailRequest(1, address), admin).errorText(),
                 u"Connection to SMTP server failed"_s);
        // The wanted response is the last message of the list, whatever came before it. Unlike the
        // test mail, it tells the timeout apart from other errors.
        const auto answers =
            stranger.takeMessagesUntil(NetworkMessageType::SendEmailAddressVerificationCodeResponse);
        const auto answer = answers.constLast().dynamicCast<SendEmailAddressVerificationCodeResponse>();
        QCOMPARE(answer->sendEmailAddressVerificationCodeError().value(), int(CodeError::TimedOut));
    }

    void testsTheMailServersSettings() {
        MailServerProcess mailServer;
        HandlerFixture server;
        const LogCapture log;
        const auto errorOf = [&](const SmtpServerOptions& options, const QString& recipient) {
            // The options belong to the whole server and stay until the next call, so each case
            // sets its own before asking.
            server.engine->serverPropertyEngine()->setSmtpServerOptions(options);
            return server.ask<SendTestEmailResponse>(SendTestEmailRequest(1, recipient), 1).errorText();
        };
        const SmtpServerOptions options = optionsFor(mailServer.port());
        // The recipient "ann" is no address either, yet the options are what is complained about:
        // they are checked first. The next line has valid options and so gets to the recipient.
        QCOMPARE(errorOf(SmtpServerOptions(), u"ann"_s), u"Invalid SMTP options"_s);
        QCOMPARE(errorOf(options, u"ann"_s), u"Invalid SMTP Recipient Email address"_s);
        QCOMPARE(errorOf(optionsFor(mailServer.port(), u"wrong"_s), u"ann@example.org"_s),
                 u"Authentication to SMTP server failed"_s);
        QCOMPARE(errorOf(options, u"nobody@example.org"_s), u"SMTP server internal error occurred"_s);
        // An empty error text means success, and the mail read next proves that it was really
        // delivered.
        QCOMPARE(errorOf(options, u"ann@example.org"_s), QString());
        QCOMPARE(mailServer.waitForMail()["subject"_L1].toString(), u"Test Email from Halcor server"_s);
    }
};

// The class with Q_OBJECT is defined in a source file, so the output of moc for it is included
// here, after the definition.
REGISTER_TEST(MailingHandlersTest)
#include "MailingHandlersTest.moc"
