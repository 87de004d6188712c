/*
 * Runs the server as a process of its own and sends files through it as several users, checking
 * what each of them hears, what strangers are refused and what outlasts a full disk, a kill or a
 * stop. One server and one room, set up before the first test, serve all the tests, so a test has
 * to reckon with files that earlier ones left. A file is announced, then appended piece by piece,
 * then verified by the server, and only then ready for download. Some tests also reach past the
 * protocol, to the stored files or the limits of the process.
 */
#include "Member.h"
#include "ServerProcess.h"
#include "TestRegistry.h"
#include "attachment/AttachmentsRequest.h"
#include "attachment/create/AttachmentCreatedEvent.h"
#include "attachment/delete/AttachmentDeletedEvent.h"
#include "attachment/delete/DeleteAttachmentRequest.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"
#include "attachment/move_to_another_text_message/MoveAttachmentToAnotherTextMessageRequest.h"
#include "attachment/thumbnail/AttachmentThumbnailRequest.h"
#include "attachment/thumbnail/AttachmentThumbnailResponse.h"
#include "attachment/thumbnail/SetAttachmentThumbnailRequest.h"
#include "attachment/update/AttachmentChangedEvent.h"
#include "attachment/update/RenameAttachmentRequest.h"
#include "attachment/update/UpdateAttachmentStateRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"
#include "attachment/upload/AttachmentChecksumCalculationProgressBroadcast.h"
#include "attachment/upload/AttachmentUploadProgressEvent.h"
#include "user_to_room_relation/RemoveUserFromPublicRoomRequest.h"

#include <QDirIterator>
#include <QRandomGenerator>
#include <QThread>

#include <csignal>

#include <sys/resource.h>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// The seed is fixed, so each run gets the same bytes. The additional number covers what the
// division drops: 3'000'000 bytes take 750'001 numbers, which hold 3'000'004 bytes, and the last
// four are left out.
QByteArray randomBytes(qsizetype size) {
    QList<quint32> numbers(size / 4 + 1);
    QRandomGenerator(1).fillRange(numbers.data(), numbers.size());
    return QByteArray(reinterpret_cast<const char*>(numbers.constData()), size);
}

// For the running process: a file that reaches this size meets what it would meet on a full disk.
void limitFileSize(const ServerProcess& server, rlim_t size) {
    // Only the soft limit falls. The hard one stays unlimited, so that a later call can give the
    // same process its room back.
    const rlimit limit{size, RLIM_INFINITY};
    if (prlimit(pid_t(server.processId()), RLIMIT_FSIZE, &limit, nullptr) != 0)
        qFatal("Cannot limit the server's files");
}

// What the server has told about files, a line each.
QStringList takeFileEvents(ProtocolClient* client) {
    QStringList lines;
    // Messages of other kinds leave no line. The order of the lines is the order of arrival, which
    // the tests compare.
    for (const ProtocolClient::Message& message : client->takeMessages()) {
        if (const auto* created = dynamic_cast<const AttachmentCreatedEvent*>(message.get()))
            lines.append("created "_L1 + created->attachment().fileName());
        else if (const auto* changed = dynamic_cast<const AttachmentChangedEvent*>(message.get()))
            lines.append(changed->attachment().attachmentState().name());
        else if (const auto* progress = dynamic_cast<const AttachmentUploadProgressEvent*>(message.get()))
            lines.append(u"%1 bytes"_s.arg(progress->numberOfBytesDone()));
        else if (const auto* hashed =
                     dynamic_cast<const AttachmentChecksumCalculationProgressBroadcast*>(message.get()))
            lines.append(u"%1 bytes hashed"_s.arg(hashed->numberOfBytesDone()));
        else if (dynamic_cast<const AppendAttachmentChunkResponse*>(message.get()))
            lines.append(u"answer"_s);
        else if (dynamic_cast<const AttachmentDeletedEvent*>(message.get()))
            lines.append(u"deleted"_s);
    }
    return lines;
}

} // namespace

// Files on their way through the real program. Ann and bob share a room, which carol cannot see.
class AttachmentTransferTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() {
        // A write past the file size limit raises this signal, which by default ends the process.
        // When it is ignored the write fails with an error instead, and survivesAFullDisk depends
        // on that. It has to be set before the server starts.
        std::signal(SIGXFSZ, SIG_IGN); // the server inherits it
        const QString folder = attachmentsPath();
        // Others may read and enter this folder at first. The server closes an existing folder
        // while it starts, so the folder has to be there, and open, before that;
        // bringsAFileToTheRoom checks the outcome.
        QVERIFY(QDir().mkpath(folder) && QFile::setPermissions(folder, QFile::Permissions(0x7755)));
        m_server.startWithAdministrator();
        Member administrator(m_server, u"admin"_s);
        m_roomId = administrator.createPublicRoom(
            u"Kitchen"_s, {administrator.createUser(u"ann"_s), administrator.createUser(u"bob"_s)});
        administrator.createUser(u"carol"_s);
    }

    void bringsAFileToTheRoom() {
        Member ann(m_server, u"ann"_s);
        Member bob(m_server, u"bob"_s);
        Member carol(m_server, u"carol"_s);
        const qint64 attachmentId = ann.announceFile(m_roomId, m_content);
        ann.takeMessages();
        QCOMPARE(ann.upload(attachmentId, m_content), u"NoError"_s);
        QVERIFY(ann.waitForState(attachmentId, AttachmentState::ReadyForDownloadFromServerToClient));

        // The last four things the sender hears, in this order. The answer to the last chunk comes
        // after the news that verification has begun, so a client must not expect the answer
        // first.
        const QStringList end{u"%1 bytes"_s.arg(m_content.size()),
                              u"ChecksumVerificationOnServerSideInProgress"_s, u"answer"_s,
                              u"ReadyForDownloadFromServerToClient"_s};
        QCOMPARE(takeFileEvents(&ann).last(4), end);
        // Bob's messages were not emptied before the upload, so his list begins with the
        // announcement. It ends like ann's but without the answer, which goes to the sender alone.
        const QStringList heard = takeFileEvents(&bob);
        QCOMPARE(heard.first(2), QStringList({u"created file"_s, u"UploadFromClientToServerInProgress"_s}));
        QCOMPARE(heard.last(3), QStringList({end[0], end[1], end[3]}));
        QCOMPARE(takeFileEvents(&carol), QStringList());

        QCOMPARE(bob.download(attachmentId, 999'983), m_content);

        // The other accounts of the machine get neither into an old folder nor at new files.
        constexpr QFile::Permissions others = QFile::ReadOther | QFile::WriteOther | QFile::ExeOther;
        for (const QString& path : storedFiles() + QStringList(attachmentsPath()))
            QVERIFY(!(QFile::permissions(path) & others));
    }

    void readsAheadOfTheClientByTwoChunksAtMost() {
        // Offsets count bytes, and each request starts one byte after the one before, so the
        // chunks overlap and a file of 6'000'000 bytes is enough. Twelve chunks are 48'000'000
        // bytes, above the 40'000'000 allowed below, whereas two are 8'000'000.
        constexpr int chunkSize = 4'000'000;
        constexpr int count = 12; // more than may wait for a client altogether
        const QByteArray content = m_content.repeated(2);
        Member ann(m_server, u"ann"_s);
        const qint64 attachmentId = ann.announceFile(m_roomId, content);
        QCOMPARE(ann.upload(attachmentId, content), u"NoError"_s);

        // Taken after the upload, so that its memory does not count as reading ahead.
        const qint64 memoryBefore = m_server.resetPeakMemory();
        for (int offset = 0; offset < count; ++offset)
            ann.send(AttachmentChunkRequest(Request::nextRequestId(), attachmentId, offset, chunkSize));
        ann.waitForMessage(NetworkMessageType::AttachmentChunkResponse);
        // Sleeping does not run the event loop, so the client takes nothing from its socket while
        // the server has time to read too much. A wait that handles events would empty the socket
        // and hide the fault.
        QThread::msleep(500); // without reading
        QVERIFY(m_server.peakMemory() - memoryBefore < 40'000'000);

        // One more request at offset 12 comes after all the others. Its answer shows that the held
        // back chunks have arrived, too, so the loop below must find 13 of them, in the order of
        // the requests and with the right bytes.
        ann.ask<AttachmentChunkResponse>(
            AttachmentChunkRequest(Request::nextRequestId(), attachmentId, count, chunkSize));
        qint64 nextOffset = 0;
        for (const ProtocolClient::Message& message : ann.takeMessages()) {
            if (const auto* response = dynamic_cast<const AttachmentChunkResponse*>(message.get())) {
                QCOMPARE(response->offset(), nextOffset++);
                QVERIFY(response->data() == content.sliced(response->offset(), chunkSize));
            }
        }
        QCOMPARE(nextOffset, count + 1);
    }

    void endsADownloadWithTheMembership() {
        Member administrator(m_server, u"admin"_s);
        const qint64 dave = administrator.createUser(u"dave"_s);
        const qint64 roomId = administrator.createPublicRoom(u"Attic"_s, {dave});
        // Three times 3'000'000 bytes, so that a chunk of 8'000'000 fits into the file.
        const QByteArray content = m_content.repeated(3);
        const qint64 attachmentId = administrator.announceFile(roomId, content);
        QCOMPARE(administrator.upload(attachmentId, content), u"NoError"_s);

        Member formerMember(m_server, u"dave"_s);
        // Together 96'000'000 bytes, so that requests are still waiting when the first answer is
        // in and the membership ends. A request sent while dave was a member must be refused if
        // its turn comes afterwards.
        for (int i = 0; i < 12; ++i)
            formerMember.send(AttachmentChunkRequest(Request::nextRequestId(), attachmentId, 0, 8'000'000));
        formerMember.waitForMessage(NetworkMessageType::AttachmentChunkResponse);
        administrator.ask<RemoveUserFromPublicRoomResponse>(
            RemoveUserFromPublicRoomRequest(Request::nextRequestId(), dave, roomId));
        QVERIFY(formerMember.waitForMessage(NetworkMessageType::ServerErrorEvent)
                    ->toString()
                    .contains("Permission denied"_L1));
    }

    void tellsStrangersNothing() {
        Member ann(m_server, u"ann"_s);
        Member bob(m_server, u"bob"_s);
        Member carol(m_server, u"carol"_s);
        const qint64 attachmentId = ann.announceFile(m_roomId, m_content);
        ann.append(attachmentId, 0, m_content.first(1000));
        QCOMPARE(bob.uploadedSize(attachmentId), 1000);
        // Carol gets zero and no error, the same as for a file without any bytes.
        QCOMPARE(carol.uploadedSize(attachmentId), 0);
        // Each request gets a connection of its own, so the error that arrives can only belong to
        // that request. This is also why they can all use the number 1.
        const auto refusalOf = [this](const Request& request) {
            Member stranger(m_server, u"carol"_s);
            stranger.send(request);
            return stranger.waitForMessage(NetworkMessageType::ServerErrorEvent)->toString();
        };
        const QString denied = u"Permission denied"_s;
        QVERIFY(refusalOf(AttachmentChunkRequest(1, attachmentId, 0, 10)).contains(denied));
        QVERIFY(refusalOf(AttachmentThumbnailRequest(1, attachmentId)).contains(denied));
        QVERIFY(refusalOf(AttachmentsRequest(1, {attachmentId})).contains(denied));
        // Offset 1000 is just where ann's upload stands, so the position is right and the missing
        // membership is left as the reason to refuse.
        QVERIFY(refusalOf(AppendAttachmentChunkRequest(1, attachmentId, 1000, "x"_ba)).contains(denied));

        ann.takeMessages();
        // A member's progress is passed on to the others, a stranger's is dropped. If carol's 666
        // got through, ann's list would have a second line.
        carol.send(AttachmentChecksumCalculationProgressBroadcast(attachmentId, 666));
        carol.takeMessages();
        bob.send(AttachmentChecksumCalculationProgressBroadcast(attachmentId, 500));
        bob.takeMessages();
        QCOMPARE(takeFileEvents(&ann), QStringList(u"500 bytes hashed"_s));
    }

    void changesAndDeletesAFile() {
        Member ann(m_server, u"ann"_s);
        Member bob(m_server, u"bob"_s);
        // Counted before the file is announced, since other tests leave files in the same folder.
        const qsizetype fileCountBefore = storedFiles().size();
        const qint64 attachmentId = ann.announceFile(m_roomId, m_content);
        ann.upload(attachmentId, m_content);
        QVERIFY(ann.waitForState(attachmentId, AttachmentState::ReadyForDownloadFromServerToClient));

        ann.ask<SetAttachmentThumbnailResponse>(
            SetAttachmentThumbnailRequest(Request::nextRequestId(), attachmentId, "image"_ba));
        ann.ask<RenameAttachmentResponse>(
            RenameAttachmentRequest(Request::nextRequestId(), attachmentId, u"new name"_s));
        const qint64 otherMessage = ann.createTextMessage(m_roomId, u"It belongs here"_s);
        ann.ask<MoveAttachmentToAnotherTextMessageResponse>(
            MoveAttachmentToAnotherTextMessageRequest(Request::nextRequestId(), attachmentId, otherMessage));

        const Attachment attachment = bob.find(attachmentId);
        QCOMPARE(attachment.fileName(), u"new name"_s);
        QCOMPARE(attachment.textMessageId(), otherMessage);
        QVERIFY(attachment.properties().hasThumbnail());
        QCOMPARE(bob.ask<AttachmentThumbnailResponse>(
                        AttachmentThumbnailRequest(Request::nextRequestId(), attachmentId))
                     .thumbnailImageData(),
                 "image"_ba);
        QCOMPARE(bob.download(attachmentId, 5'000'000), m_content);

        // Bob must lose the file in both ways: it is not found when he asks, and he is told
        // without asking.
        ann.ask<DeleteAttachmentResponse>(DeleteAttachmentRequest(Request::nextRequestId(), attachmentId));
        QVERIFY(bob.find(attachmentId).isNull());
        QCOMPARE(takeFileEvents(&bob).constLast(), u"deleted"_s);
        // The file on the disk may go a little later than the answer, so this tries again for a
        // while before it fails.
        QTRY_COMPARE(storedFiles().size(), fileCountBefore);
    }

    void noticesADamagedFile() {
        Member ann(m_server, u"ann"_s);
        // Both texts have four bytes. The size therefore agrees, and only the checksum can tell
        // them apart.
        const qint64 attachmentId = ann.announceFile(m_roomId, "good"_ba, "else"_ba);
        ann.upload(attachmentId, "good"_ba);
        QVERIFY(ann.waitForState(attachmentId, AttachmentState::ChecksumVerificationOnServerSideMismatch));
    }

    void survivesAFullDisk() {
        Member ann(m_server, u"ann"_s);
        Member bob(m_server, u"bob"_s);
        const qint64 attachmentId = ann.announceFile(m_roomId, m_content);
        const auto setThumbnail = [&](const QByteArray& image) {
            ann.ask<SetAttachmentThumbnailResponse>(
                SetAttachmentThumbnailRequest(Request::nextRequestId(), attachmentId, image));
        };
        // Stored while there is room, so that there is an old thumbnail to lose when the next one
        // does not fit.
        setThumbnail("image"_ba);
        limitFileSize(m_server, 2'000'000);
        QCOMPARE(ann.upload(attachmentId, m_content), u"FileWriteError"_s);
        // The limit left room for another 599'998 bytes, so a part of the next chunk could have
        // been written. It must not count, or the client would go on at the wrong offset.
        QCOMPARE(ann.uploadedSize(attachmentId), 1'400'002); // nothing of the chunk that did not fit
        QCOMPARE(bob.find(attachmentId).attachmentState().name(), u"UploadFromClientToServerFailed"_s);
        bob.createTextMessage(m_roomId, u"The disk is full"_s);
        // With 3'000'000 bytes this image is over the limit. The request is still answered, and
        // the old image has to survive whole.
        setThumbnail(m_content);
        QCOMPARE(bob.ask<AttachmentThumbnailResponse>(
                        AttachmentThumbnailRequest(Request::nextRequestId(), attachmentId))
                     .thumbnailImageData(),
                 "image"_ba);

        // The later tests use the same server, so the limit must not outlast this one.
        limitFileSize(m_server, RLIM_INFINITY);
        // The failed upload is first put back in progress. Then it goes on at 1'400'002, and the
        // verification at the end proves that the two parts fit together.
        ann.ask<UpdateAttachmentStateResponse>(UpdateAttachmentStateRequest(
            Request::nextRequestId(), attachmentId, AttachmentState::UploadFromClientToServerInProgress));
        QCOMPARE(ann.upload(attachmentId, m_content, ann.uploadedSize(attachmentId)), u"NoError"_s);
        QVERIFY(ann.waitForState(attachmentId, AttachmentState::ReadyForDownloadFromServerToClient));
    }

    void uploadsGoOnAfterAKill() {
        qint64 continued = 0;
        qint64 repeated = 0;
        {
            // Ann lives in this block only, so that the client is gone before its server is
            // killed.
            Member ann(m_server, u"ann"_s);
            continued = ann.announceFile(m_roomId, m_content);
            repeated = ann.announceFile(m_roomId, m_content);
            for (const qint64 attachmentId : {continued, repeated})
                QCOMPARE(ann.append(attachmentId, 0, m_content.first(1'000'000)), u"NoError"_s);
        }
        m_server.kill();
        m_server.start();
        Member ann(m_server, u"ann"_s);
        // What was answered with NoError before the kill has to be there after it.
        QCOMPARE(ann.uploadedSize(continued), 1'000'000);
        QCOMPARE(ann.upload(continued, m_content, 1'000'000), u"NoError"_s);
        // This one starts again at zero although 1'000'000 bytes are stored. They have to be
        // replaced: appending would give 4'000'000 bytes and a wrong checksum.
        QCOMPARE(ann.upload(repeated, m_content), u"NoError"_s);
        for (const qint64 attachmentId : {continued, repeated})
            QVERIFY(ann.waitForState(attachmentId, AttachmentState::ReadyForDownloadFromServerToClient));
    }

    void verifiesAgainAfterAStop() {
        const QByteArray content(100'000'000, '\0'); // takes the server longer than to stop
        qint64 attachmentId = 0;
        {
            Member ann(m_server, u"ann"_s);
            attachmentId = ann.announceFile(m_roomId, content);
            // The file gets a hole: sending all the zeros would take seconds.
            const QStringList otherFiles = storedFiles();
            // The first byte makes the server create the file. It is then the one path that was
            // not in the list before, and it is stretched to 99'999'999 bytes. The stretched part
            // reads as zeros, like the content, and the last byte goes right behind it.
            ann.append(attachmentId, 0, content.first(1));
            for (const QString& path : storedFiles()) {
                if (!otherFiles.contains(path))
                    QVERIFY(QFile::resize(path, content.size() - 1));
            }
            ann.append(attachmentId, content.size() - 1, content.last(1));
        }
        // The server stops while it is still calculating the checksum. After the next start it has
        // to take this up again by itself, as no client asks for it.
        QCOMPARE(m_server.stop(), 0);
        m_server.start();
        Member bob(m_server, u"bob"_s);
        QVERIFY(bob.waitForState(attachmentId, AttachmentState::ReadyForDownloadFromServerToClient));
    }

private:
    // Has to match the folder that HalcorServerApp::serve chooses.
    QString attachmentsPath() const { return m_server.storageDirectory() + "/attachments"_L1; }

    // Looks at the disk and not at what the server says. The order is not defined, so callers
    // compare counts or look for single paths.
    QStringList storedFiles() const {
        QStringList paths;
        QDirIterator files(attachmentsPath(), QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext())
            paths.append(files.next());
        return paths;
    }

    const QByteArray m_content = randomBytes(3'000'000);
    // Shared by all the tests. One that kills or stops it has to start it again for those that
    // follow.
    ServerProcess m_server;
    qint64 m_roomId = -1;
};

REGISTER_TEST(AttachmentTransferTest)
#include "AttachmentTransferTest.moc"
