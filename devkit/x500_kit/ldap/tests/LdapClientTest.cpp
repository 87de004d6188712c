/*
 * Tests the client from three sides: the bytes of its requests, its reaction to prepared answers,
 * and its work with a real directory process. Directory holds a local server together with a
 * client connected to it, and sends the hex messages defined at the top. These carry fixed message
 * numbers, 1 for the bind and 2 for the search, so a test that feeds a search has to bind once on
 * a new client and search right after.
 */
#include "LdapClient.h"
#include "DirectoryServerProcess.h"
#include "LdapRequests.h"
#include "LogCapture.h"
#include "TestRegistry.h"

#include <QSignalSpy>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>

#include <memory>

using namespace Qt::StringLiterals;
using namespace ldap_impl;

namespace {

// fromHex skips what isn't a hex digit, which lets the messages be grouped by spaces.
QByteArray bytes(const char* hex) {
    return QByteArray::fromHex(hex);
}

// From the outside in: 300c is a sequence of 12 bytes, 020101 the message number 1, 6107 a bind
// response of 7 bytes, and in it the result code 0 and two empty strings.
const QByteArray bindSucceeded = bytes("300c 020101 6107 0a0100 0400 0400");
// Code 0x31 is 49, invalid credentials.
const QByteArray bindRefused = bytes("300c 020101 6107 0a0131 0400 0400");
// With the warning of an expiring password behind it.
const QByteArray bindSucceededWithControl = bytes("3014 020101 6107 0a0100 0400 0400 a006 3004 0402 7878");

// An entry "u" with the attribute "a" and its values "1" and "2", a reference to another server, and the end.
const QByteArray entry = bytes("3018 020102 6413 040175 300e 300c 040161 3107 0401 31 0402 3232");
// Tag 73 is application 19, for which LdapResponse has no type. The client has to pass over it
// without ending the search.
const QByteArray reference = bytes("3008 020102 7303 040178");
const QByteArray sizeLimitExceeded = bytes("300c 020102 6507 0a0104 0400 0400");

// A directory that says what it is told to.
class Directory {
public:
    Directory() { server.listen(QHostAddress::LocalHost); }

    void connectClient() {
        client.connect(u"127.0.0.1"_s, server.serverPort(), false);
        QVERIFY(QTest::qWaitFor([this] { return client.state() == LdapClient::Connected; }));
        // The event loop above may have accepted the connection already. Waiting for a new one
        // would then run into the timeout, so pending ones are checked first.
        QVERIFY(server.hasPendingConnections() || server.waitForNewConnection(5000));
        socket.reset(server.nextPendingConnection());
    }

    void send(const QByteArray& message) {
        socket->write(message);
        socket->flush();
    }

    // Declared before the socket so that it is destroyed after it: the server is the parent of its
    // connections and would otherwise delete the socket before the unique_ptr does.
    QTcpServer server;
    std::unique_ptr<QTcpSocket> socket;
    LdapClient client{nullptr};
};

LdapSearchConfig searchForA() {
    // The negative size limit has to be sent as 0, no limit: the expected bytes of the search have
    // 020100 for it, followed by 02011e for the 30 seconds.
    return {.sizeLimit = -5, .timeLimit = 30, .filter = LdapSearchFilter::present(u"a"_s)};
}

} // namespace

class LdapClientTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void writesRequests_data() {
        QTest::addColumn<QByteArray>("operation");
        QTest::addColumn<QByteArray>("hex");
        const LdapAttribute attribute{u"a"_s, {u"1"_s, u"2"_s}};
        const auto row = [](const char* name, const QByteArray& operation, const QByteArray& hex) {
            QTest::newRow(name) << operation << hex;
        };
        // Lengths count UTF-8 bytes, not characters: the single é is 8002c3a9, two bytes long.
        row("bind", requests::bind(u"d"_s, u"é"_s), "600a 020103 040164 8002c3a9");
        row("unbind", requests::unbind(), "4200");
        row("search", requests::search(searchForA()),
            "6316 0400 0a0102 0a0103 020100 02011e 010100 870161 3000");
        row("search for equality",
            requests::search({.baseDn = u"d"_s,
                              .filter = LdapSearchFilter::equalityMatch(u"a"_s, u"1"_s),
                              .attributeNames = {u"b"_s}}),
            "631f 040164 0a0102 0a0103 020100 020100 010100 a306040161040131 3003040162");
        row("add", requests::add(u"d"_s, {attribute}), "6812 040164 300d 300b 040161 3106 040131 040132");
        row("modify", requests::modify(u"d"_s, {{LdapModifyOption::Replace, attribute}}),
            "6617 040164 3012 3010 0a0102 300b 040161 3106 040131 040132");
        // The name is itself the content of the operation, so it has no string tag 04 of its own
        // as in the other rows.
        row("remove", requests::remove(u"d"_s), "4a0164");
        // Without a new superior the optional element 80 is left out; the move below ends with it.
        row("rename", requests::modifyDn(u"d"_s, u"n"_s, true, QString()), "6c09 040164 04016e 0101ff");
        row("move", requests::modifyDn(u"d"_s, u"n"_s, false, u"s"_s), "6c0c 040164 04016e 010100 800173");
        row("compare", requests::compare(u"d"_s, u"a"_s, u"1"_s), "6e0b 040164 3006 040161 040131");
    }

    void writesRequests() {
        QFETCH(QByteArray, operation);
        QFETCH(QByteArray, hex);
        QCOMPARE(operation.toHex(), hex.replace(' ', ""));
    }

    void readsAnswersThatArriveInPieces() {
        const LogCapture log;
        const QByteArray answer = entry + entry + reference + sizeLimitExceeded;
        // Cuts the answer at each inner position in turn, so that tags, lengths and values are all
        // torn apart at some point.
        for (qsizetype cut = 1; cut < answer.size(); ++cut) {
            Directory directory;
            directory.connectClient();
            directory.client.bind(u"d"_s, u"p"_s);
            directory.send(bindSucceededWithControl);
            QTRY_COMPARE(directory.client.state(), LdapClient::Bound);

            // Only a bound client accepts a search, hence the wait for Bound before it.
            const LdapSearchResults* results = directory.client.search(searchForA());
            QSignalSpy changes(results, &LdapSearchResults::stateChanged);
            directory.send(answer.first(cut));
            // Gives the client time to read the first piece alone; sent at once, both might arrive
            // as one.
            QTest::qWait(1);
            directory.send(answer.sliced(cut));
            QTRY_COMPARE(results->state(), LdapSearchResults::Done);
            // Entries and the reference don't count as changes of state, only the step to Done
            // does.
            QCOMPARE(changes.size(), 1);
            QVERIFY(results->result().code == LdapResultCode::SizeLimitExceeded);
            QCOMPARE(results->entries().size(), 2);
            QCOMPARE(results->entries()[1].objectName, u"u"_s);
            // The second value is 0402 3232, the two characters 22.
            QCOMPARE(results->entries()[1].attributes.constFirst().values.toStringList(),
                     QStringList({u"1"_s, u"22"_s}));
        }
    }

    void followsTheConnection() {
        const LogCapture log;
        Directory directory;
        LdapClient& client = directory.client;
        QVERIFY(!client.search(searchForA()));
        directory.connectClient();
        client.bind(u"d"_s, u"wrong"_s);
        directory.send(bindRefused);
        QTRY_COMPARE(client.state(), LdapClient::BindFailed);
        QVERIFY(!client.search(searchForA()));

        // Half an answer of the old connection doesn't spoil the next one.
        directory.send(entry.first(5));
        directory.socket->disconnectFromHost();
        QTRY_COMPARE(client.state(), LdapClient::Disconnected);
        directory.connectClient();
        client.bind(u"d"_s, u"right"_s);
        // This answer carries number 1 although it is the client's second bind. The test expects
        // it to be accepted nevertheless.
        directory.send(bindSucceeded);
        QTRY_COMPARE(client.state(), LdapClient::Bound);

        // Refused requests take no number.
        QVERIFY(!client.add(u"d"_s, {{u"a"_s, {}}}));
        const LdapSearchResults* search = client.search(searchForA());
        const LdapOperationResult* removal = client.remove(u"d"_s);
        QTRY_VERIFY(directory.socket->bytesAvailable() > 0 || directory.socket->waitForReadyRead(100));
        // The binds took the numbers 1 and 2 and the search 3, so the removal has 4: numbers run
        // on across connections. Nothing is taken out of the buffer, for peek leaves the bytes
        // there. A request that arrives in parts is thus complete at a later try, and endsWith
        // skips the earlier requests.
        QTRY_VERIFY(
            (directory.socket->waitForReadyRead(10),
             directory.socket->peek(1000).endsWith(requests::toMessage(4, requests::remove(u"d"_s)))));
        // Operations still waiting for an answer have to end as Failed when the connection goes.
        directory.socket->disconnectFromHost();
        QTRY_COMPARE(search->state(), LdapSearchResults::Failed);
        QCOMPARE(removal->state(), LdapOperationResult::Failed);

        directory.server.close();
        // Counts on nothing listening on port 1.
        client.connect(u"127.0.0.1"_s, 1, false);
        QTRY_COMPARE(client.state(), LdapClient::SocketError);
    }

    void endsAConnectionThatMakesNoSense_data() {
        QTest::addColumn<QByteArray>("received");
        // Length 80 is the indefinite form, which LDAP doesn't allow.
        QTest::newRow("no length") << bytes("3080 020101");
        // 84 announces four bytes of length, and 0x04000000 is 67,108,864, exactly 64 MiB of
        // content. The six bytes of header come on top.
        QTest::newRow("more than 64 MiB") << bytes("3084 04000000 020101");
    }

    void endsAConnectionThatMakesNoSense() {
        QFETCH(QByteArray, received);
        const LogCapture log;
        Directory directory;
        directory.connectClient();
        directory.send(received);
        // Just three bytes of content ever follow, so the client has to decide by the header
        // instead of waiting for the rest.
        QTRY_COMPARE(directory.client.state(), LdapClient::Disconnected);
    }

    void changesARealDirectory() {
        const LogCapture log;
        const DirectoryServerProcess directory;
        LdapClient client(nullptr);
        client.connect(u"127.0.0.1"_s, directory.tlsPort(), true);
        QTRY_COMPARE(client.state(), LdapClient::Connected);
        client.bind(DirectoryServerProcess::dn(u"cn=root"_s), u"root"_s);
        QTRY_COMPARE(client.state(), LdapClient::Bound);

        const auto codeOf = [](const LdapOperationResult* operation) {
            // QTRY_COMPARE returns without a value when it fails, which a lambda that returns a
            // name can't do. The inner lambda takes that return.
            [&] { QTRY_COMPARE(operation->state(), LdapOperationResult::Done); }();
            return operation->result().code.name();
        };
        const QString eve = DirectoryServerProcess::dn(u"uid=eve,ou=people"_s);
        const QString guests = DirectoryServerProcess::dn(u"ou=guests"_s);
        const QList<LdapAttribute> attributes{{u"objectClass"_s, {u"inetOrgPerson"_s}},
                                              {u"cn"_s, {u"Eve"_s}},
                                              {u"sn"_s, {u"Black"_s, u"Grün"_s}}};
        QCOMPARE(codeOf(client.add(eve, attributes)), u"Success"_s);
        // The same entry once more, to see the directory's refusal arrive as a result code and not
        // as a failed operation.
        QCOMPARE(codeOf(client.add(eve, attributes)), u"EntryAlreadyExists"_s);
        // Three changes in one request. The search below sees their effect: of the two values of
        // sn only Grün is left, and mail has been added.
        QCOMPARE(codeOf(client.modify(eve, {{LdapModifyOption::Add, {u"mail"_s, {u"eve@example.org"_s}}},
                                            {LdapModifyOption::Delete, {u"sn"_s, {u"Black"_s}}},
                                            {LdapModifyOption::Replace, {u"cn"_s, {u"Eva"_s}}}})),
                 u"Success"_s);
        QCOMPARE(codeOf(client.compare(eve, u"cn"_s, u"Eva"_s)), u"CompareTrue"_s);
        // This overload renames and moves in one step. Afterwards the name in eve no longer leads
        // to an entry.
        QCOMPARE(codeOf(client.modify(eve, u"uid=eva"_s, true, guests)), u"Success"_s);

        const LdapSearchResults* results =
            client.search({.baseDn = guests,
                           .filter = LdapSearchFilter::equalityMatch(u"uid"_s, u"EVA"_s),
                           .attributeNames = {u"sn"_s, u"mail"_s}});
        QCOMPARE(codeOf(results), u"Success"_s);
        QCOMPARE(results->entries().size(), 1);
        // Refers into the results, which have to stay alive until the last removal has used the
        // name.
        const LdapSearchResultEntry& entry = results->entries().constFirst();
        QCOMPARE(entry.objectName, u"uid=eva,"_s + guests);
        QCOMPARE(entry.attributes.size(), 2);
        QCOMPARE(entry.attributes[0].values.toStringList(), QStringList(u"Grün"_s));

        QCOMPARE(codeOf(client.remove(entry.objectName)), u"Success"_s);
        QCOMPARE(codeOf(client.remove(entry.objectName)), u"NoSuchObject"_s);
    }
};

// The class is declared in a source file, so its moc output has to be included below it.
REGISTER_TEST(LdapClientTest)
#include "LdapClientTest.moc"
