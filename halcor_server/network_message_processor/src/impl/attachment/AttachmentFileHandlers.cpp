/*
 * Moves attachment files and thumbnails between clients and the file storage, and relays checksum
 * progress to a room. Each request handler goes through FileHandler, which holds back the next
 * messages and hands over the storage; the storage then reports to a callback that finalizes the
 * answer. Around this the handlers keep the attachment records in step, marking a failed upload or
 * a stored thumbnail. The relay has no answer and works straight from the user session.
 */
#include "Attachment.h"
#include "AttachmentEngine.h"
#include "AttachmentFileStorage.h"
#include "AttachmentPermissionRules.h"
#include "ConnectionSelector.h"
#include "Engine.h"
#include "EngineError.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "TcpConnection.h"
#include "UserSession.h"
#include "attachment/download/AttachmentChunkRequest.h"
#include "attachment/download/AttachmentChunkResponse.h"
#include "attachment/thumbnail/AttachmentThumbnailRequest.h"
#include "attachment/thumbnail/AttachmentThumbnailResponse.h"
#include "attachment/thumbnail/SetAttachmentThumbnailRequest.h"
#include "attachment/upload/AppendAttachmentChunkRequest.h"
#include "attachment/upload/AppendAttachmentChunkResponse.h"
#include "attachment/upload/AttachmentChecksumCalculationProgressBroadcast.h"
#include "attachment/upload/AttachmentFileInfoRequest.h"
#include "attachment/upload/AttachmentFileInfoResponse.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Waits for the file storage.
template <class RequestType, class ResponseType>
class FileHandler : public AsynchronousHandler<RequestType, ResponseType> {
    // Final, so that no derived handler can skip the holding back; they put their work into
    // startWith() instead.
    void start() final {
        // A client that sends faster than the disk writes would fill the memory.
        this->holdBackNextMessages();
        startWith(this->origin().attachmentFileStorage);
    }
    // An implementation has to reach finalize() on each path, early returns included, since
    // start() itself sends nothing.
    virtual void startWith(AttachmentFileStorage* storage) = 0;
};

class AppendAttachmentChunkRequestHandler
    : public FileHandler<AppendAttachmentChunkRequest, AppendAttachmentChunkResponse> {
    void startWith(AttachmentFileStorage* storage) override {
        storage->appendAttachmentChunk(m_request, this,
                                       guarded([this](const AppendAttachmentChunkError& error) {
                                           // The disk that refuses the chunk may not take the state either.
                                           if (error != AppendAttachmentChunkError::NoError)
                                               guarded([this] { onUploadFailed(); })();
                                           // The storage's result goes to the client as it came,
                                           // NoError included. On an error this follows the
                                           // attempt to mark the upload as failed.
                                           finalize(answer(m_request.attachmentId(), error));
                                       }));
    }

    // Only an upload still in progress becomes a failed one. If two chunks of one upload fail, the
    // first changes the state and the second finds UploadFromClientToServerFailed and writes
    // nothing. An attachment that no longer exists, or that has reached another state, is left
    // alone.
    void onUploadFailed() const {
        AttachmentEngine* attachmentEngine = engine()->attachmentEngine();
        const Attachment attachment =
            attachmentEngine->findAttachmentByAttachmentId(m_request.attachmentId());
        if (!attachment.isNull() &&
            attachment.attachmentState() == AttachmentState::UploadFromClientToServerInProgress)
            attachmentEngine->updateAttachmentState(attachment.attachmentId(),
                                                    AttachmentState::UploadFromClientToServerFailed);
    }
};

class AttachmentChunkRequestHandler
    : public WithLargeAnswer<FileHandler<AttachmentChunkRequest, AttachmentChunkResponse>> {
    void startWith(AttachmentFileStorage* storage) override {
        // The requester's connection may be gone by now. The null test then makes the storage
        // prepare the chunk as for a connection without compression.
        const TcpConnection* connection = findRequesterConnection();
        storage->attachmentChunk(
            m_request, connection && connection->isCompressionEnabled(), this,
            guarded([this](const AttachmentChunkResponse& response) { finalize(response); }));
    }
};

class AttachmentFileInfoRequestHandler
    : public FileHandler<AttachmentFileInfoRequest, AttachmentFileInfoResponse> {
    void startWith(AttachmentFileStorage* storage) override {
        const qint64 attachmentId = m_request.attachmentId();
        // It must not tell strangers what exists.
        if (permission_rules::downloadAttachment(Requester(userId(), engine()), attachmentId).isDenied()) {
            // A denial is logged in the words for a missing attachment, so this line in the log
            // does not prove that the id is unknown.
            qCritical() << "Attachment not fount by attachmentId=" << attachmentId;
            finalize(answer(attachmentId, false, 0));
            return;
        }
        // Without a size the answer is false and 0, exactly as for the denial above, so a client
        // cannot tell the two apart. An empty file differs from both: it gives true and 0.
        storage->fileSize(attachmentId, this, guarded([this](const std::optional<qint64>& size) {
                              finalize(answer(m_request.attachmentId(), size.has_value(), size.value_or(0)));
                          }));
    }
};

class AttachmentThumbnailRequestHandler
    : public WithLargeAnswer<FileHandler<AttachmentThumbnailRequest, AttachmentThumbnailResponse>> {
    void startWith(AttachmentFileStorage* storage) override {
        storage->attachmentThumbnail(
            m_request.attachmentId(), this, guarded([this](const std::optional<QByteArray>& image) {
                // A default ResponseError goes with an image that was read. Without one, the
                // client gets the error text and empty image data, along with the attachment id.
                const ResponseError error =
                    image ? ResponseError() : ResponseError(u"Cannot read attachment thumbnail"_s);
                finalize(answer(error, m_request.attachmentId(), image.value_or(QByteArray())));
            }));
    }
};

class SetAttachmentThumbnailRequestHandler
    : public FileHandler<SetAttachmentThumbnailRequest, SetAttachmentThumbnailResponse> {
    void startWith(AttachmentFileStorage* storage) override {
        // Checked before the storage is asked, so that no thumbnail is written for an id without a
        // record. The answer has no fields and is the same here as after storing, whether that
        // worked or not; only the log tells the difference.
        if (findAttachment().isNull()) {
            finalize(answer());
            return;
        }
        storage->setAttachmentThumbnail(m_request.attachmentId(), m_request.thumbnailImageData(), this,
                                        guarded([this](bool isStored) {
                                            // The record is changed only once the image is stored,
                                            // so a failed write does not leave it announcing a
                                            // thumbnail.
                                            if (isStored)
                                                noteThumbnail();
                                            else
                                                qCritical() << "Cannot set attachment thumbnail";
                                            finalize(answer());
                                        }));
    }

    // Looks the attachment up again instead of keeping the one found before storing. The storage
    // works asynchronously, so the record may have been changed or removed meanwhile, and writing
    // back the older copy would undo that.
    void noteThumbnail() const {
        Attachment attachment = findAttachment();
        if (attachment.isNull())
            return;
        // This is a copy, so the changed properties have to be set on the attachment again before
        // the update.
        AttachmentProperties properties = attachment.properties();
        properties.setHasThumbnail(true);
        attachment.setProperties(properties);
        // A new thumbnail counts as a change of the attachment, so its last-modified time has to
        // move with the flag.
        attachment.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        engine()->attachmentEngine()->updateAttachment(attachment);
    }

    // Logs a missing attachment and returns the null one, so callers only have to test isNull(). A
    // successful request comes through here twice, before and after storing.
    Attachment findAttachment() const {
        const qint64 attachmentId = m_request.attachmentId();
        const Attachment attachment =
            engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
        if (attachment.isNull())
            qCritical() << EngineError::msgAttachmentNotFoundByAttachmentId(attachmentId);
        return attachment;
    }
};

// Strangers to the room could otherwise write into it.
void relayChecksumProgress(const AttachmentChecksumCalculationProgressBroadcast& broadcast,
                           HalcorServer* server, UserSession* userSession, TcpConnection* /*connection*/) {
    const qint64 attachmentId = broadcast.attachmentId();
    const Requester requester(userSession->userId(), server->engine());
    if (permission_rules::downloadAttachment(requester, attachmentId).isDenied()) {
        qCritical() << "Attachment not fount by attachmentId=" << attachmentId;
        return;
    }
    // The room is taken from the stored attachment, not from the broadcast, so the sender cannot
    // choose where the progress goes.
    const Attachment attachment =
        server->engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
    // The broadcast is passed on unchanged to the connections selected for the room. The sender's
    // own connection is not left out here.
    ConnectionSelector(server).connectionsByRoomId(attachment.roomId()).sendToAll(broadcast);
}

} // namespace

HandlerTable attachmentFileHandlers() {
    return handlerTable<AppendAttachmentChunkRequestHandler, AttachmentChunkRequestHandler,
                        AttachmentFileInfoRequestHandler, AttachmentThumbnailRequestHandler,
                        SetAttachmentThumbnailRequestHandler>();
}

// Kept apart from the handler table because the relay produces no response; it is found through
// findOneWay().
OneWayTable attachmentOneWayFunctions() {
    return oneWayTable<&relayChecksumProgress>();
}

} // namespace network_message_processor_impl
