/*
 * Puts file work in order behind one interface: most public methods wrap their arguments in a job
 * for m_fileThread, which hands the job an AttachmentFilePool and passes its result to the
 * receiver. Uploaded chunks go through m_chunkQueue, which works with the same thread. The engine
 * supplies the attachments' states and sizes, and the storage compares them with the files at the
 * start and after lost changes, to resume verifications.
 */
#include "AttachmentFileStorage.h"

#include "AppendAttachmentChunkQueue.h"
#include "Attachment.h"
#include "AttachmentChecksumCalculator.h"
#include "AttachmentEngine.h"
#include "AttachmentFileThread.h"
#include "AttachmentStorageUtil.h"
#include "Engine.h"
#include "EngineEventHandler.h"
#include "ExecutionMonitor.h"
#include "HalcorServer.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using namespace attachment_file_storage_impl;
using namespace client_server_protocol;

// The thread has to be made first: the queue needs it, and the destructor relies on its being the
// oldest child. The order of the members in the class decides this, not the order of this list.
AttachmentFileStorage::AttachmentFileStorage(HalcorServer* server, QObject* parent)
    : QObject(parent),
      m_server(server),
      m_fileThread(new AttachmentFileThread(server->config().attachmentsDirPath, this)),
      m_chunkQueue(new AppendAttachmentChunkQueue(server, m_fileThread, this)) {
    new EngineEventHandler(server->engine(), this);
    // The first run deals with what an earlier process left behind. Later runs come through a
    // queued connection, so they start from the event loop and not in the middle of the engine's
    // signal.
    startInterruptedVerifications();
    // A full disk also takes back new states: a file whose verification has ended may wait for it again.
    connect(server->engine(), &Engine::announcedChangesLost, this,
            &AttachmentFileStorage::startInterruptedVerifications, Qt::QueuedConnection);
}

// QObject would delete the children from the oldest on, and the thread would go first. Deleting
// from the end reverses that; each deleted child leaves the list, so the loop ends.
AttachmentFileStorage::~AttachmentFileStorage() {
    // The last deletions still need the thread, which is the oldest child.
    while (!children().isEmpty())
        delete children().constLast();
}

// The server may have ended in the middle of a verification, or between a file's last byte and the new state:
// who has uploaded everything has nothing left to send.
void AttachmentFileStorage::startInterruptedVerifications() {
    const AttachmentEngine* attachmentEngine = m_server->engine()->attachmentEngine();
    // The ids are complete before the first verification starts, so a changed state cannot disturb
    // the search. As a set they also hold each attachment once.
    FlatSet<qint64> attachmentIds =
        attachmentEngine->attachmentIdsByState(AttachmentState::ChecksumVerificationOnServerSideInProgress);
    for (const qint64 attachmentId :
         attachmentEngine->attachmentIdsByState(AttachmentState::UploadFromClientToServerInProgress)) {
        const QFileInfo file(attachmentFilePathName(attachmentId));
        // With a recorded size of 5000, a file of 4096 bytes still waits for its client, while one
        // of 5000 lacks only the new state. isFile matters for a recorded size of 0, since a
        // missing file also reports size 0.
        if (file.isFile() &&
            file.size() == attachmentEngine->findAttachmentByAttachmentId(attachmentId).fileSize())
            attachmentIds.insert(attachmentId);
    }
    // Each attachment gets a call of its own, so one start is one unit of work, not the whole
    // loop.
    for (const qint64 attachmentId : attachmentIds)
        ExecutionMonitor::execute([=, this] { // the disk may be full
            AttachmentChecksumCalculator::start(attachmentId, m_server, this);
        });
}

// Takes the directory from the same setting as the file thread, so both mean the same file.
QString AttachmentFileStorage::attachmentFilePathName(qint64 attachmentId) const {
    return AttachmentStorageUtil::attachmentFilePathName(attachmentId, m_server->config().attachmentsDirPath);
}

// Chunks don't go straight to the file thread like the other jobs; the queue was given both the
// server and the thread for them.
void AttachmentFileStorage::appendAttachmentChunk(const AppendAttachmentChunkRequest& request,
                                                  QObject* receiver,
                                                  const Then<AppendAttachmentChunkError>& then) {
    m_chunkQueue->append(request, receiver, then);
}

void AttachmentFileStorage::attachmentChunk(const AttachmentChunkRequest& request, bool isCompressionAllowed,
                                            QObject* receiver, const Then<AttachmentChunkResponse>& then) {
    // Runs later on the file thread, so it holds copies: the caller's request may be gone by then.
    // It doesn't touch this object.
    const auto read = [request, isCompressionAllowed](AttachmentFilePool* files) {
        QByteArray data;
        const bool isRead = files->readAttachmentChunk(request.attachmentId(), request.dataChunkOffset(),
                                                       request.dataChunkLength(), &data);
        // A failed read is answered too, with the same ids and offset, so the client can tell
        // which request it belongs to.
        const AttachmentChunkResponse response(
            request.requestId(), isRead ? ResponseError() : ResponseError(u"Cannot read attachment chunk"_s),
            request.attachmentId(), request.dataChunkOffset(), data);
        // The returned frame is dropped on purpose, since the response keeps it. The receiver has
        // to send with the same compression setting to profit from it.
        response.toFrame(isCompressionAllowed); // the socket's thread has enough to do with encrypting it
        return response;
    };
    m_fileThread->perform(read, receiver, then);
}

void AttachmentFileStorage::fileSize(qint64 attachmentId, QObject* receiver,
                                     const Then<std::optional<qint64>>& then) {
    m_fileThread->perform([=](AttachmentFilePool* files) { return files->fileSize(attachmentId); }, receiver,
                          then);
}

// The job holds its own reference to the bytes, so the caller may drop or change its array at
// once.
void AttachmentFileStorage::setAttachment(qint64 attachmentId, const QByteArray& data, QObject* receiver,
                                          const Then<bool>& then) {
    m_fileThread->perform([=](AttachmentFilePool* files) { return files->setAttachment(attachmentId, data); },
                          receiver, then);
}

// Only the path is copied here. The source file has to stay in place until the outcome arrives,
// because the file thread reads it later.
void AttachmentFileStorage::setAttachment(qint64 attachmentId, const QString& sourceFilePath,
                                          QObject* receiver, const Then<bool>& then) {
    m_fileThread->perform(
        [=](AttachmentFilePool* files) { return files->setAttachment(attachmentId, sourceFilePath); },
        receiver, then);
}

// Nobody is told the outcome. Jobs queued earlier for the same attachment run before it and still
// find the file.
void AttachmentFileStorage::deleteAttachmentFile(qint64 attachmentId) {
    m_fileThread->perform([=](AttachmentFilePool* files) { files->deleteAttachmentFile(attachmentId); });
}

void AttachmentFileStorage::setAttachmentThumbnail(qint64 attachmentId, const QByteArray& data,
                                                   QObject* receiver, const Then<bool>& then) {
    m_fileThread->perform([=](AttachmentFilePool* files) { return files->setThumbnail(attachmentId, data); },
                          receiver, then);
}

void AttachmentFileStorage::attachmentThumbnail(qint64 attachmentId, QObject* receiver,
                                                const Then<std::optional<QByteArray>>& then) {
    m_fileThread->perform([=](AttachmentFilePool* files) { return files->thumbnail(attachmentId); }, receiver,
                          then);
}
