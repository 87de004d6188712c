#include "EngineEventHandler.h"

#include "AttachmentEngine.h"
#include "AttachmentEngineEvents.h"
#include "AttachmentFileStorage.h"
#include "AttachmentSet.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomEngineEvents.h"
#include "UserEngineEvents.h"

using namespace std::chrono_literals;

namespace attachment_file_storage_impl {

namespace {

constexpr qint64 FilesInOneTurn = 10'000;

FlatSet<qint64> deletedAttachmentIds(const EngineEvent& event) {
    if (const auto* deleted = event.as<AttachmentDeletedEngineEvent>())
        return {deleted->attachmentId};
    if (const auto* deleted = event.as<RoomDeletedEngineEvent>())
        return deleted->deletedAttachmentIds;
    if (const auto* deleted = event.as<UserDeletedEngineEvent>())
        return deleted->deletedAttachmentIds;
    return {};
}

} // namespace

EngineEventHandler::EngineEventHandler(Engine* engine, AttachmentFileStorage* storage)
    : QObject(storage), m_engine(engine), m_storage(storage) {
    m_deletionTimer.setSingleShot(true);
    connect(&m_deletionTimer, &QTimer::timeout, this, &EngineEventHandler::deleteSomeFiles);
    connect(engine, &Engine::engineEvent, this, &EngineEventHandler::onEngineEvent);
}

EngineEventHandler::~EngineEventHandler() {
    ExecutionMonitor::execute([this] {
        while (!m_deletedAttachmentIds.isEmpty())
            deleteSomeFiles();
    });
}

// A full disk can bring the records back when this turn's changes are committed, and a record that is only
// replaced keeps its file.
void EngineEventHandler::onEngineEvent(const EngineEvent& event) {
    // These are committed. When the program is quitting, nobody knows how long it still has.
    if (const auto* cleared = event.as<ChatHistoryClearedEngineEvent>())
        return deleteFiles(cleared->deletedAttachmentIds);
    m_deletedAttachmentIds.unite(deletedAttachmentIds(event));
    if (!m_deletedAttachmentIds.isEmpty())
        m_deletionTimer.start(0ms);
}

void EngineEventHandler::deleteSomeFiles() {
    const FlatSet<qint64> attachmentIds = m_deletedAttachmentIds.mid(0, FilesInOneTurn);
    const FlatSet<qint64> keptIds = storedAttachmentIds(attachmentIds);
    m_deletedAttachmentIds.subtract(attachmentIds);
    if (!m_deletedAttachmentIds.isEmpty())
        m_deletionTimer.start(0ms);
    deleteFiles(attachmentIds.subtracted(keptIds));
}

void EngineEventHandler::deleteFiles(const FlatSet<qint64>& attachmentIds) {
    for (const qint64 attachmentId : attachmentIds)
        m_storage->deleteAttachmentFile(attachmentId);
}

// Those of a large room are stored for a while after it is deleted.
FlatSet<qint64> EngineEventHandler::storedAttachmentIds(const FlatSet<qint64>& attachmentIds) const {
    const AttachmentSet attachments = m_engine->attachmentEngine()->attachmentsByAttachmentIds(attachmentIds);
    FlatSet<qint64> storedIds;
    for (const Attachment& attachment : attachments) {
        if (!m_engine->roomEngine()->findRoomByRoomId(attachment.roomId()).isNull())
            storedIds.insert(attachment.attachmentId());
    }
    return storedIds;
}

} // namespace attachment_file_storage_impl
