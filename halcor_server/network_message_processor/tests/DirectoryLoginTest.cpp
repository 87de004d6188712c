#include "DirectoryServerProcess.h"
#include "DirectoryServerSession.h"
#include "DirectoryServerSettings.h"
#include "HandlerFixture.h"
#include "ServerPropertyEngine.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSessionPool.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "handshake_login_logout/login/DirectoryLoginQueue.h"

#include <QTcpServer>
#include <QTcpSocket>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;
using namespace network_message_processor_impl;

namespace {

LoginRequest loginOf(const QString& userName, const QString& password) {
    return LoginRequest(1, userName, password, ClientType::Windows, QString(), false);
}

void useDirectory(const HandlerFixture& server, quint16 port, DirectoryServerSettings settings = {}) {
    settings.isUserSyncEnabled = false;
    server.engine->serverPropertyEngine()->setDirectoryServerOptions(settings.optionsFor(port));
}

} // namespace

class DirectoryLoginTest : public QObject {
    Q_OBJECT

    std::unique_ptr<DirectoryServerProcess> m_directory;

private Q_SLOTS:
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
        row(u"nobody\nelse"_s, u"secret"_s, "NoSuchUserError");
        row(u"twin"_s, u"twin's"_s, "DirectoryServerDuplicateUsersError");
        row(u"zoë"_s, u"zoë's"_s, "DirectoryServerUnsupportedUserNameError");
        row(u"ADMIN"_s, u"admin's"_s, "NoSuchUserError"); // not the local one
        row(u"admin"_s, u"secret"_s, "Success");
    }
    void asksTheDirectory() {
        QFETCH(QString, userName);
        QFETCH(QString, password);
        QFETCH(QString, status);
        LogCapture log;
        const HandlerFixture server;
        const User admin(server.engine->userEngine()->nextUserId(), u"admin"_s,
                         User::passwordHash(u"secret"_s), UserStatus::Active, true, UserProperties(), 1000,
                         1000);
        server.engine->userEngine()->createUser(admin);
        useDirectory(server, m_directory->port());

        const auto response = server.askStateless<LoginResponse>(loginOf(userName, password));
        QCOMPARE(response.status().name(), status);
        QVERIFY(!log.take().join(u' ').contains(u'\n')); // nobody writes lines of their own
        QCOMPARE(server.engine->userEngine()->findUserByUserId(admin.userId()).lastModifiedUtcMillis(), 1000);
        if (userName.toLower() != u"ann"_s || status != u"Success"_s)
            return;
        const User ann = server.engine->userEngine()->findUserByUserName(u"ann"_s);
        QCOMPARE(response.userId(), ann.userId());
        QVERIFY(ann.properties().isUserFromDirectoryServer());
        QCOMPARE(ann.properties().firstName(), u"Ann"_s);
        QVERIFY(server->userSessionPool()->findUserSessionByUserSessionId(response.userSessionId()));
        // The copied password doesn't count, nor does it wear off.
        const auto again = server.askStateless<LoginResponse>(loginOf(u"ann"_s, ann.passwordHash()));
        QCOMPARE(again.status().name(), u"DirectoryServerInvalidCredentialsError"_s);
        const auto third = server.askStateless<LoginResponse>(loginOf(userName, password));
        QCOMPARE(third.userId(), ann.userId());
    }

    void namesWhatIsWrongWithTheDirectory() {
        const LogCapture log;
        const HandlerFixture server;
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
        QTcpServer silentDirectory;
        silentDirectory.listen(QHostAddress::LocalHost);
        silentDirectory.setMaxPendingConnections(200);
        useDirectory(server, silentDirectory.serverPort());

        QStringList answers;
        const auto login = [&](const QString& password) {
            RequestHandler* handler =
                server.processor()->tryCreateRequestHandler(loginOf(u"ann"_s, password));
            connect(handler, &RequestHandler::responseCreated, this, [&answers](const auto& response) {
                answers.append(response.template staticCast<const LoginResponse>()->status().name());
            });
            handler->startAndDeleteLater();
        };
        for (int count = 0; count < 102; ++count)
            login(u"secret"_s);
        QList<QTcpSocket*> connections;
        const auto accept = [&] {
            while (QTcpSocket* connection = silentDirectory.nextPendingConnection())
                connections.append(connection);
            return connections.size();
        };
        QTRY_COMPARE(accept(), 100);
        QTest::qWait(50);
        QCOMPARE(accept(), 100);
        login(QString(5000, u'x')); // too large to be kept
        QTRY_COMPARE(answers.size(), 1);
        answers.clear();
        connections.constFirst()->close();
        QTRY_COMPARE(accept(), 101);
        QCOMPARE(answers, QStringList(u"DirectoryServerUnavailableError"_s));

        // New settings end them all, also the one that still waits.
        useDirectory(server, 1);
        QTRY_COMPARE(answers.size(), 102);
        QCOMPARE(answers.count(u"DirectoryServerUnavailableError"_s), 102);
        QTest::qWait(50);
        QCOMPARE(accept(), 101);
    }

    void letsNoNetworkKeepTheOthersOut() {
        using Routine = LoginViaDirectoryServerRoutine;
        const LogCapture log;
        const HandlerFixture server;
        QTcpServer silentDirectory;
        silentDirectory.listen(QHostAddress::LocalHost);
        useDirectory(server, silentDirectory.serverPort());
        auto* queue = new DirectoryLoginQueue(server.get());
        QList<const Routine*> refused;
        const auto login = [&](const QString& clientAddress) {
            auto* routine = new Routine(loginOf(u"ann"_s, u"secret"_s), server.get(), queue);
            connect(routine, &Routine::done, this, [&refused, routine] { refused.append(routine); });
            queue->start(routine, QHostAddress(clientAddress));
            return routine;
        };
        QList<const Routine*> floods;
        for (int number = 0; number < 10'100; ++number)
            floods.append(login(u"2001:db8::%1"_s.arg(number, 0, 16)));
        QVERIFY(refused.isEmpty());
        const Routine* other = login(u"192.0.2.1"_s);
        QCOMPARE(refused, QList({floods.last()}));
        const Routine* late = login(u"2001:db8::1"_s);
        QCOMPARE(refused, QList({floods.last(), late}));

        const auto isStarted = [](const Routine* routine) {
            return routine->findChild<DirectoryServerSession*>() != nullptr;
        };
        QVERIFY(!isStarted(other));
        delete floods.takeFirst();
        delete floods.takeFirst();
        QVERIFY(isStarted(other));
    }
};

REGISTER_TEST(DirectoryLoginTest)
#include "DirectoryLoginTest.moc"
