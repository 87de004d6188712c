#include "EngineEventHandler.h"

#include "AttachmentEngine.h"
#include "AttachmentEngineEvents.h"
#include "AttachmentFileStorage.h"
#include "Engine.h"
#include "RoomEngineEvents.h"
#include "UserEngineEvents.h"

using namespace std::chrono_literals;

namespace attachment_file_storage_impl {

namespace {

FlatSet<qint64> deletedAttachmentIds(const EngineEvent& event) {
    if (const auto* deleted = event.as<AttachmentDeletedEngineEvent>())
        return {deleted->attachmentId};
    if (const auto* deleted = event.as<RoomDeletedEngineEvent>())
        return deleted->deletedAttachmentIds;
    if (const auto* cleared = event.as<ChatHistoryClearedEngineEvent>())
        return cleared->deletedAttachmentIds;
    if (const auto* deleted = event.as<UserDeletedEngineEvent>())
        return deleted->deletedAttachmentIds;
    return {};
}

} // namespace

EngineEventHandler::EngineEventHandler(Engine* engine, AttachmentFileStorage* storage)
    : QObject(storage), m_engine(engine), m_storage(storage) {
    m_deletionTimer.setSingleShot(true);
    connect(&m_deletionTimer, &QTimer::timeout, this, &EngineEventHandler::deleteFiles);
    connect(engine, &Engine::engineEvent, this, &EngineEventHandler::onEngineEvent);
}

EngineEventHandler::~EngineEventHandler() {
    deleteFiles();
}

// A full disk can bring the records back when this turn's changes are committed, and a record that is only
// replaced keeps its file.
void EngineEventHandler::onEngineEvent(const EngineEvent& event) {
    m_deletedAttachmentIds.unite(deletedAttachmentIds(event));
    if (!m_deletedAttachmentIds.isEmpty())
        m_deletionTimer.start(0ms);
}

void EngineEventHandler::deleteFiles() {
    for (const qint64 attachmentId : std::exchange(m_deletedAttachmentIds, {})) {
        if (m_engine->attachmentEngine()->findAttachmentByAttachmentId(attachmentId).isNull())
            m_storage->deleteAttachmentFile(attachmentId);
    }
}

} // namespace attachment_file_storage_impl
