#include "Member.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "TextMessageProperties.h"
#include "attachment/delete/DeleteAttachmentRequest.h"
#include "handshake_login_logout/InitConnectionRequest.h"
#include "handshake_login_logout/InitConnectionResponse.h"
#include "handshake_login_logout/LoginRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "text_message/create/CreateTextMessageRequest.h"
#include "text_message/create/CreateTextMessageResponse.h"

#include <QDir>
#include <QScopeGuard>

#include <sys/mount.h>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr char IsInsideVariable[] = "HALCOR_MAY_MOUNT";

// Takes what is left of a disk, to the last byte.
class Filler {
public:
    explicit Filler(const QString& directory) : m_file(directory + "/filler"_L1) {
        if (!m_file.open(QIODevice::WriteOnly | QIODevice::Unbuffered))
            qFatal("Cannot fill the disk");
        for (const qsizetype size : {1'000'000, 4096, 1}) {
            while (m_file.write(QByteArray(size, 'x')) == size) {
            }
        }
    }
    ~Filler() { m_file.remove(); }

private:
    QFile m_file;
};

QByteArray logInPhone(const ServerProcess& server) {
    ProtocolClient phone(server.hostPort());
    return phone
        .ask<LoginResponse>(LoginRequest(Request::nextRequestId(), u"admin"_s,
                                         ProtocolClient::defaultPassword(), ClientType::Android, u"token"_s,
                                         true))
        .userSessionId();
}

bool comesBack(const ServerProcess& server, const QByteArray& userSessionId) {
    ProtocolClient phone(server.hostPort());
    return phone.ask<InitConnectionResponse>(InitConnectionRequest(Request::nextRequestId(), userSessionId))
               .status() == InitConnectionResponse::Status::StatusSuccess;
}

bool canWrite(ProtocolClient* client, qint64 roomId) {
    return !client
                ->ask<CreateTextMessageResponse>(CreateTextMessageRequest(
                    Request::nextRequestId(), roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                    u"text"_s, TextMessageProperties().toByteArray()))
                .error()
                .hasError();
}

} // namespace

// The real program with all its files on a disk of 100 MB. Only who may mount one can do that, which this
// program may in namespaces of its own.
class FullDiskTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void lastsThroughAFullDisk() {
        if (qEnvironmentVariableIsSet(IsInsideVariable))
            return lastThroughAFullDisk();
        const QStringList namespaces{u"--user"_s, u"--map-root-user"_s, u"--mount"_s};
        if (QProcess::execute(u"unshare"_s, namespaces + QStringList(u"true"_s)) != 0)
            QSKIP("This machine allows no namespaces, and so no full disk.");
        qputenv(IsInsideVariable, "1");
        const int exitCode =
            QProcess::execute(u"unshare"_s, namespaces + QStringList{QCoreApplication::applicationFilePath(),
                                                                     u"--only"_s, u"FullDiskTest"_s});
        qunsetenv(IsInsideVariable);
        QCOMPARE(exitCode, 0);
    }

private:
    void lastThroughAFullDisk() {
        ServerProcess server;
        const QString disk = server.storageDirectory();
        QDir().mkpath(disk);
        QCOMPARE(mount("tmpfs", qPrintable(disk), "tmpfs", 0, "size=100M"), 0);
        const auto unmount = qScopeGuard([&disk] { umount2(qPrintable(disk), MNT_DETACH); });
        server.startWithAdministrator();
        const std::unique_ptr<ProtocolClient> client = server.logIn(u"admin"_s);
        const qint64 roomId = client->createPublicRoom(u"Kitchen"_s, {});
        const QByteArray phone = logInPhone(server);
        client->takeMessages();

        // Uploads leave the rest to everything else.
        Member uploader(server, u"admin"_s);
        const QByteArray content(50'000'000, 'x');
        const qint64 largeId = uploader.announceFile(roomId, content);
        QCOMPARE(uploader.upload(largeId, content), u"FileWriteError"_s);
        QVERIFY(canWrite(client.get(), roomId));
        QVERIFY(
            !uploader
                 .ask<DeleteAttachmentResponse>(DeleteAttachmentRequest(Request::nextRequestId(), largeId))
                 .error()
                 .hasError());
        const qint64 smallId = uploader.announceFile(roomId, "text"_ba);
        QCOMPARE(uploader.upload(smallId, "text"_ba), u"NoError"_s);
        QVERIFY(uploader.waitForState(smallId, AttachmentState::ReadyForDownloadFromServerToClient));

        {
            const Filler filler(disk);
            QVERIFY(!canWrite(client.get(), roomId));
            server.logIn(u"admin"_s); // and leaves
            const QByteArray lostPhone = logInPhone(server);
            QVERIFY(comesBack(server, phone));
            QVERIFY(comesBack(server, lostPhone));

            QCOMPARE(server.stop(), 0);
            server.start();
            QVERIFY(comesBack(server, phone));
        }
        QVERIFY(canWrite(server.logIn(u"admin"_s).get(), roomId));

        // What a clean end keeps for a quicker start can't be deleted by a start on a full disk.
        QCOMPARE(server.stop(), 0);
        {
            const Filler filler(disk);
            server.start();
            QVERIFY(comesBack(server, phone));
            QCOMPARE(server.stop(), 0);
        }

        // Nobody comes in to a server that can't store anything until its next start.
        QCOMPARE(mount(nullptr, qPrintable(disk), nullptr, MS_REMOUNT | MS_RDONLY, nullptr), 0);
        QCOMPARE(server.runCommand({u"--listen"_s, u"127.0.0.1:0"_s}), 1);
        QVERIFY(server.log().contains("Cannot write " + disk.toUtf8()));
    }
};

REGISTER_TEST(FullDiskTest)
#include "FullDiskTest.moc"
