/*
 * Builds the sub-engines around one storage and offers them what they share: grouped writes,
 * announcements, and deletions that reach across several kinds of records. A sub-engine writes to
 * the storage and then calls announce(), which emits the event. When the storage reports that the
 * write is not yet settled, a timer later compares counts of lost transactions and signals if
 * announced changes were lost.
 */
#include "EngineImpl.h"

#include "AttachmentEngineImpl.h"
#include "AttachmentSet.h"
#include "AttachmentTaskEngineImpl.h"
#include "LocalDataItemEngineImpl.h"
#include "RoomEngineImpl.h"
#include "RoomPictureEngineImpl.h"
#include "ServerPropertyEngineImpl.h"
#include "Storage.h"
#include "TextMessage.h"
#include "TextMessageEngineImpl.h"
#include "UserEngineImpl.h"
#include "UserPictureEngineImpl.h"
#include "UserSessionSnapshotEngineImpl.h"
#include "UserToRoomRelationEngineImpl.h"

using namespace std::chrono_literals;

namespace engine_impl {

EngineImpl::EngineImpl(Storage* storage, QObject* parent) : Engine(parent), m_storage(storage) {
    // Ownership passes to the engine, so the storage is deleted along with it.
    m_storage->setParent(this);
    m_turnTimer.setSingleShot(true);
    connect(&m_turnTimer, &QTimer::timeout, this, &EngineImpl::checkForLostChanges);
    // The sub-engines get this pointer while the members below are still unset, so their
    // constructors must not call one another through the engine.
    m_userEngine = new UserEngineImpl(storage, this);
    m_userPictureEngine = new UserPictureEngineImpl(storage, this);
    m_roomEngine = new RoomEngineImpl(storage, this);
    m_roomPictureEngine = new RoomPictureEngineImpl(storage, this);
    m_userToRoomRelationEngine = new UserToRoomRelationEngineImpl(storage, this);
    m_textMessageEngine = new TextMessageEngineImpl(storage, this);
    m_attachmentEngine = new AttachmentEngineImpl(storage, this);
    m_attachmentUploadTaskEngine = new AttachmentUploadTaskEngineImpl(storage, this);
    m_attachmentDownloadTaskEngine = new AttachmentDownloadTaskEngineImpl(storage, this);
    m_localDataItemEngine = new LocalDataItemEngineImpl(storage, this);
    m_serverPropertyEngine = new ServerPropertyEngineImpl(storage, this);
    m_userSessionSnapshotEngine = new UserSessionSnapshotEngineImpl(storage, this);
}

const QString& EngineImpl::databaseFilePathName() const {
    return m_storage->databaseFilePathName();
}

void EngineImpl::clearStorageCache() const {
    m_storage->clearCache();
}

void EngineImpl::storeTogether(const std::function<void()>& change) {
    m_storage->storeTogether(change);
}

// Emits the event in either case and does not wait for the outcome. If the count of lost
// transactions was 3 at the first unsettled event and is 4 when the timer fires,
// announcedChangesLost follows.
void EngineImpl::announce(const EngineEvent& event) {
    if (!m_storage->commitWhileInDoubt()) {
        // Taken just for the first event of a series. Taking it again while the timer runs could
        // hide a loss that happened in between.
        if (!m_turnTimer.isActive())
            m_lostTransactionCount = m_storage->lostTransactionCount();
        m_turnTimer.start(0ms); // anew each time, to come behind the commit
    }
    Q_EMIT engineEvent(event);
}

void EngineImpl::deleteAttachmentTasks(const FlatSet<qint64>& attachmentIds) {
    m_attachmentUploadTaskEngine->deleteAttachmentUploadTasksByAttachmentIds(attachmentIds);
    m_attachmentDownloadTaskEngine->deleteAttachmentDownloadTasksByAttachmentIds(attachmentIds);
}

// Returns the ids of the attachments that went along, as their records can't be asked for
// afterwards. Wrap it in storeTogether() to have the whole set stored as one; the message
// deletions themselves are not announced here.
FlatSet<qint64> EngineImpl::deleteTextMessages(const FlatSet<qint64>& textMessageIds) {
    QList<qint64> attachmentIds;
    for (const qint64 textMessageId : textMessageIds) {
        if (m_storage->textMessageDao()->findTextMessageByTextMessageId(textMessageId).isNull())
            continue; // deleted by somebody else
        // Attachments go before their message, which they refer to.
        attachmentIds += deleteAttachments(textMessageId).list();
        m_storage->textMessageDao()->deleteTextMessageByTextMessageId(textMessageId);
    }
    return FlatSet<qint64>(attachmentIds);
}

FlatSet<qint64> EngineImpl::deleteAttachments(qint64 textMessageId) {
    AttachmentDao* attachmentDao = m_storage->attachmentDao();
    // Collected first: the tasks are found by these ids, and the caller needs them once the
    // records are gone.
    const FlatSet<qint64> attachmentIds =
        attachmentDao->selectAttachmentsByTextMessageId(textMessageId).attachmentIds();
    deleteAttachmentTasks(attachmentIds);
    for (const qint64 attachmentId : attachmentIds)
        attachmentDao->deleteAttachmentByAttachmentId(attachmentId);
    return attachmentIds;
}

void EngineImpl::checkForLostChanges() {
    if (m_storage->lostTransactionCount() != m_lostTransactionCount)
        Q_EMIT announcedChangesLost();
}

} // namespace engine_impl
