/*
 * Checks when the cache answers about attachments from memory and when it must correct itself.
 * Before each test, init builds a new database in memory with a cache in front, two users, two
 * rooms, and messages 1 and 2 in room 1. The tests then use two ways to the same table:
 * m_attachments leads through the cache and m_table past it. A row written past the cache thus
 * reveals whether an answer was remembered or read anew.
 */
#include "AttachmentSet.h"
#include "CacheFixture.h"
#include "EntityIdToLastModifiedMap.h"
#include "LogCapture.h"
#include "TestRegistry.h"
#include "TextMessage.h"

using namespace Qt::StringLiterals;

namespace {

using Ids = FlatSet<qint64>;

Attachment makeAttachment(qint64 attachmentId, qint64 textMessageId, qint64 roomId = 1) {
    return Attachment(attachmentId, textMessageId, roomId, AttachmentState::Initial, u"file"_s, 1, "sum"_ba,
                      {}, 1, 1);
}

} // namespace

class AttachmentCacheTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() {
        m_storage = std::make_unique<CacheFixture>();
        CacheFixture::addUsersAndRooms(m_storage->cache.get(), 2);
        for (const qint64 textMessageId : {1, 2})
            m_storage->cache->textMessageDao()->insertTextMessage(
                TextMessage(textMessageId, 1, 1, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                            u"text"_s, TextMessageProperties(), 1, 1));
        m_attachments = m_storage->cache->attachmentDao();
        m_table = m_storage->database->attachmentDao();
    }

    void attachmentsOfMessageAreReadAgainAfterTheyChanged() {
        const auto attachmentIds = [this](qint64 textMessageId) {
            return m_attachments->selectAttachmentsByTextMessageId(textMessageId).attachmentIds();
        };
        QCOMPARE(attachmentIds(1), Ids());
        // The cache does not hear of attachment 1 and goes on answering with the remembered empty
        // set. Only the insertion of attachment 2 through the cache makes it read the message
        // again, and then both ids appear.
        m_table->insertAttachment(makeAttachment(1, 1));
        QCOMPARE(attachmentIds(1), Ids());
        m_attachments->insertAttachment(makeAttachment(2, 1));
        QCOMPARE(attachmentIds(1), Ids({1, 2}));

        // Asked before the move, so that the cache holds an answer for message 2 too; the update
        // must then correct the message that loses the attachment and the one that gets it.
        QCOMPARE(attachmentIds(2), Ids());
        m_attachments->updateAttachment(makeAttachment(2, 2));
        QCOMPARE(attachmentIds(1), Ids({1}));
        QCOMPARE(attachmentIds(2), Ids({2}));
        m_attachments->deleteAttachmentByAttachmentId(2);
        QCOMPARE(attachmentIds(2), Ids());
    }

    void attachmentMovesToAnotherRoom() {
        const auto attachmentIds = [this](qint64 roomId) {
            return m_attachments->attachmentIdToLastModifiedMap(roomId).entityIds();
        };
        m_attachments->insertAttachment(makeAttachment(1, 1));
        QCOMPARE(attachmentIds(1), QList<qint64>({1}));
        QCOMPARE(attachmentIds(2), QList<qint64>());
        // Only the room differs in the update below, so the checksums of the two rooms must change
        // places.
        const QByteArray checksum = m_attachments->attachmentSummaryChecksum(1, 10);
        const QByteArray emptyChecksum = m_attachments->attachmentSummaryChecksum(2, 10);
        m_attachments->updateAttachment(makeAttachment(1, 1, 2));
        QCOMPARE(attachmentIds(1), QList<qint64>());
        QCOMPARE(attachmentIds(2), QList<qint64>({1}));
        QCOMPARE(m_attachments->attachmentSummaryChecksum(1, 10), emptyChecksum);
        QCOMPARE(m_attachments->attachmentSummaryChecksum(2, 10), checksum);
    }

    void unknownAttachments() {
        LogCapture log;
        // Deleting an unknown id is silent, while updating one is logged. Neither may create a
        // row, which the count in the table confirms.
        m_attachments->deleteAttachmentByAttachmentId(7);
        QCOMPARE(log.take(), QStringList());
        m_attachments->updateAttachment(makeAttachment(7, 1));
        QCOMPARE(log.take(), QStringList(u"Attachment not found by attachmentId 7"_s));
        QCOMPARE(m_table->attachmentCount(), 0);
    }

    void debugText() {
        // The text is compared literally, so renaming one of these fields means changing it here
        // too. All sizes are 0 because init asks nothing about attachments.
        QVERIFY(m_storage->cache->toString().contains(
            "AttachmentCache[m_attachmentHash=AttachmentHash[m_hash.size()=0, "
            "m_textMessageIdToAttachmentIdsMap.size()=0], m_attachmentIdToLastModifiedCache.size()=0, "
            "m_attachmentSummaryChecksumCache.size()=0]"_L1));
    }

private:
    std::unique_ptr<CacheFixture> m_storage;
    // Both pointers lead into the fixture, so init must fetch them again after it has replaced
    // m_storage.
    AttachmentDao* m_attachments = nullptr;
    AttachmentDao* m_table = nullptr;
};

REGISTER_TEST(AttachmentCacheTest)

#include "AttachmentCacheTest.moc"
