/*
 * Has a complete file hashed and turns the result into the attachment's state. start() sets the
 * verifying state first, then creates a calculator, unless one is already reading that file. The
 * calculator owns the hash calculator, passes its progress to the room, and on a digest goes
 * through storeResult() to setFinalState(). It deletes itself at the end, or earlier when an
 * engine event shows that the attachment is gone or no longer being verified.
 */
#include "AttachmentChecksumCalculator.h"

#include "AttachmentEngine.h"
#include "AttachmentEngineEvents.h"
#include "AttachmentFileStorage.h"
#include "ConnectionSelector.h"
#include "Engine.h"
#include "ExecutionMonitor.h"
#include "FileHashCalculator.h"
#include "HalcorServer.h"
#include "attachment/upload/AttachmentChecksumCalculationProgressBroadcast.h"

using client_server_protocol::AttachmentChecksumCalculationProgressBroadcast;

namespace attachment_file_storage_impl {

namespace {

bool isVerifying(const Attachment& attachment) {
    return !attachment.isNull() &&
           attachment.attachmentState() == AttachmentState::ChecksumVerificationOnServerSideInProgress;
}

} // namespace

void AttachmentChecksumCalculator::start(qint64 attachmentId, HalcorServer* server,
                                         AttachmentFileStorage* storage) {
    // This comes before the search below, as a calculator that is already at work stores its
    // result only if it finds this state.
    server->engine()->attachmentEngine()->updateAttachmentState(
        attachmentId, AttachmentState::ChecksumVerificationOnServerSideInProgress);
    // The hash calculator is a grandchild of the storage; findChild() looks through all levels,
    // and the path tells the files apart.
    const bool isBeingRead =
        storage->findChild<FileHashCalculator*>(storage->attachmentFilePathName(attachmentId));
    if (!isBeingRead)
        (new AttachmentChecksumCalculator(attachmentId, server, storage))->startAndDeleteWhenFinished();
}

AttachmentChecksumCalculator::AttachmentChecksumCalculator(qint64 attachmentId, HalcorServer* server,
                                                           AttachmentFileStorage* storage)
    : QObject(storage),
      m_attachmentId(attachmentId),
      m_server(server),
      m_filePath(storage->attachmentFilePathName(attachmentId)) {
    connect(server->engine(), &Engine::engineEvent, this, &AttachmentChecksumCalculator::onEngineEvent);
}

void AttachmentChecksumCalculator::startAndDeleteWhenFinished() {
    // As a child it goes when this object is deleted, so giving up the verification takes the hash
    // calculator along.
    auto* hashCalculator = new FileHashCalculator(m_filePath, this);
    hashCalculator->setObjectName(m_filePath); // for start() to find
    connect(hashCalculator, &FileHashCalculator::progress, this,
            &AttachmentChecksumCalculator::onFileHashCalculatorProgress);
    connect(hashCalculator, &FileHashCalculator::finished, this,
            &AttachmentChecksumCalculator::onFileHashCalculatorFinished);
    hashCalculator->startAndDeleteWhenFinished();
}

// There is nothing left to verify without the attachment, nor when its uploader has begun again.
void AttachmentChecksumCalculator::onEngineEvent(const EngineEvent& event) {
    const auto* deleted = event.as<AttachmentDeletedEngineEvent>();
    const auto* updated = event.as<AttachmentUpdatedEngineEvent>();
    // An update that leaves the attachment in the verifying state, such as a repeated start(),
    // doesn't stop the work. Calling deleteLater() more than once does no harm, so this may meet
    // with the other places that call it.
    if ((deleted && deleted->attachmentId == m_attachmentId) ||
        (updated && updated->attachment.attachmentId() == m_attachmentId &&
         !isVerifying(updated->attachment)))
        deleteLater();
}

void AttachmentChecksumCalculator::onFileHashCalculatorProgress(qint64 bytesDone) {
    // The attachment is looked up for every report instead of being kept, since it can be deleted
    // during a long calculation.
    const Attachment attachment =
        m_server->engine()->attachmentEngine()->findAttachmentByAttachmentId(m_attachmentId);
    if (attachment.isNull()) {
        deleteLater(); // it went with its room or its author
        return;
    }
    ConnectionSelector(m_server)
        .connectionsByRoomId(attachment.roomId())
        .sendToAll(AttachmentChecksumCalculationProgressBroadcast(m_attachmentId, bytesDone));
}

void AttachmentChecksumCalculator::onFileHashCalculatorFinished(const QByteArray& digest,
                                                                const QString& errorText) {
    // An empty digest stands for a failure. Then there is nothing to compare, so the text is
    // logged and the state is left alone.
    if (!digest.isEmpty())
        return storeResult(digest);
    deleteLater();
    qCritical() << errorText;
}

void AttachmentChecksumCalculator::storeResult(const QByteArray& digest) {
    // Nobody else would set the state before the next start.
    ExecutionMonitor::insistOn(this, [this, digest] {
        // The deletion is asked for only once the state is set; an exception from setFinalState()
        // would skip it. The digest is captured by value, as the caller's reference may end before
        // the lambda runs.
        setFinalState(digest);
        deleteLater();
    });
}

void AttachmentChecksumCalculator::setFinalState(const QByteArray& digest) {
    AttachmentEngine* attachmentEngine = m_server->engine()->attachmentEngine();
    const Attachment attachment = attachmentEngine->findAttachmentByAttachmentId(m_attachmentId);
    // The state may have changed since the hash was begun. A digest of earlier content must not
    // decide about an upload that has started again.
    if (!isVerifying(attachment))
        return;
    // Compared byte by byte, so both sides must have the same form: a raw digest would never equal
    // its hexadecimal text.
    const bool isEqual = digest == attachment.fileChecksum();
    const AttachmentState state = isEqual ? AttachmentState::ReadyForDownloadFromServerToClient
                                          : AttachmentState::ChecksumVerificationOnServerSideMismatch;
    if (!isEqual)
        qCritical() << state.name() << ":" << attachment.fileName() << ":" << m_filePath;
    attachmentEngine->updateAttachmentState(m_attachmentId, state);
}

} // namespace attachment_file_storage_impl
