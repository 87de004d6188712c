/*
 * Runs the client against a small scripted server on the local host and compares what both sides
 * have seen: the lines that reached the server and the results that the client signalled. The
 * server greets a connection and then looks up each line in its script; a line without an entry is
 * recorded but not answered. Both sides live in the test's event loop, so the tests wait with
 * QTRY_COMPARE, which keeps that loop running.
 */
#include "SmtpClient.h"
#include "LogCapture.h"
#include "ServiceCertificate.h"
#include "TestRegistry.h"

#include <QFile>
#include <QSignalSpy>
#include <QSslKey>
#include <QSslSocket>
#include <QTcpServer>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

// A mail server that gives the scripted answer to each line it is sent, and stays silent in between. With a
// certificate it encrypts after its answer to STARTTLS.
class MailServer : public QTcpServer {
public:
    using Script = QList<std::pair<QByteArray, QByteArray>>; // what a line begins with, and the answer to it

    explicit MailServer(const Script& script, const ServiceCertificate* certificate = nullptr)
        : m_script(script), m_certificate(certificate) {
        // Without a port given, the system picks a free one, which configFor() reads back.
        listen(QHostAddress::LocalHost);
    }

    // Collected over all connections, without the line ends.
    QByteArrayList lines;
    int connectionCount = 0;

protected:
    void incomingConnection(qintptr descriptor) override {
        auto* socket = new QSslSocket(this);
        socket->setSocketDescriptor(descriptor);
        ++connectionCount;
        connect(socket, &QIODevice::readyRead, this, [this, socket] { answer(socket); });
        // The greeting has two lines, so the client has to wait for the one without a hyphen.
        socket->write("220-Welcome\r\n220 Go on\r\n");
    }

private:
    void answer(QSslSocket* socket) {
        while (socket->canReadLine()) {
            lines.append(socket->readLine().chopped(2));
            // The first match wins, so a longer beginning must stand before a shorter one that
            // also fits.
            for (const auto& [beginning, reply] : m_script) {
                if (!lines.constLast().startsWith(beginning))
                    continue;
                socket->write(reply + "\r\n");
                if (m_certificate && beginning == "STARTTLS")
                    startEncryption(socket);
                break;
            }
        }
    }

    void startEncryption(QSslSocket* socket) const {
        QFile key(m_certificate->keyPath());
        QVERIFY(key.open(QIODevice::ReadOnly));
        // The answer to STARTTLS must leave unencrypted, before the handshake begins.
        socket->flush();
        socket->setLocalCertificate(m_certificate->certificatePath());
        socket->setPrivateKey(QSslKey(&key, QSsl::Ec));
        socket->startServerEncryption();
    }

    const Script m_script;
    // Not owned, and null for a server that does not encrypt. It must outlive the server, which
    // reads its files at each handshake.
    const ServiceCertificate* const m_certificate;
};

SmtpClientConfig configFor(const MailServer& server, bool isUnencryptedConnectionAllowed = true) {
    return {.host = u"127.0.0.1"_s,
            .port = server.serverPort(),
            .userName = u"user"_s,
            .password = u"password"_s,
            .isUnencryptedConnectionAllowed = isUnencryptedConnectionAllowed};
}

EmailMessage mailTo(const QStringList& addresses) {
    EmailMessage message{.from = {u"me@example.org"_s, u"Me"_s}, .subject = u"Hello"_s, .body = u"Text"_s};
    for (const QString& address : addresses)
        message.recipients.append({address, QString()});
    return message;
}

// The refusal for nobody stands before the general RCPT TO, which would match it too. Header and
// body lines find no entry, so after DATA the next answer comes for the final dot. The mechanisms
// are in lower case, and the client must recognize them all the same.
const MailServer::Script friendly = {{"EHLO", "250-localhost\r\n250 AUTH login plain"},
                                     {"AUTH PLAIN", "235 Yes"},
                                     {"MAIL FROM", "250 Yes"},
                                     {"RCPT TO: <nobody", "550 No"},
                                     {"RCPT TO", "250 Yes"},
                                     {"DATA", "354 Go on"},
                                     {".", "250 Yes"}};

// Each entry is the identifier given to send(), a blank and the error number, such as "2 3". Zero
// means that the mail was sent.
QStringList outcomes(const QSignalSpy& finished) {
    QStringList result;
    for (const QVariantList& arguments : finished)
        result.append(
            u"%1 %2"_s.arg(arguments[0].toString()).arg(arguments[1].value<SmtpClientError>().value()));
    return result;
}

} // namespace

class SmtpClientTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Mails 3 and 4 fail within send(), before the event loop runs: one has a line break in its
    // address, the other no recipient. Mails 1, 2 and 5 then go out in order over a single
    // connection, and the refused recipient of mail 2 must not disturb mail 5.
    void sendsOneMailAfterTheOther() {
        const LogCapture log;
        MailServer server(friendly);
        SmtpClient client(configFor(server), QString(), nullptr);
        const QSignalSpy finished(&client, &SmtpClient::mailMessageSendingFinished);
        client.send(mailTo({u"a@example.org"_s, u"b@example.org"_s}), u"1"_s);
        client.send(mailTo({u"nobody@example.org"_s}), u"2"_s);
        // Written out as it is, this address would become two RCPT commands.
        client.send(mailTo({u"a@example.org>\r\nRCPT TO: <b@example.org"_s}), u"3"_s);
        client.send(mailTo({}), u"4"_s);
        client.send(mailTo({u"c@example.org"_s}), u"5"_s);
        QCOMPARE(outcomes(finished), QStringList({u"3 3"_s, u"4 3"_s})); // no server is asked for these
        QTRY_COMPARE(finished.size(), 5);
        QCOMPARE(outcomes(finished).sliced(2), QStringList({u"1 0"_s, u"2 3"_s, u"5 0"_s}));

        // PLAIN separates its fields with NUL bytes, and the _ba literal keeps them, where a plain
        // C string would end at the first.
        QCOMPARE(server.lines.first(2),
                 QByteArrayList({"EHLO 127.0.0.1", "AUTH PLAIN " + "\0user\0password"_ba.toBase64()}));
        QByteArrayList commands;
        for (const QByteArray& line : server.lines.sliced(2)) {
            if (line.startsWith("MAIL") || line.startsWith("RCPT") || line == "DATA")
                commands.append(line);
        }
        // No DATA follows nobody, since the only recipient of that mail was refused.
        QCOMPARE(commands, QByteArrayList({"MAIL FROM: <me@example.org>", "RCPT TO: <a@example.org>",
                                           "RCPT TO: <b@example.org>", "DATA", "MAIL FROM: <me@example.org>",
                                           "RCPT TO: <nobody@example.org>", "MAIL FROM: <me@example.org>",
                                           "RCPT TO: <c@example.org>", "DATA"}));
        QCOMPARE(server.connectionCount, 1);
    }

    void logsInAsTheServerWants() {
        // The server names no mechanism, so the client tries AUTH LOGIN. The only prompt asks for
        // the password, not for the user name first, so the client must go by the prompt's text
        // and not by a fixed order. The three lines are EHLO, AUTH LOGIN and the password.
        const LogCapture log;
        MailServer server({{"EHLO", "250 localhost"},
                           {"AUTH LOGIN", "334 " + "Password:"_ba.toBase64()},
                           {"password"_ba.toBase64(), "235 Yes"}});
        const SmtpClient client(configFor(server), QString(), nullptr);
        QTRY_COMPARE(server.lines.size(), 3);
    }

    // Whoever sits between the two could otherwise answer in the server's name.
    void ignoresWhatCameBeforeTheEncryption() {
        // The answer to STARTTLS brings two surplus lines, the last of which offers AUTH PLAIN.
        // The client must drop them and ask again once encrypted. That gives EHLO, STARTTLS, EHLO
        // and AUTH LOGIN; a fourth line with AUTH PLAIN would show that the surplus was believed.
        const LogCapture log;
        const ServiceCertificate certificate;
        MailServer server(
            {{"EHLO", "250 STARTTLS"}, {"STARTTLS", "220 Go on\r\n220 Go on\r\n250 AUTH PLAIN"}},
            &certificate);
        const SmtpClient client(configFor(server, false), QString(), nullptr);
        QTRY_COMPARE(server.lines.size(), 4);
        QCOMPARE(server.lines.value(3), "AUTH LOGIN"_ba);
    }

    void tellsWhyTheServerRefuses_data() {
        QTest::addColumn<MailServer::Script>("script");
        QTest::addColumn<bool>("isUnencryptedConnectionAllowed");
        QTest::addColumn<int>("error");
        QTest::newRow("no session") << MailServer::Script{{"EHLO", "554 No"}} << true << 3;
        QTest::newRow("wrong password")
            << MailServer::Script{{"EHLO", "250 AUTH PLAIN"}, {"AUTH PLAIN", "535 No"}} << true << 2;
        // The server does not offer STARTTLS, while the client insists on encryption.
        QTest::newRow("no encryption") << MailServer::Script{{"EHLO", "250 AUTH PLAIN"}} << false << 1;
    }

    void tellsWhyTheServerRefuses() {
        QFETCH(MailServer::Script, script);
        QFETCH(bool, isUnencryptedConnectionAllowed);
        const LogCapture log;
        MailServer server(script);
        SmtpClient client(configFor(server, isUnencryptedConnectionAllowed), QString(), nullptr);
        const QSignalSpy finished(&client, &SmtpClient::mailMessageSendingFinished);
        client.send(mailTo({u"a@example.org"_s}), QString());
        // A second mail is waiting, and the one refusal must finish both.
        client.send(mailTo({u"b@example.org"_s}), QString());
        QTRY_COMPARE(finished.size(), 2);
        QFETCH(int, error);
        QCOMPARE(outcomes(finished), QStringList(2, u" %1"_s.arg(error)));
        // Without the demanded encryption, no login may even begin.
        for (const QByteArray& line : server.lines)
            QVERIFY(isUnencryptedConnectionAllowed || !line.startsWith("AUTH"));
    }

    void doesNotWaitForAHostThatIsUnknown() {
        const LogCapture log;
        // The empty label makes the lookup fail. That error becomes SocketFailed, which is not
        // tried again and reaches the client as InconsistentStateError, the expected 4.
        SmtpClient client({.host = u"no..host"_s, .port = 25}, QString(), nullptr);
        const QSignalSpy finished(&client, &SmtpClient::mailMessageSendingFinished);
        client.send(mailTo({u"a@example.org"_s}), u"1"_s);
        QTRY_COMPARE(outcomes(finished), QStringList(u"1 4"_s));
    }

    void mayBeDeletedByWhoeverHearsOfTheEnd() {
        const LogCapture log;
        MailServer server(MailServer::Script{{"EHLO", "554 No"}});
        auto* client = new SmtpClient(configFor(server), QString(), nullptr);
        int count = 0;
        // The client dies inside its own signal while the second mail still waits. It must neither
        // report that mail nor touch its members afterwards, so the count stays at 1.
        connect(client, &SmtpClient::mailMessageSendingFinished, this, [&] {
            ++count;
            delete client;
        });
        client->send(mailTo({u"a@example.org"_s}), QString());
        client->send(mailTo({u"b@example.org"_s}), QString());
        QTRY_COMPARE(count, 1);
        // Lets events that are still pending run, in case one reaches for the deleted client.
        QTest::qWait(1);
    }
};

REGISTER_TEST(SmtpClientTest)
#include "SmtpClientTest.moc"
