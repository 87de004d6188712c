/*
 * Runs a real slapd process for tests in a temporary directory of its own. The constructor writes
 * the entries and the configuration there, loads the entries before any server runs, picks two
 * free ports and calls start(). The ports and files are kept as members, so stop() followed by
 * start() brings back a server at the same addresses. bind() then takes a client through
 * connection and log-in. Failures end the test program through qFatal(), so callers have no errors
 * to check.
 */
#include "DirectoryServerProcess.h"

#include "LdapClient.h"

#include <QFile>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

const QString program = u"/usr/sbin/slapd"_s;

QByteArray readResource(const QString& name) {
    QFile file(u":/directory_server_test_support/"_s + name);
    if (!file.open(QIODevice::ReadOnly))
        qFatal("There is no %s", qPrintable(name));
    return file.readAll();
}

void write(const QString& path, const QByteArray& bytes) {
    QFile file(path);
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        qFatal("Can't write %s", qPrintable(path));
}

// Blocks for up to a second and needs no event loop. A successful try is a real connection, which
// closes again on return.
bool isListening(quint16 port) {
    QTcpSocket socket;
    socket.connectToHost(QHostAddress::LocalHost, port);
    return socket.waitForConnected(1000);
}

} // namespace

DirectoryServerProcess::DirectoryServerProcess() {
    const QString entriesPath = m_directory.filePath(u"directory.ldif"_s);
    write(entriesPath, readResource(u"directory.ldif"_s));
    write(configurationPath(),
          readResource(u"slapd.conf"_s)
              .replace("@directory@", QFile::encodeName(m_directory.path()))
              .replace("@certificate@", QFile::encodeName(m_certificate.certificatePath()))
              .replace("@key@", QFile::encodeName(m_certificate.keyPath())));
    // Runs to its end before the server starts. QProcess::execute() gives a negative number when
    // the program can't be started or crashes, so the comparison covers that too.
    if (QProcess::execute(program, {u"-Tadd"_s, u"-f"_s, configurationPath(), u"-l"_s, entriesPath}) != 0)
        qFatal("The directory doesn't take its entries.");

    // It can't choose free ports by itself.
    QTcpServer port;
    QTcpServer tlsPort;
    // Both listen at the same time, so the system can't give the same port twice. They must be
    // closed before start(), or slapd couldn't take the ports.
    port.listen(QHostAddress::LocalHost);
    tlsPort.listen(QHostAddress::LocalHost);
    m_port = port.serverPort();
    m_tlsPort = tlsPort.serverPort();
    port.close();
    tlsPort.close();
    start();
}

void DirectoryServerProcess::stop() {
    m_process.kill();
    // Without the wait a following start() could find the old process still on the ports.
    m_process.waitForFinished();
}

void DirectoryServerProcess::start() {
    m_process.start(program, {u"-d"_s, u"0"_s, u"-f"_s, configurationPath(), u"-h"_s,
                              u"ldap://127.0.0.1:%1 ldaps://127.0.0.1:%2"_s.arg(m_port).arg(m_tlsPort)});
    while (!isListening(m_port)) {
        // The 20 ms are also the pause between two tries. True means that the process has ended,
        // so nothing will ever listen.
        if (m_process.waitForFinished(20))
            qFatal("The directory server does not start: %s", m_process.readAllStandardError().constData());
    }
}

void DirectoryServerProcess::bind(LdapClient* client, const QString& name, const QString& password) const {
    client->connect(u"127.0.0.1"_s, m_port, false);
    // qWaitFor() keeps the event loop running, which the client needs to get on. A refused
    // password gives BindFailed, not Bound, so the second wait below lasts its full 30 seconds
    // before it fails.
    if (!QTest::qWaitFor([client] { return client->state() == LdapClient::Connected; }, 30'000))
        qFatal("The directory server is not there.");
    client->bind(dn(name), password);
    if (!QTest::qWaitFor([client] { return client->state() == LdapClient::Bound; }, 30'000))
        qFatal("The directory server refuses the log-in.");
}
