/*
 * Gathers the ids of deleted attachments from engine events and removes their files from a
 * zero-delay timer, skipping records that are stored again by then. Ids from a cleared history
 * bypass set and timer; the destructor handles what is left.
 */
#pragma once

#include "FlatSet.h"

#include <QObject>
#include <QTimer>

class AttachmentFileStorage;
class Engine;
class EngineEvent;

namespace attachment_file_storage_impl {

// Deletes the files of deleted attachments.
class EngineEventHandler : public QObject {
public:
    EngineEventHandler(Engine* engine, AttachmentFileStorage* storage);
    ~EngineEventHandler() override;

private:
    void onEngineEvent(const EngineEvent& event);
    void deleteSomeFiles();
    void deleteFiles(const FlatSet<qint64>& attachmentIds);
    FlatSet<qint64> storedAttachmentIds(const FlatSet<qint64>& attachmentIds) const;

    Engine* const m_engine;
    AttachmentFileStorage* const m_storage;
    FlatSet<qint64> m_deletedAttachmentIds;
    QTimer m_deletionTimer;
};

} // namespace attachment_file_storage_impl
