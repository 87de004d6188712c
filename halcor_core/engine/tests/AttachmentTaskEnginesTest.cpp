/*
 * Checks the engines that keep the upload and download tasks of attachments: one upload task at
 * most for an attachment, refusals that are logged but not announced, and the removal of completed
 * downloads whose files don't fit. Each test has its own engine and puts its attachments under a
 * single message, with ids from 1 up. The helper drops the events of that preparation, so later
 * counts cover the task calls alone.
 */
#include "AttachmentDownloadTask.h"
#include "AttachmentDownloadTaskEngine.h"
#include "AttachmentUploadTask.h"
#include "AttachmentUploadTaskEngine.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class AttachmentTaskEnginesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void oneUploadForAnAttachment() {
        EngineFixture engine;
        addAttachments(&engine, 3);
        AttachmentUploadTaskEngine* uploads = engine->attachmentUploadTaskEngine();
        const auto task = [](qint64 attachmentId, const QString& path) {
            return AttachmentUploadTask(attachmentId, path, AttachmentUploadTaskState::Active);
        };
        for (const qint64 attachmentId : {1, 2, 3})
            uploads->createAttachmentUploadTask(task(attachmentId, u"a"_s));
        uploads->updateAttachmentUploadTask(task(1, u"b"_s));
        QCOMPARE(uploads->findAttachmentUploadTaskByAttachmentId(1).filePathName(), u"b"_s);
        // Three creations and one update, with one event each.
        QCOMPARE(engine.takeEvents().size(), 4);

        LogCapture log;
        // Creation is refused for two reasons: attachment 1 has a task already, and attachment 9
        // doesn't exist.
        uploads->createAttachmentUploadTask(task(1, u"c"_s));
        uploads->createAttachmentUploadTask(task(9, u"c"_s));
        uploads->updateAttachmentUploadTask(task(9, u"c"_s));
        uploads->deleteAttachmentUploadTaskByAttachmentId(9);
        const QStringList lines = log.take();
        QCOMPARE(lines.size(), 4);
        // Only the beginning is compared, as the line goes on with details that this test leaves
        // open.
        QVERIFY(lines.at(0).startsWith(u"AttachmentUploadTask is already created for this attachment:"_s));
        QCOMPARE(lines.at(1), u"Attachment not found by attachmentId= 9"_s);
        QCOMPARE(lines.at(2), u"AttachmentUploadTask not found by attachmentId= 9"_s);
        QCOMPARE(lines.at(3), lines.at(2));
        QVERIFY(engine.takeEvents().isEmpty());

        // Attachment 9 has no task and is passed over. The tasks of 1 and 3 go with one event
        // each, which leaves the task of 2.
        uploads->deleteAttachmentUploadTasksByAttachmentIds({1, 3, 9});
        QCOMPARE(uploads->attachmentUploadTasks().size(), 1);
        QCOMPARE(engine.takeEvents().size(), 2);
    }

    void finishedDownloadsGoWithTheirFiles() {
        EngineFixture engine;
        addAttachments(&engine, 4); // of five bytes each
        QTemporaryDir folder;
        const QString whole = folder.filePath(u"whole"_s);
        const QString cut = folder.filePath(u"cut"_s);
        write(whole, "12345"_ba);
        // One byte short of the attachment's size.
        write(cut, "1234"_ba);
        AttachmentDownloadTaskEngine* downloads = engine->attachmentDownloadTaskEngine();
        using State = AttachmentDownloadTaskState;
        // Three tasks claim to be completed, with a whole file, a cut one and a folder in place of
        // a file. The fourth has no file but is merely paused.
        downloads->createAttachmentDownloadTask(AttachmentDownloadTask(1, whole, State::Completed));
        downloads->createAttachmentDownloadTask(AttachmentDownloadTask(2, cut, State::Completed));
        downloads->createAttachmentDownloadTask(AttachmentDownloadTask(3, folder.path(), State::Completed));
        downloads->createAttachmentDownloadTask(AttachmentDownloadTask(4, u"none"_s, State::Paused));

        downloads->deleteDanglingAttachmentDownloadTasks();
        QList<qint64> left;
        for (const AttachmentDownloadTask& task : downloads->attachmentDownloadTasks())
            left << task.attachmentId();
        // Task 1 stays because its file has all five bytes. Task 4 stays without a file, since
        // only completed downloads are measured against theirs.
        QCOMPARE(left, QList<qint64>({1, 4}));
    }

private:
    static void addAttachments(EngineFixture* engine, int count) {
        const qint64 user = engine->addUser(u"ann"_s);
        const qint64 message = engine->addTextMessage(user, engine->addRoom(RoomType::Public, {user}));
        for (int i = 0; i < count; ++i)
            engine->addAttachment(message);
        engine->takeEvents();
    }

    // The file is closed when it goes out of scope, so all bytes are on disk before the engine
    // looks at its size.
    static void write(const QString& path, const QByteArray& bytes) {
        QFile file(path);
        QVERIFY(file.open(QIODevice::WriteOnly));
        file.write(bytes);
    }
};

REGISTER_TEST(AttachmentTaskEnginesTest)
#include "AttachmentTaskEnginesTest.moc"
