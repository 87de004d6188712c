/*
 * Logs users in against a directory server and checks the status they get, what is stored about
 * them, and how waiting logins end. Most tests point a fresh server at one directory process
 * shared by the whole class. The tests about waiting use a plain TCP listener that never answers,
 * so that a login stays open until something else ends it. Setting new directory options takes
 * effect on a running server and also ends the logins begun under the old ones.
 */
#include "DirectoryServerProcess.h"
#include "DirectoryServerSettings.h"
#include "FullDiskFixture.h"
#include "HandlerFixture.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSessionPool.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "user/UsersByUserIdsRequest.h"
#include "user/UsersByUserIdsResponse.h"

#include <QTcpServer>
#include <QTcpSocket>

#include <numeric>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

LoginRequest loginOf(const QString& userName, const QString& password) {
    return LoginRequest(1, userName, password, ClientType::Windows, QString(), false);
}

// The settings are a copy, and user sync is switched off in it whatever the caller passed.
void useDirectory(const HandlerFixture& server, quint16 port, DirectoryServerSettings settings = {}) {
    settings.isUserSyncEnabled = false;
    server.engine->serverPropertyEngine()->setDirectoryServerOptions(settings.optionsFor(port));
}

} // namespace

class DirectoryLoginTest : public QObject {
    Q_OBJECT

    std::unique_ptr<DirectoryServerProcess> m_directory;

private Q_SLOTS:
    // Started once for all tests and rows; what the tests change lives in their own servers.
    void initTestCase() { m_directory = std::make_unique<DirectoryServerProcess>(); }
    void cleanupTestCase() { m_directory.reset(); }

    void asksTheDirectory_data() {
        QTest::addColumn<QString>("userName");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("status");
        const auto row = [](const QString& userName, const QString& password, const char* status) {
            QTest::addRow("%s %s", qPrintable(userName), qPrintable(password))
                << userName << password << QString::fromLatin1(status);
        };
        row(u"ann"_s, u"ann's"_s, "Success");
        row(u"ANN"_s, u"ann's"_s, "Success");
        row(u"ann"_s, u"wrong"_s, "DirectoryServerInvalidCredentialsError");
        row(u"ann"_s, QString(), "DirectoryServerInvalidCredentialsError"); // the directory would take it
        row(u"nobody"_s, u"secret"_s, "NoSuchUserError");
        // The line break is there for the check of the log below.
        row(u"nobody\nelse"_s, u"secret"_s, "NoSuchUserError");
        row(u"twin"_s, u"twin's"_s, "DirectoryServerDuplicateUsersError");
        row(u"zoë"_s, u"zoë's"_s, "DirectoryServerUnsupportedUserNameError");
        row(u"ADMIN"_s, u"admin's"_s, "NoSuchUserError"); // not the local one
        // The exact name finds the local account and its local password. The row above differs
        // only in case and is looked up in the directory instead.
        row(u"admin"_s, u"secret"_s, "Success");
    }
    void asksTheDirectory() {
        QFETCH(QString, userName);
        QFETCH(QString, password);
        QFETCH(QString, status);
        LogCapture log;
        const HandlerFixture server;
        // The modification time of 1000 is a mark: if a login wrote to this account, the check
        // below would find another time.
        const User admin(server.engine->userEngine()->nextUserId(), u"admin"_s,
                         User::passwordHash(u"secret"_s), UserStatus::Active, true, UserProperties(), 1000,
                         1000);
        server.engine->userEngine()->createUser(admin);
        useDirectory(server, m_directory->port());

        const auto response = server.askStateless<LoginResponse>(loginOf(userName, password));
        QCOMPARE(response.status().name(), status);
        // The entries are joined with spaces, so a line break found here can only come from inside
        // an entry.
        QVERIFY(!log.take().join(u' ').contains(u'\n')); // nobody writes lines of their own
        QCOMPARE(server.engine->userEngine()->findUserByUserId(admin.userId()).lastModifiedUtcMillis(), 1000);
        // Only the rows "ann" and "ANN" with the right password go on. The local administrator
        // also succeeds but is no copy from the directory.
        if (userName.toLower() != u"ann"_s || status != u"Success"_s)
            return;
        // Also for the row "ANN" the account is stored as "ann".
        const User ann = server.engine->userEngine()->findUserByUserName(u"ann"_s);
        QCOMPARE(response.userId(), ann.userId());
        QVERIFY(ann.properties().isUserFromDirectoryServer());
        QCOMPARE(ann.properties().firstName(), u"Ann"_s);
        QVERIFY(server->userSessionPool()->findUserSessionByUserSessionId(response.userSessionId()));
        // The copied password doesn't count, nor does it wear off.
        const auto again = server.askStateless<LoginResponse>(loginOf(u"ann"_s, ann.passwordHash()));
        QCOMPARE(again.status().name(), u"DirectoryServerInvalidCredentialsError"_s);
        const auto third = server.askStateless<LoginResponse>(loginOf(userName, password));
        // The same id shows that a repeated login finds the stored account again and doesn't
        // create another.
        QCOMPARE(third.userId(), ann.userId());
    }

    // Only whoever has logged in may send so much at once.
    void holdsBackWhatComesBehindTheLogin() {
        const LogCapture log;
        const HandlerFixture server;
        useDirectory(server, m_directory->port());
        ClientFixture client(server.get());
        client.send(loginOf(u"ann"_s, u"ann's"_s));
        // These 20,000 ids are sent without waiting for the login's answer. The request must be
        // held until the login is through and then be served, not refused for its size.
        QList<qint64> userIds(20'000);
        std::iota(userIds.begin(), userIds.end(), 1);
        const UsersByUserIdsRequest request(2, FlatSet<qint64>(userIds));
        QCOMPARE(client.ask<UsersByUserIdsResponse>(request).requestId(), 2);
    }

    void answersAlsoWhenTheDiskIsFull() {
        const LogCapture log;
        const HandlerFixture server({}, EngineFixture::InFile);
        useDirectory(server, m_directory->port());
        // The directory accepts ann, but her account can't be stored. The client must still get an
        // answer, though an unspecific one.
        const FullDiskFixture disk(server.engine, {u"USER"_s});
        ClientFixture client(server.get());
        QCOMPARE(client.ask<LoginResponse>(loginOf(u"ann"_s, u"ann's"_s)).status().name(), u"UnknownError"_s);
    }

    void namesWhatIsWrongWithTheDirectory() {
        const LogCapture log;
        const HandlerFixture server;
        // The login itself is right in each case, so the status depends on the settings alone.
        const auto statusWith = [&server](quint16 port, const DirectoryServerSettings& settings) {
            useDirectory(server, port, settings);
            return server.askStateless<LoginResponse>(loginOf(u"ann"_s, u"ann's"_s)).status().name();
        };
        const quint16 port = m_directory->port();
        QCOMPARE(statusWith(port, {.adminPassword = u"wrong"_s}), u"DirectoryServerMisconfigurationError"_s);
        QCOMPARE(statusWith(port, {.baseDn = u"nonsense"_s}), u"DirectoryServerUserSearchError"_s);
        QCOMPARE(statusWith(port, {.baseDn = u"dc=typing,dc=error"_s}), u"NoSuchUserError"_s);
        QCOMPARE(statusWith(1, {}), u"DirectoryServerUnavailableError"_s);
        // There is no route: connecting fails before it returns.
        QCOMPARE(statusWith(port, {.host = u"255.255.255.255"_s}), u"DirectoryServerUnavailableError"_s);
    }

    void letsLoginsWaitForTheirTurn() {
        const LogCapture log;
        const HandlerFixture server;
        // It takes connections but never says a word, so each login keeps its connection open.
        QTcpServer silentDirectory;
        silentDirectory.listen(QHostAddress::LocalHost);
        // Qt holds back at 30 pending connections by default, fewer than the 100 expected here.
        silentDirectory.setMaxPendingConnections(200);
        useDirectory(server, silentDirectory.serverPort());

        QStringList answers;
        const auto login = [&] {
            RequestHandler* handler =
                server.processor()->tryCreateRequestHandler(loginOf(u"ann"_s, u"secret"_s));
            connect(handler, &RequestHandler::responseCreated, this, [&answers](const auto& response) {
                answers.append(response.template staticCast<const LoginResponse>()->status().name());
            });
            handler->startAndDeleteLater();
        };
        // That is two more than may talk to the directory at once.
        for (int count = 0; count < 102; ++count)
            login();
        QList<QTcpSocket*> connections;
        const auto accept = [&] {
            while (QTcpSocket* connection = silentDirectory.nextPendingConnection())
                connections.append(connection);
            // This is the total so far, not the number of new connections.
            return connections.size();
        };
        QTRY_COMPARE(accept(), 100);
        // Gives a 101st connection the time to show up, if there were one.
        QTest::qWait(50);
        QCOMPARE(accept(), 100);
        ClientFixture client(server.get());
        // It is answered at once, while the two smaller logins keep waiting for their turn.
        QCOMPARE(client.ask<LoginResponse>(loginOf(u"ann"_s, QString(5000, u'x'))).status().name(),
                 u"DirectoryServerUnavailableError"_s); // too large to be kept
        // The login on this connection fails and frees its place. One of the two waiting logins
        // takes it, which makes 101 connections in total.
        connections.constFirst()->close();
        QTRY_COMPARE(accept(), 101);
        // Only the login that lost its connection has ended; the client's own answer isn't
        // collected in this list.
        QCOMPARE(answers, QStringList(u"DirectoryServerUnavailableError"_s));

        // New settings end them all, also the one that still waits.
        useDirectory(server, 1);
        // One answer was there already. The 100 connected logins and the one still waiting make up
        // the rest.
        QTRY_COMPARE(answers.size(), 102);
        QCOMPARE(answers.count(u"DirectoryServerUnavailableError"_s), 102);
        QTest::qWait(50);
        // The last waiting login was ended without ever connecting to the old directory.
        QCOMPARE(accept(), 101);
    }

    void endsLoginsWithTheirClientAndWithTheServer() {
        const LogCapture log;
        HandlerFixture server;
        QTcpServer silentDirectory;
        silentDirectory.listen(QHostAddress::LocalHost);
        useDirectory(server, silentDirectory.serverPort());
        ClientFixture client(server.get());
        client.send(loginOf(u"ann"_s, u"ann's"_s));
        QTRY_VERIFY(silentDirectory.hasPendingConnections());
        const QTcpSocket* connection = silentDirectory.nextPendingConnection();
        client.disconnect();
        // When the client goes, the server must give up its connection to the directory as well.
        QTRY_COMPARE(connection->state(), QAbstractSocket::UnconnectedState);

        // The pointer turns null when the handler is deleted. This login belongs to no client, so
        // only the server's stop can end it, and it must be gone once stop() returns.
        const QPointer<RequestHandler> handler =
            server.processor()->tryCreateRequestHandler(loginOf(u"ann"_s, u"ann's"_s));
        handler->startAndDeleteLater();
        server.stop();
        QVERIFY(!handler);
    }
};

REGISTER_TEST(DirectoryLoginTest)
#include "DirectoryLoginTest.moc"
