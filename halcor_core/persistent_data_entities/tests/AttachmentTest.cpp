/*
 * Checks attachments, their properties and the upload and download tasks through their printed
 * text, their bytes and the lines they log. Where a number is turned into a state, a LogCapture is
 * set up first, because an unexpected number shows both in the result and in the log.
 */
#include "Attachment.h"
#include "AttachmentDownloadTask.h"
#include "AttachmentUploadTask.h"

#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class AttachmentTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Changing the copy must leave the original as it was, which its full text proves for the
    // printed fields. File name and state do not count for isEqualByDatabaseKeys, but the text
    // message id does.
    void copiesChangeApart() {
        AttachmentProperties properties;
        properties.setHasThumbnail(true);
        // Distinct numbers from 1 to 6 make a mix-up of constructor arguments show in the text.
        const Attachment attachment(1, 2, 3, AttachmentState::Initial, u"a.txt"_s, 4, "\xde\xad"_ba,
                                    properties, 5, 6);
        Attachment changed = attachment;
        changed.setFileName(u"b.txt"_s);
        changed.setAttachmentState(AttachmentState::ReadyForDownloadFromServerToClient);
        QVERIFY(Attachment::isEqualByDatabaseKeys(attachment, changed));
        QCOMPARE(attachment.toString(),
                 u"QString Attachment[m_attachmentId=1, m_textMessageId=2, m_roomId=3, "
                 "m_attachmentState.name()=Initial, m_fileName=a.txt, m_fileSize=4, "
                 "QString(m_fileChecksum.toHex())=dead, "
                 "m_properties=QString AttachmentProperties[m_hasThumbnail=true], m_createdUtcMillis=5, "
                 "m_lastModifiedUtcMillis=6]"_s);
        changed.setTextMessageId(9);
        QVERIFY(!Attachment::isEqualByDatabaseKeys(attachment, changed));
        QCOMPARE(Attachment().attachmentState().name(), u"UploadFromClientToServerInProgress"_s);
    }

    void propertyBytes() {
        AttachmentProperties properties;
        properties.setHasThumbnail(true);
        QCOMPARE(properties.toByteArray(), "\x04\x01\x00\x18\x02\x00\x00\x00\x01\x01"_ba);
        QVERIFY(AttachmentProperties::fromByteArray(properties.toByteArray()).hasThumbnail());
        // Empty bytes give properties with the flag off.
        QVERIFY(!AttachmentProperties::fromByteArray(QByteArray()).hasThumbnail());
    }

    void numbersBetweenTheStates() {
        LogCapture log;
        // 6 belongs to no state, so the result is Initial and the number is logged.
        QCOMPARE(AttachmentState::fromInt(6), AttachmentState(AttachmentState::Initial));
        QCOMPARE(log.take(), QStringList(u"Unexpected intValue: 6"_s));
    }

    void transferTasks() {
        LogCapture log;
        // The same 3 goes to both state types, yet one line is logged: it is an expected number
        // for just one of them.
        const AttachmentUploadTask upload(5, u"/a"_s, AttachmentUploadTaskState::fromInt(3));
        const AttachmentDownloadTask download(5, u"/a"_s, AttachmentDownloadTaskState::fromInt(3));
        QCOMPARE(log.take(), QStringList(u"Unexpected value: 3"_s));
        QCOMPARE(upload.toString(), u"QString AttachmentUploadTask[m_attachmentId=5, m_filePathName=/a, "
                                    "m_state.name()=Active]"_s);
        QCOMPARE(download.toString(), u"QString AttachmentDownloadTask[m_attachmentId=5, m_filePathName=/a, "
                                      "m_state.name()=Completed]"_s);
        QCOMPARE(AttachmentUploadTask().toString(), u"QString AttachmentUploadTask[Null]"_s);
    }
};

REGISTER_TEST(AttachmentTest)

#include "AttachmentTest.moc"
