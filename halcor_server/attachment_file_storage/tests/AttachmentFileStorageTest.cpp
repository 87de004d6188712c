/*
 * Runs AttachmentFileStorage inside a real server whose attachments lie in a temporary directory.
 * Fixture inserts attachment records directly, creates the storage on demand and turns its
 * callbacks into plain return values by waiting for them. The tests then compare three things: the
 * error an upload gets, the bytes that can be read back, and the state the record reaches once the
 * checksum is verified. The earlier tests share one Fixture; those that restart or stop the
 * server, delete records or break the database build their own.
 */
#include "AttachmentFileStorage.h"
#include "AttachmentEngine.h"
#include "AttachmentSet.h"
#include "FileHashCalculator.h"
#include "FullDiskFixture.h"
#include "LogCapture.h"
#include "RoomEngine.h"
#include "RoomType.h"
#include "ServerFixture.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "TimeRange.h"
#include "UnreadableTable.h"
#include "WaitUntil.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"

#include <QCryptographicHash>
#include <QDir>
#include <QTemporaryDir>

#include <limits>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

constexpr auto Uploading = AttachmentState::UploadFromClientToServerInProgress;
constexpr auto Verifying = AttachmentState::ChecksumVerificationOnServerSideInProgress;
constexpr auto Mismatch = AttachmentState::ChecksumVerificationOnServerSideMismatch;
constexpr auto Ready = AttachmentState::ReadyForDownloadFromServerToClient;

HalcorServerConfig configWith(const QString& attachmentsDirPath) {
    HalcorServerConfig config;
    config.attachmentsDirPath = attachmentsDirPath;
    return config;
}

// A server whose attachments all belong to one text message.
class Fixture {
public:
    // Begins with its first use after each start of the server.
    AttachmentFileStorage* operator->() const {
        // The storage is made a child of the server, so the next call finds it here instead of
        // creating a second one for the same directory.
        auto* storage = server->findChild<AttachmentFileStorage*>();
        return storage ? storage : new AttachmentFileStorage(server.get(), server.get());
    }

    // With the checksum that its content will have.
    qint64 addAttachment(const AttachmentState& state, const QByteArray& content) {
        // Going through the DAO lets a test begin in whatever state it needs, such as Verifying,
        // without the steps that lead there. Only the size and the SHA-1 of the content are
        // recorded; the file itself comes from append() or setContent().
        AttachmentDao* dao = server.engine.storage()->attachmentDao();
        const qint64 attachmentId = dao->nextAttachmentId();
        dao->insertAttachment(
            Attachment(attachmentId, m_textMessageId, m_roomId, state, u"file"_s, content.size(),
                       QCryptographicHash::hash(content, QCryptographicHash::Sha1), {}, 1, 1));
        return attachmentId;
    }
    Attachment attachment(qint64 attachmentId) {
        return server.engine->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
    }
    // Fetches the record anew at each poll. A state that is passed through quickly can be missed,
    // so wait only for one that lasts, such as Ready or Mismatch.
    bool waitForState(qint64 attachmentId, const AttachmentState& state) {
        return waitUntil([&] { return attachment(attachmentId).attachmentState() == state; });
    }

    // Calls operation(receiver, then) and waits for what comes.
    template <class Outcome, class Operation>
    static Outcome outcomeOf(const Operation& operation) {
        // The callback writes into this local through a reference, so the function must not return
        // before the answer has come. On a time-out qFatal ends the process instead.
        std::optional<Outcome> result;
        QObject receiver;
        operation(&receiver, [&result](const Outcome& outcome) { result = outcome; });
        if (!waitUntil([&result] { return result.has_value(); }))
            qFatal("The file storage does not answer.");
        return *result;
    }

    AppendAttachmentChunkError append(qint64 attachmentId, qint64 offset, const QByteArray& data) {
        return outcomeOf<AppendAttachmentChunkError>([&](QObject* receiver, const auto& then) {
            (*this)->appendAttachmentChunk(AppendAttachmentChunkRequest(7, attachmentId, offset, data),
                                           receiver, then);
        });
    }
    // The default length is larger than the short contents used here, so read(id) gives the whole
    // file.
    AttachmentChunkResponse read(qint64 attachmentId, qint64 offset = 0, int length = 1000) {
        return outcomeOf<AttachmentChunkResponse>([&](QObject* receiver, const auto& then) {
            (*this)->attachmentChunk(AttachmentChunkRequest(7, attachmentId, offset, length), false, receiver,
                                     then);
        });
    }
    // Lays down the content in one go, without an append. Tests use it to get a file that is ahead
    // of its record, for example complete while the state is still Uploading.
    bool setContent(qint64 attachmentId, const QByteArray& data) {
        return outcomeOf<bool>([&](QObject* receiver, const auto& then) {
            (*this)->setAttachment(attachmentId, data, receiver, then);
        });
    }

    // The order of the members matters: the path is built from the directory, the server is
    // configured with the path, and the ids below need the running server. Destruction goes the
    // other way, so the server ends before its directory is removed.
    QTemporaryDir directory;
    const QString attachmentsDirPath = directory.filePath(u"attachments"_s);
    ServerFixture server{configWith(attachmentsDirPath), EngineFixture::InFile};

private:
    const qint64 m_userId = server.engine.addUser(u"ann"_s);
    const qint64 m_roomId = server.engine.addRoom(RoomType::Public, {m_userId});
    const qint64 m_textMessageId = server.engine.addTextMessage(m_userId, m_roomId);
};

} // namespace

class AttachmentFileStorageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // The expected paths are written out and not calculated, so that a change in how an id becomes
    // a path fails here; files already on a disk would no longer be found. Each path has 40 hex
    // digits, split into 2, 2 and 36.
    void findsFilesOfEarlierVersions() {
        QCOMPARE(m_files->attachmentFilePathName(1),
                 m_files.attachmentsDirPath + "/3d/a8/9ee273be13437e7ecf760f3fbd4dc0e8d1fe"_L1);
        QCOMPARE(m_files->attachmentFilePathName(300),
                 m_files.attachmentsDirPath + "/8c/70/e25bae9363f6f12aa432ba3270b925ad64f5"_L1);
    }

    void appendsChunks_data() {
        QTest::addColumn<qint64>("offset");
        QTest::addColumn<QByteArray>("chunk");
        QTest::addColumn<QString>("error");
        QTest::addColumn<QByteArray>("content");
        // Each row meets a file that holds "abcdef", 6 of the 10 bytes its record announces. Here
        // 6 + 2 = 8 still fits.
        QTest::newRow("next") << 6ll << "gh"_ba << u"NoError"_s << "abcdefgh"_ba;
        // A chunk may begin inside what is there: the 3 bytes before it stay, "xy" follows, and
        // the old "def" is cut off, not just overwritten in part.
        QTest::newRow("sent again") << 3ll << "xy"_ba << u"NoError"_s << "abcxy"_ba;
        QTest::newRow("last") << 6ll << "ghij"_ba << u"NoError"_s << "abcdefghij"_ba;
        // 6 + 5 = 11 exceeds the 10 announced bytes. The whole chunk is refused; no part of it is
        // written.
        QTest::newRow("too long") << 6ll << "ghijk"_ba << u"ChunkDataTooLongError"_s << "abcdef"_ba;
        QTest::newRow("gap") << 7ll << "h"_ba << u"WrongChunkOffsetError"_s << "abcdef"_ba;
        QTest::newRow("before the file") << -1ll << "x"_ba << u"FileWriteError"_s << "abcdef"_ba;
        // Offset plus length would overflow qint64 here. The answer must still be the wrong
        // offset, as for any other gap.
        QTest::newRow("far behind") << std::numeric_limits<qint64>::max() << "x"_ba
                                    << u"WrongChunkOffsetError"_s << "abcdef"_ba;
    }

    void appendsChunks() {
        QFETCH(qint64, offset);
        QFETCH(QByteArray, chunk);
        const LogCapture log;
        const qint64 attachmentId = m_files.addAttachment(Uploading, "abcdefghij"_ba);
        QCOMPARE(m_files.append(attachmentId, 0, "abcdef"_ba), AppendAttachmentChunkError::NoError);
        // Who looks at a file that is still growing must not stop it.
        QCOMPARE(m_files.read(attachmentId).data(), "abcdef"_ba);
        QTEST(m_files.append(attachmentId, offset, chunk).name(), "error");
        QTEST(m_files.read(attachmentId).data(), "content");
    }

    // The other way round from appendsChunks: the file exists and is read before the first append.
    // Having been opened for reading must not keep the storage from writing to it.
    void continuesAFileThatWasReadFirst() {
        const qint64 attachmentId = m_files.addAttachment(Uploading, "abcdef"_ba);
        QVERIFY(m_files.setContent(attachmentId, "abc"_ba));
        QCOMPARE(m_files.read(attachmentId).data(), "abc"_ba);
        QCOMPARE(m_files.append(attachmentId, 3, "def"_ba), AppendAttachmentChunkError::NoError);
        QCOMPARE(m_files.read(attachmentId).data(), "abcdef"_ba);
    }

    void readsWhatThereIs_data() {
        QTest::addColumn<qint64>("offset");
        QTest::addColumn<int>("length");
        QTest::addColumn<int>("readLength"); // -1: fails
        QTest::newRow("piece") << 3ll << 5 << 5;
        // The file has 9'000'000 bytes, so only 10 of the 100 are left at this offset. Beginning
        // behind the end, as in the next row, is no error but gives nothing.
        QTest::newRow("end") << 8'999'990ll << 100 << 10;
        QTest::newRow("behind the end") << 9'000'001ll << 100 << 0;
        // The file has more than 8'380'000 bytes, so it is the limit for one answer that cuts this
        // read and not the end of the file.
        QTest::newRow("more than a frame carries") << 0ll << std::numeric_limits<int>::max() << 8'380'000;
        QTest::newRow("negative length") << 0ll << -1 << -1;
        QTest::newRow("negative offset") << -1ll << 5 << -1;
    }

    void readsWhatThereIs() {
        QFETCH(qint64, offset);
        QFETCH(int, length);
        const LogCapture log;
        // The record announces 0 bytes while the file gets 9'000'000, so the expected lengths can
        // only come from the file itself.
        const qint64 attachmentId = m_files.addAttachment(Ready, QByteArray());
        QVERIFY(m_files.setContent(attachmentId, QByteArray(9'000'000, 'x')));
        const AttachmentChunkResponse response = m_files.read(attachmentId, offset, length);
        // The offset comes back as it was asked for, even when the read fails.
        QCOMPARE(response.offset(), offset);
        const bool isFailed = response.error().hasError();
        QCOMPARE(response.error().errorText(), isFailed ? u"Cannot read attachment chunk"_s : QString());
        QTEST(isFailed ? -1 : int(response.data().size()), "readLength");
    }

    void verifiesUploadedFiles() {
        const LogCapture log;
        const qint64 good = m_files.addAttachment(Uploading, "abc"_ba);
        // Gets "abd" below: as long as the announced "abc", so only the checksum can tell the
        // difference.
        const qint64 damaged = m_files.addAttachment(Uploading, "abc"_ba);
        // With a size of 0 the empty chunk is already the last one. It has to start the
        // verification like any other last chunk, or the attachment would stay in Uploading.
        const qint64 empty = m_files.addAttachment(Uploading, ""_ba);
        m_files.append(good, 0, "abc"_ba);
        m_files.append(damaged, 0, "abd"_ba);
        m_files.append(empty, 0, ""_ba);
        QVERIFY(m_files.waitForState(good, Ready));
        QVERIFY(m_files.waitForState(damaged, Mismatch));
        QVERIFY(m_files.waitForState(empty, Ready));
    }

    // All of them are there before the first one is written.
    void keepsTheOrderOfChunks() {
        // The six requests are made without returning to the event loop. Offsets 0 to 4 fill the 5
        // announced bytes; the sixth request starts at 0 again, which during an upload would
        // truncate the file as in the row "sent again".
        const qint64 attachmentId = m_files.addAttachment(Uploading, "abcde"_ba);
        QStringList errors;
        QObject receiver;
        const auto append = [&](qint64 offset, const QByteArray& data) {
            m_files->appendAttachmentChunk(
                AppendAttachmentChunkRequest(7, attachmentId, offset, data), &receiver,
                [&](const AppendAttachmentChunkError& error) { errors.append(error.name()); });
        };
        for (int i = 0; i < 5; ++i)
            append(i, "abcde"_ba.sliced(i, 1));
        append(0, "x"_ba); // would cut a complete file
        QVERIFY(waitUntil([&] { return errors.size() == 6; }));
        // The list is compared unsorted: the answers, too, must come in the order of the requests.
        // The sixth is refused because the fifth completed the file.
        QCOMPARE(errors, QStringList(5, u"NoError"_s) << u"WrongAttachmentStateError"_s);
        QVERIFY(m_files.waitForState(attachmentId, Ready));
        QCOMPARE(m_files.read(attachmentId).data(), "abcde"_ba);
    }

    void refusesOnlyWhatIsTooMuch() {
        const LogCapture log;
        // In the state Initial no chunk is accepted, so the requests cost memory while they wait
        // but never reach the disk.
        const qint64 attachmentId = m_files.addAttachment(AttachmentState::Initial, "abc"_ba);
        const QByteArray chunk(70'000'000, 'x');
        QStringList errors;
        QObject receiver;
        // Two waiting chunks make 140'000'000 bytes and are let through to the check of the state.
        // The third would make 210'000'000 and is refused before that, which shows as
        // UnknownError.
        for (int i = 0; i < 3; ++i)
            m_files->appendAttachmentChunk(AppendAttachmentChunkRequest(7, attachmentId, 0, chunk), &receiver,
                                           [&errors, i](const AppendAttachmentChunkError& error) {
                                               errors.append(u"%1 %2"_s.arg(i).arg(error.name()));
                                           });
        QVERIFY(waitUntil([&] { return errors.size() == 3; }));
        // The refusal of the third may overtake the other answers. The index in front of each text
        // makes the sorted order definite.
        errors.sort();
        QCOMPARE(errors, QStringList({u"0 WrongAttachmentStateError"_s, u"1 WrongAttachmentStateError"_s,
                                      u"2 UnknownError"_s}));
        // Their bytes don't count any more.
        QVERIFY(QTest::qWaitFor([&] {
            // Repeated because the bytes may still be counted for a moment after the answers have
            // come. WrongAttachmentStateError is what ends the wait: the chunk has passed the
            // limit again.
            return m_files.append(attachmentId, 0, chunk) != AppendAttachmentChunkError::UnknownError;
        }));
    }

    void keepsFewFilesOpen() {
        // Linux lists the open descriptors of the process here, as links. Those to sockets and
        // pipes have no target in the file system, and QDir leaves them out without the System
        // filter. The descriptor that the listing itself needs is counted both times.
        const QDir descriptors(u"/proc/self/fd"_s);
        const auto openFileCount = [&] {
            return descriptors.entryList(QDir::AllEntries | QDir::System | QDir::NoDotAndDotDot).size();
        };
        const qsizetype countBefore = openFileCount();
        QList<qint64> attachmentIds;
        for (int i = 0; i < 100; ++i) {
            attachmentIds.append(m_files.addAttachment(Uploading, "ab"_ba));
            m_files.append(attachmentIds.constLast(), 0, "a"_ba);
        }
        // The 100 uploads are all unfinished, yet the storage may not hold a descriptor for each.
        // The first file, likely to be closed by now, must be opened again and continued at offset
        // 1.
        QVERIFY(openFileCount() <= countBefore + 64);
        QCOMPARE(m_files.append(attachmentIds.constFirst(), 1, "b"_ba), AppendAttachmentChunkError::NoError);
        QCOMPARE(m_files.read(attachmentIds.constFirst()).data(), "ab"_ba);
    }

    void deletesFilesWithTheirAttachments() {
        Fixture files;
        const qint64 attachmentId = files.addAttachment(Ready, "abc"_ba);
        const qint64 replacedId = files.addAttachment(Ready, "abc"_ba);
        QVERIFY(files.setContent(attachmentId, "abc"_ba));
        QVERIFY(files.setContent(replacedId, "abc"_ba));

        AttachmentEngine* engine = files.server.engine->attachmentEngine();
        // Taken before the deletion, as the record can't be looked up afterwards.
        const Attachment replaced = files.attachment(replacedId);
        engine->deleteAttachmentByAttachmentId(replacedId);
        // Happens in the same turn as the deletion, before EngineEventHandler's timer can fire.
        // When it does, the record is stored again and the file has to stay.
        engine->createAttachment(replaced, false);
        engine->deleteAttachmentByAttachmentId(attachmentId);
        // Once this file is gone, the turn that handled both deletions has run, so the following
        // read really shows that the other file was spared.
        QVERIFY(QTest::qWaitFor([&] { return !QFile::exists(files->attachmentFilePathName(attachmentId)); }));
        QCOMPARE(files.read(replacedId).data(), "abc"_ba);

        // With its thumbnail, and also when the server ends at once.
        QVERIFY(Fixture::outcomeOf<bool>([&](QObject* receiver, const auto& then) {
            files->setAttachmentThumbnail(replacedId, "thumbnail"_ba, receiver, then);
        }));
        engine->deleteAttachmentByAttachmentId(replacedId);
        // No event loop runs between the deletion and this, so the timer has not fired and the
        // handler's destructor must do the work. The directory itself has to vanish, which it
        // can't with a file, a thumbnail or a subfolder left in it.
        files.server.stop();
        QVERIFY(!QDir(files.attachmentsDirPath).exists());
    }

    // Not only when the event loop goes on: the program may be quitting.
    void deletesTheFilesOfAClearedHistoryAtOnce() {
        Fixture files;
        const qint64 attachmentId = files.addAttachment(Ready, "abc"_ba);
        QVERIFY(files.setContent(attachmentId, "abc"_ba));
        const QString path = files->attachmentFilePathName(attachmentId);
        files.server.engine->roomEngine()->clearChatHistory(files.attachment(attachmentId).roomId(),
                                                            TimeRange(0, 2000));
        // Sleeps instead of using qWaitFor, which would process events and so let a timer do the
        // deletion. It gives up after 1000 times 10 ms, about 10 seconds.
        for (int i = 0; i < 1000 && QFile::exists(path); ++i)
            QTest::qSleep(10);
        QVERIFY(!QFile::exists(path));
    }

    void deletesTheFilesOfALargeRoom() {
        Fixture files;
        const qint64 attachmentId = files.addAttachment(Ready, "abc"_ba);
        QVERIFY(files.setContent(attachmentId, "abc"_ba));
        EngineFixture& engine = files.server.engine;
        const qint64 roomId = files.attachment(attachmentId).roomId();
        const qint64 ben = engine.addUser(u"ben"_s);
        // Enough messages to make the room a large one, whose records are still stored for a while
        // after the deletion. The handler must then go by the missing room, or it would take the
        // attachment for a kept one.
        for (int i = 0; i < 600; ++i)
            engine.addTextMessage(ben, roomId);
        engine->roomEngine()->deleteRoomByRoomId(roomId);
        QVERIFY(QTest::qWaitFor([&] { return !QFile::exists(files->attachmentFilePathName(attachmentId)); }));
    }

    void goesOnAfterARestart() {
        Fixture files;
        // Three ways to be caught by the end of the server: a verification that didn't finish, a
        // file that is complete though its state still says Uploading, and chunks that are still
        // queued.
        const qint64 interrupted = files.addAttachment(Verifying, "abc"_ba);
        const qint64 complete = files.addAttachment(Uploading, "abc"_ba);
        const qint64 waiting = files.addAttachment(Uploading, "abc"_ba);
        for (const qint64 attachmentId : {interrupted, complete})
            QVERIFY(files.setContent(attachmentId, "abc"_ba));
        // A child of the storage, so it is destroyed together with it. The callbacks of the queued
        // chunks must not run after that.
        auto* receiver = new QObject(files.operator->());
        const QPointer<QObject> guard(receiver);
        for (int i = 0; i < 3; ++i)
            files->appendAttachmentChunk(
                AppendAttachmentChunkRequest(7, waiting, i, "abc"_ba.sliced(i, 1)), receiver,
                [](const AppendAttachmentChunkError&) { QFAIL("The server has ended."); });
        files.server.restart();
        QVERIFY(guard.isNull());
        files->attachmentFilePathName(interrupted); // the storage begins with its first use
        QVERIFY(files.waitForState(interrupted, Ready));
        QVERIFY(files.waitForState(complete, Ready)); // its sender has nothing left to send
        // The first chunk may have been written before the end, but none of the later ones.
        // Sending from offset 0 again fits both cases, as it can't leave a gap.
        QVERIFY(files.read(waiting).data().size() <= 1);
        QCOMPARE(files.append(waiting, 0, "abc"_ba), AppendAttachmentChunkError::NoError);
        QVERIFY(files.waitForState(waiting, Ready));
    }

    void readsAFileOnceHoweverOftenItsStateIsLost() {
        Fixture files;
        files->attachmentFilePathName(0); // the storage begins with its first use
        const qint64 attachmentId = files.addAttachment(Verifying, "abc"_ba);
        QVERIFY(files.setContent(attachmentId, "abc"_ba));
        // The new storage finds the attachment in Verifying and begins to calculate its checksum.
        // The loop below then takes that state away while the calculation may still be running.
        files.server.restart();
        AttachmentFileStorage* storage = files.operator->();
        for (int i = 0; i < 3; ++i) {
            {
                // With its signals blocked the engine can't tell the storage about the change. The
                // storage learns of it only from announcedChangesLost, on which it looks at the
                // records again.
                const QSignalBlocker blocker(files.server.engine.get());
                files.server.engine->attachmentEngine()->updateAttachmentState(attachmentId, Uploading);
            }
            Q_EMIT files.server.engine.get()->announcedChangesLost();
            // Delivers only the calls queued for the storage. A full turn of the event loop could
            // also let the calculation end, and there would be nothing left to count.
            QCoreApplication::sendPostedEvents(storage, QEvent::MetaCall);
        }
        QCOMPARE(storage->findChildren<FileHashCalculator*>().size(), 1);
        QVERIFY(files.waitForState(attachmentId, Ready));
    }

    void goesOnAfterAFullDisk() {
        Fixture files;
        files->attachmentFilePathName(0); // the storage begins with its first use
        const qint64 interrupted = files.addAttachment(Verifying, "abc"_ba);
        const qint64 complete = files.addAttachment(Uploading, "abc"_ba);
        for (const qint64 attachmentId : {interrupted, complete})
            QVERIFY(files.setContent(attachmentId, "abc"_ba));
        {
            LogCapture log;
            const FullDiskFixture disk(files.server.engine, {u"ATTACHMENT"_s});
            // Restarted while the disk is full, so the new storage fails on both records: one
            // can't enter Verifying, the other can't leave it.
            files.server.restart();
            files->attachmentFilePathName(interrupted);
            QStringList failures; // to begin with one file, and to end with the other
            QVERIFY(waitUntil([&] {
                failures += log.take().filter(u"std::exception"_s);
                return failures.size() == 2;
            }));
        }
        // The disk has room again since the end of the scope above, and only now is the storage
        // told to look again. Sent any earlier, the signal would run into the same failure.
        Q_EMIT files.server.engine.get()->announcedChangesLost();
        QVERIFY(files.waitForState(interrupted, Ready));
        QVERIFY(files.waitForState(complete, Ready));
    }

    void noChunkWaitsForOneThatFailed() {
        Fixture files;
        const LogCapture log;
        const qint64 attachmentId = files.addAttachment(Uploading, "abc"_ba);
        files->attachmentFilePathName(attachmentId); // the storage begins with its first use
        {
            const UnreadableTable table(files.server.engine, u"ATTACHMENT"_s);
            // The database can't be read only within this scope. The failed chunk wrote nothing
            // and must leave the queue, or the next one, again at offset 0, would never be
            // answered.
            QCOMPARE(files.append(attachmentId, 0, "a"_ba), AppendAttachmentChunkError::UnknownError);
        }
        QCOMPARE(files.append(attachmentId, 0, "a"_ba), AppendAttachmentChunkError::NoError);
    }

private:
    // Shared by the tests that leave the server running. Those that need a file add an attachment
    // of their own, so they don't meet each other's content.
    Fixture m_files;
};

REGISTER_TEST(AttachmentFileStorageTest)
#include "AttachmentFileStorageTest.moc"
