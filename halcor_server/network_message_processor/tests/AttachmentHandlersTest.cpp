/*
 * Tests the attachment requests from creation to upload, renaming, thumbnails and deletion. The
 * tests send requests as ann, bob or carol through the fixture and then look into the engine to
 * see what was really stored. Messages are mostly created directly in the engine, so that only the
 * attachment handlers are under test. The fixture is a member and no test resets it, so what one
 * test creates is still there for the next.
 */
#include "AttachmentEngine.h"
#include "AttachmentSet.h"
#include "HandlerFixture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "attachment/AttachmentIdToLastModifiedRequest.h"
#include "attachment/AttachmentIdToLastModifiedResponse.h"
#include "attachment/AttachmentsRequest.h"
#include "attachment/AttachmentsResponse.h"
#include "attachment/create/CreateAttachmentRequest.h"
#include "attachment/create/CreateAttachmentResponse.h"
#include "attachment/delete/DeleteAttachmentRequest.h"
#include "attachment/thumbnail/AttachmentThumbnailRequest.h"
#include "attachment/thumbnail/AttachmentThumbnailResponse.h"
#include "attachment/thumbnail/SetAttachmentThumbnailRequest.h"
#include "attachment/update/RenameAttachmentRequest.h"
#include "attachment/update/SetAttachmentFileChecksumRequest.h"
#include "attachment/update/UpdateAttachmentStateRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"
#include "attachment/upload/AttachmentFileInfoRequest.h"
#include "attachment/upload/AttachmentFileInfoResponse.h"

#include <QTemporaryDir>

#include <limits>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace {

// A function, because the fixture is initialised in the class body, where no statements can fill
// in a config.
HalcorServerConfig configWith(const QString& attachmentsDirPath) {
    HalcorServerConfig config;
    config.attachmentsDirPath = attachmentsDirPath;
    return config;
}

} // namespace

// Ann and bob share a room, which carol cannot see.
class AttachmentHandlersTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Must stay the first test: Qt Test runs the slots in their order, and the first check needs a
    // room where ann has no message yet.
    void createsAttachments() {
        const LogCapture log;
        // The id -1 asks for the sender's last message in the room. There is none, so no
        // attachment is made.
        QVERIFY(createAttachment(-1).isNull());
        const qint64 first = m_server.engine.addTextMessage(m_ann, m_roomId);
        const qint64 last = m_server.engine.addTextMessage(m_ann, m_roomId);
        // Bob's message is the newest in the room. It shows that -1 means ann's own last message
        // and not simply the last one.
        m_server.engine.addTextMessage(m_bob, m_roomId);
        QCOMPARE(createAttachment(first).textMessageId(), first);
        const Attachment attachment = createAttachment(-1);
        QCOMPARE(attachment.textMessageId(), last);
        QCOMPARE(attachment.fileName(), u"file"_s);
        QCOMPARE(attachment.fileSize(), 3);
        QCOMPARE(attachment.attachmentState(), AttachmentState::Initial);
        // Bob hasn't read the message, and the attachment must not make him a reader.
        QCOMPARE(readers(last), QList<qint64>({m_ann}));
    }

    // An empty message lives only through its attachments, while one with text outlives them.
    // Hence one message of each kind.
    void deletesAMessageWithItsLastAttachment() {
        const qint64 silent = createMessage(QString());
        const qint64 telling = createMessage(u"Look!"_s);
        const qint64 first = createAttachment(silent).attachmentId();
        const qint64 second = createAttachment(silent).attachmentId();
        const qint64 third = createAttachment(telling).attachmentId();
        const auto remove = [this](qint64 attachmentId) {
            return m_server.errorOf<DeleteAttachmentResponse>(DeleteAttachmentRequest(7, attachmentId),
                                                              m_ann);
        };
        QCOMPARE(remove(first), QString());
        // The second attachment still holds the message.
        QVERIFY(hasMessage(silent));
        QCOMPARE(remove(second), QString());
        // With the last attachment gone, nothing is left to show, so the message goes too.
        QVERIFY(!hasMessage(silent));
        QCOMPARE(remove(third), QString());
        QVERIFY(hasMessage(telling));
        // Deleting twice is an error that names the id, unlike a request that is silently
        // accepted.
        QCOMPARE(remove(third), u"Attachment not found by attachmentId=%1."_s.arg(third));
    }

    void renames() {
        const qint64 attachmentId = createAttachment(createMessage(u"text"_s)).attachmentId();
        const auto rename = [&](const QString& name) {
            return m_server.errorOf<RenameAttachmentResponse>(RenameAttachmentRequest(7, attachmentId, name),
                                                              m_ann);
        };
        // Spaces around the name are accepted and cut off, as the last check shows.
        QCOMPARE(rename(u"  new name "_s), QString());
        // Nothing is left of this name after trimming, so it counts as empty.
        QCOMPARE(rename(u" \t"_s), u"Attachment filename cannot be empty"_s);
        QCOMPARE(rename(QString(2'000'000, u'x')), u"Attachment filename is too long"_s);
        // Also proves that the two refused names changed nothing.
        QCOMPARE(attachment(attachmentId).fileName(), u"new name"_s);
    }

    // The order of the steps is the test: each one depends on the state that the one before has
    // left. It goes through a failure on purpose, to show that an upload can begin again.
    void leadsAnUploadThroughItsStates() {
        const LogCapture log;
        const qint64 attachmentId = createAttachment(createMessage(u"text"_s)).attachmentId();
        // Reads the state from the engine each time, since the answers don't carry it.
        const auto state = [&] { return attachment(attachmentId).attachmentState().name(); };
        const auto append = [&](qint64 offset, const QByteArray& data) {
            return m_server
                .ask<AppendAttachmentChunkResponse>(
                    AppendAttachmentChunkRequest(7, attachmentId, offset, data), m_ann)
                .chunkError()
                .name();
        };
        const auto setChecksum = [&] {
            return m_server.errorOf<SetAttachmentFileChecksumResponse>(
                SetAttachmentFileChecksumRequest(
                    7, attachmentId, QByteArray::fromHex("a9993e364706816aba3e25717850c26c9cd0d89d")),
                m_ann);
        };
        const auto setState = [&](const AttachmentState& newState) {
            return m_server.errorOf<UpdateAttachmentStateResponse>(
                UpdateAttachmentStateRequest(7, attachmentId, newState), m_ann);
        };
        // No data is taken before the checksum is set, and the refusal leaves the state as it was.
        QCOMPARE(append(0, "abc"_ba), u"WrongAttachmentStateError"_s);
        QCOMPARE(state(), u"Initial"_s);
        QCOMPARE(setChecksum(), QString());
        // Nothing is uploaded yet, so the only right offset is 0. Unlike the refusal before, this
        // one ends the upload as failed.
        QCOMPARE(append(1, "bc"_ba), u"WrongChunkOffsetError"_s);
        QCOMPARE(state(), u"UploadFromClientToServerFailed"_s);
        // The checksum stays after the failure and can't be replaced.
        QCOMPARE(setChecksum(), u"Attachment already has checksum"_s);
        // This is how a client starts again after a failure; the checksum needn't be sent a second
        // time.
        QCOMPARE(setState(AttachmentState::UploadFromClientToServerInProgress), QString());
        // The refused chunk has left no bytes behind, so the upload begins at 0. Two bytes later
        // the next offset is 2, and the third byte completes the declared size of 3.
        QCOMPARE(append(0, "ab"_ba), u"NoError"_s);
        QCOMPARE(append(2, "c"_ba), u"NoError"_s);
        // The last step may finish after the answer to the chunk, so the test waits for the state
        // instead of reading it once.
        QTRY_COMPARE(state(), u"ReadyForDownloadFromServerToClient"_s);
        // A finished attachment can't be sent back to an earlier state.
        QCOMPARE(setState(AttachmentState::Initial), u"AttachmentState is in it's final state."_s);
    }

    void keepsThumbnails() {
        const LogCapture log;
        const qint64 attachmentId = createAttachment(createMessage(u"text"_s)).attachmentId();
        // Bob asks for what ann has set, so this also tests that other members of the room can
        // read it.
        const auto thumbnail = [&] {
            return m_server.ask<AttachmentThumbnailResponse>(AttachmentThumbnailRequest(7, attachmentId),
                                                             m_bob);
        };
        QCOMPARE(thumbnail().error().errorText(), u"Cannot read attachment thumbnail"_s);
        const auto setThumbnail = [this](qint64 id, const QByteArray& image) {
            return m_server.errorOf<SetAttachmentThumbnailResponse>(
                SetAttachmentThumbnailRequest(7, id, image), m_ann);
        };
        // No frame could bring this one back.
        QCOMPARE(setThumbnail(attachmentId, QByteArray(8'380'001, 'x')), QString());
        QVERIFY(!attachment(attachmentId).properties().hasThumbnail());
        // The id 99 stands for an attachment that this test didn't create. It gets the same answer
        // as the real one, so the answer alone doesn't prove that something was stored.
        for (const qint64 id : {attachmentId, qint64(99)})
            QCOMPARE(setThumbnail(id, "image"_ba), QString());
        QVERIFY(!thumbnail().error().hasError());
        QCOMPARE(thumbnail().thumbnailImageData(), "image"_ba);
        // The mark in the properties must agree with the stored image, because clients can see
        // from it whether asking is worthwhile.
        QVERIFY(attachment(attachmentId).properties().hasThumbnail());
    }

    // Each question is asked twice, as bob and as carol. Bob's result proves that the data is
    // there, so carol's can only come from her not being in the room.
    void tellsStrangersNothing() {
        const LogCapture log;
        const qint64 attachmentId = createAttachment(createMessage(u"text"_s)).attachmentId();
        // Needed only because chunks are refused without a checksum. Its value doesn't matter: two
        // of three bytes arrive, so the upload isn't completed.
        m_server.ask<SetAttachmentFileChecksumResponse>(
            SetAttachmentFileChecksumRequest(7, attachmentId, "sum"_ba), m_ann);
        m_server.ask<AppendAttachmentChunkResponse>(AppendAttachmentChunkRequest(7, attachmentId, 0, "ab"_ba),
                                                    m_ann);
        const auto uploadedSize = [&](qint64 userId) {
            const auto response =
                m_server.ask<AttachmentFileInfoResponse>(AttachmentFileInfoRequest(7, attachmentId), userId);
            // The value -1 can't be confused with a real size, not even with that of an empty
            // file.
            return response.isFileExistOnServer() ? response.uploadedPartSize() : -1;
        };
        QCOMPARE(uploadedSize(m_bob), 2);
        // Carol is told that there is no file, not that she may not see it.
        QCOMPARE(uploadedSize(m_carol), -1);

        const auto isListed = [&](qint64 userId) {
            // The range covers all ids from 0 up, so an attachment can't be missing from the list
            // because of its id.
            const EntityIdRange all(0, std::numeric_limits<qint64>::max());
            return m_server
                .ask<AttachmentIdToLastModifiedResponse>(AttachmentIdToLastModifiedRequest(7, m_roomId, all),
                                                         userId)
                .attachmentIdToLastModifiedMap()
                .entityIds()
                .contains(attachmentId);
        };
        QVERIFY(isListed(m_bob));
        QVERIFY(!isListed(m_carol));
    }

private:
    // Goes through the request as ann, so it tests the handler as well. The size of 3 is what the
    // upload tests have to fill.
    Attachment createAttachment(qint64 textMessageId) {
        return m_server
            .ask<CreateAttachmentResponse>(CreateAttachmentRequest(7, m_roomId, textMessageId, u"file"_s, 3),
                                           m_ann)
            .attachment();
    }
    // An empty text makes a message that depends on its attachments.
    qint64 createMessage(const QString& text) {
        return m_server.engine->textMessageEngine()->createTextMessage(
            m_ann, m_roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain, text, {});
    }
    // Gives a null message when it was deleted, which hasMessage() relies on.
    TextMessage message(qint64 textMessageId) {
        return m_server.engine->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
    }
    bool hasMessage(qint64 textMessageId) { return !message(textMessageId).isNull(); }
    QList<qint64> readers(qint64 textMessageId) {
        return message(textMessageId).properties().textMessageReadTimestamps().userIds();
    }
    Attachment attachment(qint64 attachmentId) {
        return m_server.engine->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
    }

    // Must stand before the server: members are initialised in this order and destroyed in the
    // reverse one, so the directory is there before the server needs it and is removed only after
    // the server has gone.
    QTemporaryDir m_directory;
    HandlerFixture m_server{configWith(m_directory.filePath(u"attachments"_s))};
    const qint64 m_ann = m_server.engine.addUser(u"ann"_s);
    const qint64 m_bob = m_server.engine.addUser(u"bob"_s);
    const qint64 m_carol = m_server.engine.addUser(u"carol"_s);
    // Declared after the users, whose ids it needs. Carol is left out on purpose, as the stranger
    // of the tests.
    const qint64 m_roomId = m_server.engine.addRoom(RoomType::Public, {m_ann, m_bob});
};

REGISTER_TEST(AttachmentHandlersTest)
#include "AttachmentHandlersTest.moc"
