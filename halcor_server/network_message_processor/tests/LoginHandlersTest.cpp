/*
 * Follows a client through its connection's life: agreeing on a version, logging in, joining an
 * existing session, pinging, renewing tokens and logging out. Most tests add a user to a fresh
 * server, talk through one or more client connections and then look into the session pool to see
 * which sessions exist. Sessions and connections are separate things here: one session can have
 * several connections, and a phone's session outlives its connection while a desktop's does not.
 * Events may arrive among the answers, so some tests read up to a certain type of message.
 */
#include "HandlerFixture.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "UdpCryptKeyChangedEvent.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "WebApiAccessTokens.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "diagnostics/ping/TcpPingResponse.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/HandshakeResponse.h"
#include "handshake_login_logout/InitConnectionRequest.h"
#include "handshake_login_logout/InitConnectionResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "handshake_login_logout/LogoutRequest.h"
#include "handshake_login_logout/RenewWebApiAccessTokenRequest.h"
#include "handshake_login_logout/RenewWebApiAccessTokenResponse.h"
#include "room/CreatePublicRoomRequest.h"
#include "user/UsersByUserIdsRequest.h"
#include "user/UsersByUserIdsResponse.h"
#include "user/update/SetUserPasswordRequest.h"
#include "user/update/SetUserPasswordResponse.h"
#include "voip/SetVoIPDeviceTokenRequest.h"

#include <QCryptographicHash>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

using Messages = QList<QSharedPointer<NetworkMessage>>;

// Ids are given out in order, so the first user added to a fresh server has id 1. Several tests
// rely on that.
void addUser(const HandlerFixture& server, const QString& userName, const QString& password,
             const UserStatus& status = UserStatus::Active) {
    UserEngine* userEngine = server.engine->userEngine();
    userEngine->createUser(User(userEngine->nextUserId(), userName, User::passwordHash(password), status,
                                false, UserProperties(), 1000, 1000));
}

// Everything up to the last answer; other events may be among it.
Messages exchange(ClientFixture* client, const NetworkMessage& message, NetworkMessageType lastAnswer) {
    client->send(message);
    return client->takeMessagesUntil(lastAnswer);
}

// Name and password fit the account that the tests add, so only the client type and the device
// token make a difference.
LoginRequest loginOf(const ClientType& clientType, const QString& clientDeviceToken = {}) {
    return LoginRequest(1, u"ann"_s, u"secret"_s, clientType, clientDeviceToken, true);
}

} // namespace

class LoginHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void negotiatesTheVersion() {
        HandlerFixture server;
        ClientFixture client(server.get());
        const auto shakeHands = [&client](int version) {
            return client.ask<HandshakeResponse>(HandshakeRequest(1, version, HostPort(), {}));
        };
        // 21 is the lowest and the highest version at once, so the 20 tried below is already too
        // old.
        const HandshakeResponse accepted = shakeHands(21);
        QVERIFY(!accepted.error().hasError() && !accepted.isNull());
        QCOMPARE(accepted.minProtocolVersionSupportedByServer(), 21);
        QCOMPARE(accepted.maxProtocolVersionSupportedByServer(), 21);
        QVERIFY(accepted.redirectHostPort().isNull());
        QCOMPARE(accepted.serverId(), server.engine->serverPropertyEngine()->serverId());
        QCOMPARE(accepted.networkMessageTypesSupportedByServer(), NetworkMessageType::all());

        QCOMPARE(shakeHands(20).error().errorText(), u"Unsupported protocol version provided by client: 20; "
                                                     "while server expects protocol version from 21 to 21"_s);
        // The version is remembered even though it was refused, and the connection stays open, so
        // the client can still read why.
        QCOMPARE(client.connection()->clientProtocolVersion(), 20);
        QVERIFY(client.isConnected());
    }

    void refusesLogins_data() {
        QTest::addColumn<QString>("userName");
        QTest::addColumn<QString>("password");
        QTest::addColumn<int>("status");
        QTest::newRow("right") << u"ann"_s << u"secret"_s << int(LoginResponseStatus::Success);
        // A local account accepts the stored hash in place of the password.
        QTest::newRow("hash") << u"ann"_s << User::passwordHash(u"secret"_s)
                              << int(LoginResponseStatus::Success);
        QTest::newRow("wrong password")
            << u"ann"_s << u"Secret"_s << int(LoginResponseStatus::InvalidPasswordError);
        // User names are compared with their case.
        QTest::newRow("other name") << u"Ann"_s << u"secret"_s << int(LoginResponseStatus::NoSuchUserError);
        QTest::newRow("suspended") << u"eve"_s << u"secret"_s
                                   << int(LoginResponseStatus::AccountIsNotActiveError);
    }
    void refusesLogins() {
        QFETCH(QString, userName);
        QFETCH(QString, password);
        QFETCH(int, status);
        // Cloud mode is switched on to see that the response tells it, also when the login is
        // refused.
        HandlerFixture server({.isCloudModeEnabled = true});
        addUser(server, u"ann"_s, u"secret"_s);
        addUser(server, u"eve"_s, u"secret"_s, UserStatus::Suspended);
        ClientFixture client(server.get());
        const auto response = client.ask<LoginResponse>(
            LoginRequest(1, userName, password, ClientType::Windows, QString(), false));
        QCOMPARE(int(response.status().value()), status);
        QVERIFY(response.isCloudModeEnabled());
        const bool isAccepted = status == LoginResponseStatus::Success;
        // A refused login gives the user id -1, an empty session id and no session in the pool.
        QCOMPARE(response.userId(), isAccepted ? 1 : -1);
        QCOMPARE(response.userSessionId().isEmpty(), !isAccepted);
        QCOMPARE(server->userSessionPool()->userSessionCount(), isAccepted ? 1 : 0);
        // This holds for refusals too: both ids are empty then.
        QCOMPARE(client.connection()->userSessionId(), response.userSessionId());
    }

    void answersOnlySoManyGuesses() {
        LogCapture log;
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        ClientFixture client(server.get());
        const auto requestOf = [](const QString& password) {
            return LoginRequest(1, u"ann"_s, password, ClientType::Windows, QString(), false);
        };
        const auto tryPassword = [&](const QString& password) {
            return client.ask<LoginResponse>(requestOf(password)).status().value();
        };
        // Her phone has not heard of the new password.
        for (int i = 0; i < 200; ++i)
            QCOMPARE(tryPassword(u"old"_s), LoginResponseStatus::InvalidPasswordError);
        // The 200 tries above repeated one and the same password. They are more than the different
        // guesses allowed below, and still the right password works.
        QCOMPARE(tryPassword(u"secret"_s), LoginResponseStatus::Success);

        // Each number is a new password, so each counts as a guess. The bound of 1000 ends the
        // loop if the server never stops answering.
        int guessCount = 0;
        while (guessCount < 1000 &&
               tryPassword(QString::number(guessCount)) == LoginResponseStatus::InvalidPasswordError)
            ++guessCount;
        // At least 99 different guesses get a plain answer, and the refusal comes well before the
        // bound.
        QVERIFY(guessCount >= 99 && guessCount < 1000);
        // From now on even the right password is refused, so the answer no longer tells whether a
        // guess was right.
        QCOMPARE(tryPassword(u"secret"_s), LoginResponseStatus::UnknownError);
        // Changing a password also asks for the old one, so the same limit has to cover it.
        // Otherwise guessing could go on here.
        QCOMPARE(client.ask<SetUserPasswordResponse>(SetUserPasswordRequest(1, 1, u"secret"_s, u"mine"_s))
                     .error()
                     .errorText(),
                 u"Too many wrong passwords were tried. Please try again later."_s);
        // Three attempts were refused by now, the last guess of the loop and the two after it, but
        // only one line is written.
        QCOMPARE(log.take().filter(u"passwords"_s),
                 QStringList{u"Too many wrong passwords for \"ann\" from \"127.0.0.1\""_s});
        // Without a connection it comes from elsewhere.
        QCOMPARE(server.askStateless<LoginResponse>(requestOf(u"secret"_s)).status().value(),
                 LoginResponseStatus::Success);
    }

    void servesAClientFromLoginToLogout() {
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        ClientFixture client(server.get());
        const Messages answers =
            exchange(&client, loginOf(ClientType::Windows), NetworkMessageType::UdpCryptKeyChangedEvent);
        QVERIFY(answers.size() >= 2);
        // This cast is unchecked and relies on the login response coming before the events.
        const auto response = answers.first().staticCast<LoginResponse>();
        const UserSession* session =
            server->userSessionPool()->findUserSessionByUserSessionId(response->userSessionId());
        QVERIFY(session && !session->udpCryptKey().isEmpty());
        // The key follows the response directly and must be the one kept in the session.
        QCOMPARE(answers.at(1)->type(), NetworkMessageType::UdpCryptKeyChangedEvent);
        QCOMPARE(answers.at(1).staticCast<UdpCryptKeyChangedEvent>()->udpCryptKey(), session->udpCryptKey());

        using Status = InitConnectionResponse::Status;
        const auto initConnection = [](ClientFixture* client, const QByteArray& userSessionId) {
            return client->ask<InitConnectionResponse>(InitConnectionRequest(1, userSessionId)).status();
        };
        ClientFixture second(server.get());
        // An empty and an unknown id are both refused, but the connection survives: the third
        // attempt on it succeeds.
        QCOMPARE(initConnection(&second, QByteArray()), Status::StatusUserSessionNotFound);
        QCOMPARE(initConnection(&second, "foreign"_ba), Status::StatusUserSessionNotFound);
        QCOMPARE(initConnection(&second, session->userSessionId()), Status::StatusSuccess);
        // This connection never logged in itself. That a room can be created over it shows that it
        // now acts for ann's session.
        exchange(&second, CreatePublicRoomRequest(1, u"room"_s),
                 NetworkMessageType::CreatePublicRoomResponse);

        // The response still arrives although the session takes its connections along.
        second.send(LogoutRequest(1));
        // The logout came from the second connection, yet the first one closes too, because it
        // belongs to the same session.
        QTRY_VERIFY(!second.isConnected() && !client.isConnected());
        const QStringList lastMessages = second.takeMessageNames();
        // With no messages at all, value() gives an empty string and the comparison fails instead
        // of reading past the list.
        QCOMPARE(lastMessages.value(lastMessages.size() - 1), u"LogoutResponse"_s);
        QCOMPARE(server->userSessionPool()->userSessionCount(), 0);
    }

    void servesRequestsRightBehindTheLogin() {
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        ClientFixture client(server.get());
        client.send(loginOf(ClientType::Windows));
        // The login's answer isn't awaited, so this request can reach the server while the login
        // is still being handled. It must wait for the login and then be served.
        QCOMPARE(client.ask<UsersByUserIdsResponse>(UsersByUserIdsRequest(2, {1})).requestId(), 2);
    }

    void tellsReturningClientsTheirKey() {
        HandlerFixture server;
        const UserSession* session = server.addSession(1, ClientType::iOS, u"token"_s);
        QTRY_VERIFY(!session->udpCryptKey().isEmpty()); // made while the phone was asleep
        ClientFixture phone(server.get());
        phone.send(InitConnectionRequest(1, session->userSessionId()));
        const Messages messages = phone.takeMessagesUntil(NetworkMessageType::UdpCryptKeyChangedEvent);
        // Makes a predicate for one type of message, used for both searches below.
        const auto isOf = [](NetworkMessageType type) {
            return [type](const auto& message) { return message->type() == type; };
        };
        const auto key = std::ranges::find_if(messages, isOf(NetworkMessageType::UdpCryptKeyChangedEvent));
        // Only the messages before the key are searched, so this checks the order: the client must
        // hear that its session was accepted before it gets the key.
        QVERIFY(std::any_of(messages.begin(), key, isOf(NetworkMessageType::InitConnectionResponse)));
        QCOMPARE(key->dynamicCast<UdpCryptKeyChangedEvent>()->udpCryptKey(), session->udpCryptKey());
    }

    void recognisesPhonesByTheirToken() {
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        // The client is gone when the lambda returns, so each login meets the earlier phone
        // sessions without a connection.
        const auto login = [&server](const ClientType& clientType, const QString& token) {
            ClientFixture client(server.get());
            return client.ask<LoginResponse>(loginOf(clientType, token)).userSessionId();
        };
        const QByteArray phone = login(ClientType::iOS, u"token"_s);
        // A session is found again only if both the token and the client type match. The three
        // logins after this one each differ in one of them and get sessions of their own.
        QCOMPARE(login(ClientType::iOS, u"token"_s), phone);
        QVERIFY(login(ClientType::iOS, u"other token"_s) != phone);
        QVERIFY(login(ClientType::Android, u"token"_s) != phone);
        QVERIFY(login(ClientType::Windows, u"token"_s) != phone);

        // A condemned session is on its way out and must not be given to a returning phone, even
        // if the token matches.
        server->userSessionPool()->findUserSessionByUserSessionId(phone)->condemn();
        QVERIFY(login(ClientType::iOS, u"token"_s) != phone);

        // Two phones without a token must not be taken for the same one just because their empty
        // tokens are equal.
        const UserSession* nameless = server.addSession(1, ClientType::iOS);
        QVERIFY(login(ClientType::iOS, QString()) != nameless->userSessionId());
    }

    void dropsSessionsThatNobodyUses() {
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        const auto sessionsAfterLogin = [&](const ClientType& clientType) {
            const ClientFixture client(server.get());
            // The login is handed over without the network, so that the connection can be deleted
            // right behind it, before the event loop runs again. The short wait then lets pending
            // work finish.
            Q_EMIT server->networkMessage(loginOf(clientType, u"token"_s), client.connection());
            delete client.connection();
            QTest::qWait(1);
            return server->userSessionPool()->userSessionCount();
        };
        // Nobody can come back to the desktop's session, so it goes. The phone's stays, as the
        // phone may return with its token.
        QCOMPARE(sessionsAfterLogin(ClientType::Windows), 0);
        QCOMPARE(sessionsAfterLogin(ClientType::iOS), 1);

        ClientFixture client(server.get());
        client.ask<LoginResponse>(loginOf(ClientType::Windows));
        const QByteArray userSessionId = client.connection()->userSessionId();
        client.ask<LoginResponse>(loginOf(ClientType::Windows));
        // The phone's session from above and one for this client remain. A second login on the
        // same connection leaves it with its first session, and the unused new one is dropped.
        QTRY_COMPARE(server->userSessionPool()->userSessionCount(), 2);
        QVERIFY(server->userSessionPool()->findUserSessionByUserSessionId(userSessionId));
    }

    void endsTheOldestOfManyAbsentSessions() {
        HandlerFixture server;
        addUser(server, u"ann"_s, u"secret"_s);
        ClientFixture client(server.get());
        const auto login = [&client](const QString& token) {
            return client.ask<LoginResponse>(loginOf(ClientType::iOS, token)).userSessionId();
        };
        // All logins use one connection, which stays with the session of the first. The sessions
        // of the other tokens are without a connection from the start.
        QList<QByteArray> userSessionIds;
        for (int number = 0; number < 110; ++number)
            userSessionIds.append(login(QString::number(number)));

        const UserSessionPool* pool = server->userSessionPool();
        QTRY_COMPARE(pool->userSessionCount(), 102); // the client's own, a hundred and the latest
        QVERIFY(client.isConnected());
        for (const qsizetype kept : {0, 9, 109})
            QVERIFY(pool->findUserSessionByUserSessionId(userSessionIds[kept]));
        // Of 110 sessions 102 remain, so eight are ended. Number 0 is connected and exempt, which
        // makes numbers 1 to 8 the oldest absent ones and 9 the first that is kept.
        QVERIFY(!pool->findUserSessionByUserSessionId(userSessionIds[8]));
    }

    void remembersPingsOfSessions() {
        HandlerFixture server;
        UserSession* session = server.addSession(1);
        // It has no session. Its ping is answered all the same, but the round trip time of 10 is
        // recorded nowhere.
        ClientFixture stranger(server.get());
        ClientFixture client(server.get(), session);
        const qint64 before = QDateTime::currentMSecsSinceEpoch();
        const auto response = stranger.ask<TcpPingResponse>(TcpPingRequest(1, 1234, 10));
        // The client's timestamp comes back unchanged, so that the client can match it with its
        // own clock.
        QCOMPARE(response.clientTimestampUtcInMillis(), 1234);
        QVERIFY(response.serverTimestampUtcInMillis() >= before);
        for (const qint16 roundTripTime : {20, 30})
            client.ask<TcpPingResponse>(TcpPingRequest(1, 1234, roundTripTime));
        // Both times are there in the order they were sent, without the stranger's 10.
        QCOMPARE(session->pingStats().roundTripTimesInMillis(), QList<qint16>({20, 30}));
    }

    void renewsWebApiTokens() {
        const LogCapture log;
        HandlerFixture server;
        const qint64 ann = server.engine.addUser(u"ann"_s);
        // Ann is the one who asks in each case; only the user named in the request changes.
        const auto renew = [&](qint64 userId) {
            return server
                .ask<RenewWebApiAccessTokenResponse>(RenewWebApiAccessTokenRequest(1, userId, 5000), ann)
                .webApiAccessToken();
        };
        // Tokens are looked up by their SHA-1 hash, and -1 means that nobody owns the token.
        const auto ownerOf = [&server](const QByteArray& token) {
            return server.engine->serverPropertyEngine()->webApiAccessTokens().userIdByTokenDataHash(
                QCryptographicHash::hash(token, QCryptographicHash::Sha1));
        };
        const QByteArray first = renew(ann);
        QCOMPARE(first.size(), 16);
        QCOMPARE(ownerOf(first), ann);
        const QByteArray second = renew(ann);
        QCOMPARE(ownerOf(second), ann);
        // A user has one token at a time: renewing it makes the previous one worthless.
        QCOMPARE(ownerOf(first), -1);
        // There is no user 99, so the token is empty.
        QCOMPARE(renew(99), QByteArray());
    }

    void keepsValuesInTheSession() {
        const LogCapture log;
        HandlerFixture server;
        const UserSession* session = server.addSession(1, ClientType::iOS);
        const SetVoIPDeviceTokenRequest request(1, u"token"_s);
        // Without a session id the request succeeds but has no session to store the token in.
        // Ann's other sessions are not guessed at, so the value stays empty until the id is given
        // below.
        QVERIFY(!server.ask<SetVoIPDeviceTokenResponse>(request, 1).error().hasError());
        QCOMPARE(session->voIpDeviceToken(), QString());
        server.ask<SetVoIPDeviceTokenResponse>(request, 1, session->userSessionId());
        QCOMPARE(session->voIpDeviceToken(), u"token"_s);
    }
};

REGISTER_TEST(LoginHandlersTest)
#include "LoginHandlersTest.moc"
