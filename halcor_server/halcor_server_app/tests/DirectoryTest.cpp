#include "DirectoryServerProcess.h"
#include "DirectoryServerSettings.h"
#include "ProtocolClient.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "handshake_login_logout/LoginResponse.h"
#include "server_property/directory_server_options/SetDirectoryServerOptionsRequest.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

// The real program and a real directory, which an administrator has the server use.
class DirectoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void letsPeopleInWithTheDirectorysPassword() {
        const DirectoryServerProcess directory;
        qputenv("http_proxy", "http://127.0.0.1:1"); // where no proxy is
        ServerProcess server;
        qunsetenv("http_proxy");
        server.startWithAdministrator();
        const auto administrator = server.logIn(u"admin"_s);
        const auto statusOf = [&server](const QString& userName, const QString& password) {
            return ProtocolClient(server.hostPort()).logIn(userName, password).status().name();
        };
        QCOMPARE(statusOf(u"ann"_s, u"ann's"_s), u"NoSuchUserError"_s);

        DirectoryServerSettings settings;
        settings.host = u"0.0.0.0"_s; // for 127.0.0.1, no proxy is ever asked
        administrator->ask<SetDirectoryServerOptionsResponse>(SetDirectoryServerOptionsRequest(
            Request::nextRequestId(), settings.optionsFor(directory.port()), true));
        QCOMPARE(statusOf(u"ann"_s, u"ann's"_s), u"Success"_s);
        server.stop();
        server.start();
        QCOMPARE(statusOf(u"Ann"_s, u"ann's"_s), u"Success"_s);
        QCOMPARE(statusOf(u"ann"_s, u"bob's"_s), u"DirectoryServerInvalidCredentialsError"_s);
        QCOMPARE(statusOf(u"admin"_s, u"admin's"_s), u"InvalidPasswordError"_s);
    }
};

REGISTER_TEST(DirectoryTest)
#include "DirectoryTest.moc"
