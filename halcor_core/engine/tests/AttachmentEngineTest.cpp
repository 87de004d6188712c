/*
 * Checks that attachments stay consistent with their messages and rooms, and which events each
 * change brings. Every test starts from a new engine with one user, two rooms and three messages,
 * made by init(). Results are compared twice: as the lines of the event log, which take() empties
 * each time, and as what the engine returns afterwards.
 */
#include "AttachmentEngine.h"
#include "AttachmentDownloadTask.h"
#include "AttachmentDownloadTaskEngine.h"
#include "AttachmentSet.h"
#include "AttachmentUploadTask.h"
#include "AttachmentUploadTaskEngine.h"
#include "ContentEventLog.h"
#include "EngineFixture.h"
#include "EntityIdRange.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

class AttachmentEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() {
        m_engine = std::make_unique<EngineFixture>();
        const qint64 user = m_engine->addUser(u"ann"_s);
        m_room = m_engine->addRoom(RoomType::Public, {user});
        m_otherRoom = m_engine->addRoom(RoomType::Public, {user});
        // Messages get the ids 1 to 3 in this order, and the tests count on it: 1 and 2 are in
        // m_room, 3 is in m_otherRoom.
        m_engine->addTextMessage(user, m_room);
        m_engine->addTextMessage(user, m_room, 1);
        m_engine->addTextMessage(user, m_otherRoom);
        m_attachments = m_engine->get()->attachmentEngine();
        // Connected last, so that the events of the users, rooms and messages above are not in it.
        m_events = std::make_unique<ContentEventLog>(m_engine->get());
    }

    void cleanup() {
        // The reverse order of init(): the log goes before the engine it listens to.
        m_events.reset();
        m_engine.reset();
    }

    void aNewAttachmentIsInTheRoomOfItsMessage() {
        const Attachment attachment = m_attachments->createAttachment(3, u"a.txt"_s, 5);
        QCOMPARE(m_events->take(), QStringList(u"file 1 of 3 created"_s));
        QCOMPARE(m_attachments->findAttachmentByAttachmentId(1).toString(), attachment.toString());
        // No room was passed in; it is derived from message 3.
        QCOMPARE(attachment.roomId(), m_otherRoom);
        QVERIFY(attachment.attachmentState() == AttachmentState::Initial);
        QCOMPARE(attachment.fileName(), u"a.txt"_s);
        QCOMPARE(attachment.fileSize(), 5);
        QVERIFY(attachment.createdUtcMillis() > 0);
        QCOMPARE(attachment.lastModifiedUtcMillis(), attachment.createdUtcMillis());
    }

    // Nine calls break one rule each and must leave nine log lines in the same order. The checks
    // at the end make sure that none of them announced or stored anything.
    void refusesWhatDoesNotFit() {
        m_engine->addAttachment(1);
        LogCapture log;
        QVERIFY(m_attachments->createAttachment(99, u"a"_s, 5).isNull());
        m_attachments->createAttachment(attachment(1, 1, m_room), true);
        m_attachments->createAttachment(attachment(2, 99, m_room), true);
        // Message 1 exists, but it is in m_room, so the room given here contradicts it.
        m_attachments->createAttachment(attachment(2, 1, m_otherRoom), true);
        m_attachments->updateAttachment(attachment(2, 1, m_room));
        m_attachments->updateAttachmentState(2, AttachmentState::Initial);
        m_attachments->deleteAttachmentByAttachmentId(2);
        m_attachments->moveAttachmentToAnotherTextMessage(2, 1);
        // Here the attachment exists and the message doesn't; in the call before it is the other
        // way round.
        m_attachments->moveAttachmentToAnotherTextMessage(1, 99);
        QCOMPARE(log.take(), QStringList({
                                 u"TextMessage not found by textMessageId= 99"_s,
                                 u"Attachment already exists with attachmentId= 1"_s,
                                 u"\"TextMessage not found by textMessageId=99.\""_s,
                                 u"attachment.roomId() != textMessage.roomId()"_s,
                                 u"Attachment not found by attachmentId= 2"_s,
                                 u"Attachment not found by attachmentId= 2"_s,
                                 u"Attachment not found by attachmentId= 2"_s,
                                 u"\"Attachment not found by attachmentId=2.\""_s,
                                 u"\"TextMessage not found by textMessageId=99.\""_s,
                             }));
        QVERIFY(m_events->take().isEmpty());
        // Just the attachment added at the start.
        QCOMPARE(m_attachments->attachmentCount(), 1);
    }

    void changesOfStateAndMessage() {
        m_engine->addAttachment(1);
        const auto stored = [this] { return m_attachments->findAttachmentByAttachmentId(1); };
        // Setting the state it already has is no change: no event comes, and the time of
        // modification stays at 1000.
        m_attachments->updateAttachmentState(1, stored().attachmentState());
        QVERIFY(m_events->take().isEmpty());
        QCOMPARE(stored().lastModifiedUtcMillis(), 1000);

        m_attachments->updateAttachmentState(1, AttachmentState::Initial);
        QCOMPARE(m_events->take(), QStringList(u"file 1 of 1 updated, was file 1 of 1"_s));
        QVERIFY(stored().attachmentState() == AttachmentState::Initial);
        QVERIFY(stored().lastModifiedUtcMillis() > 1000);

        // Message 3 is in the other room, so the attachment's room has to follow, while its name
        // and time of creation stay.
        m_attachments->moveAttachmentToAnotherTextMessage(1, 3);
        QCOMPARE(m_events->take(), QStringList(u"file 1 of 3 updated, was file 1 of 1"_s));
        QCOMPARE(stored().roomId(), m_otherRoom);
        QCOMPARE(stored().fileName(), u"file"_s);
        QCOMPARE(stored().createdUtcMillis(), 1000);

        // Attachment 1 is at message 3 by now and comes in for message 2. The events expected are
        // a deletion and a creation, not an update. Attachment 7 is unknown so far and is reported
        // as created elsewhere.
        m_attachments->createOrUpdateAttachments(
            AttachmentSet({attachment(1, 2, m_room), attachment(7, 1, m_room)}));
        QCOMPARE(m_events->take(), QStringList({u"file 1 of 3 deleted"_s, u"file 1 of 2 created"_s,
                                                u"file 7 of 1 created elsewhere"_s}));
    }

    void deletionTakesTheTasksInSilence() {
        // The attachments get the ids 1 to 4 in this order. So 1, 2 and 3 are in m_room, and 4 is
        // in the other room.
        for (const qint64 textMessageId : {1, 2, 1, 3})
            m_engine->addAttachment(textMessageId);
        AttachmentUploadTaskEngine* uploads = m_engine->get()->attachmentUploadTaskEngine();
        AttachmentDownloadTaskEngine* downloads = m_engine->get()->attachmentDownloadTaskEngine();
        uploads->createAttachmentUploadTask(
            AttachmentUploadTask(1, u"a"_s, AttachmentUploadTaskState::Active));
        downloads->createAttachmentDownloadTask(
            AttachmentDownloadTask(1, u"a"_s, AttachmentDownloadTaskState::Active));
        // Drops the events of the preparation, so that the next take() shows only what the
        // deletion announces.
        m_events->take();

        // Both ends of the range count: 1 and 2 go. Attachment 3 is in the same room but outside
        // the range, so it stays.
        m_attachments->deleteAttachmentsByRoomIdAndAttachmentIdRange(m_room, EntityIdRange(1, 2));
        // An event about a task would show up here as well, because the log keeps unknown events
        // by their toString(). That the two tasks go unannounced is thus part of the check.
        QCOMPARE(m_events->take(), QStringList({u"file 1 of 1 deleted"_s, u"file 2 of 2 deleted"_s}));
        QVERIFY(uploads->attachmentUploadTasks().isEmpty());
        QVERIFY(downloads->attachmentDownloadTasks().isEmpty());
        QCOMPARE(m_attachments->attachmentsByAttachmentIds({1, 2, 3, 4}).attachmentIds(),
                 FlatSet<qint64>({3, 4}));
    }

private:
    // The room is passed apart from the message, so that a test can make the two disagree.
    static Attachment attachment(qint64 id, qint64 textMessageId, qint64 roomId) {
        return Attachment(id, textMessageId, roomId, AttachmentState::Initial, u"a"_s, 5, QByteArray(),
                          AttachmentProperties(), 1000, 1000);
    }

    std::unique_ptr<EngineFixture> m_engine;
    std::unique_ptr<ContentEventLog> m_events;
    // Belongs to the engine in m_engine, so it is valid only between init() and cleanup().
    AttachmentEngine* m_attachments = nullptr;
    qint64 m_room = 0;
    qint64 m_otherRoom = 0;
};

REGISTER_TEST(AttachmentEngineTest)
#include "AttachmentEngineTest.moc"
