/*
 * Carries out client requests that create, delete, move, rename or otherwise change attachments.
 * Every request type has its own handler class, which works through the engine's AttachmentEngine;
 * creating and deleting also update the text message that owns the attachment. Rename, checksum
 * and state requests share one sequence in AttachmentChangeHandler (find, change, stamp, store)
 * and add only their own checks. attachmentHandlers() gathers the classes into the table that the
 * rest of the server gets.
 */
#include "AttachmentEngine.h"
#include "AttachmentSet.h"
#include "CreateAttachmentTarget.h"
#include "Engine.h"
#include "EngineError.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "TextMessagePermissionRules.h"
#include "attachment/create/CreateAttachmentResponse.h"
#include "attachment/delete/DeleteAttachmentRequest.h"
#include "attachment/move_to_another_text_message/MoveAttachmentToAnotherTextMessageRequest.h"
#include "attachment/update/RenameAttachmentRequest.h"
#include "attachment/update/SetAttachmentFileChecksumRequest.h"
#include "attachment/update/UpdateAttachmentStateRequest.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// To everybody else, its files are news.
void storeAsUnread(TextMessage textMessage, qint64 userId, const Engine* engine) {
    // The message comes in by value, so this marks a private copy and the caller's object stays as
    // it was. Only updateTextMessage() makes the change last.
    textMessage.makeUnread(userId);
    engine->textMessageEngine()->updateTextMessage(textMessage);
}

class CreateAttachmentRequestHandler : public Handler<CreateAttachmentRequest, CreateAttachmentResponse> {
    Response handle() override {
        // The null check has to come before textMessageId() is used below. A null target means
        // that the named message does not exist, or that the user has no last message in the room.
        const TextMessage textMessage = createAttachmentTarget(m_request, userId(), engine());
        if (textMessage.isNull()) {
            qCritical() << "Attempt to create attachments for non-existent TextMessage.";
            // Refusals in this handler go out as a normal answer with a default Attachment, not
            // through failure(), so the reason appears only in the server's log.
            return answer(Attachment());
        }
        // A name of exactly MaxNameLength is still accepted. QString::size() counts UTF-16 units,
        // so a character outside the basic plane counts as two.
        if (m_request.fileName().size() > MessageLimits::MaxNameLength) {
            qCritical() << "Attempt to create an attachment with an endless name.";
            return answer(Attachment());
        }
        const Attachment attachment = engine()->attachmentEngine()->createAttachment(
            textMessage.textMessageId(), m_request.fileName(), m_request.fileSize());
        if (attachment.isNull()) {
            qCritical() << "Cannot create Attachment.";
            return answer(Attachment());
        }
        // Comes last, so that a failed creation leaves the message's read state alone.
        storeAsUnread(textMessage, userId(), engine());
        return answer(attachment);
    }
};

class DeleteAttachmentRequestHandler : public Handler<DeleteAttachmentRequest, DeleteAttachmentResponse> {
    Response handle() override {
        const qint64 attachmentId = m_request.attachmentId();
        const Attachment attachment =
            engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
        if (attachment.isNull())
            return failure(EngineError::msgAttachmentNotFoundByAttachmentId(attachmentId));

        // The message is found through the local copy of the attachment, which stays usable after
        // the deletion below.
        const TextMessage textMessage =
            engine()->textMessageEngine()->findTextMessageByTextMessageId(attachment.textMessageId());
        // Must come before isLeftEmpty(), which would otherwise still count this attachment. Take
        // a message without text and with two attachments: deleting the first leaves one, so the
        // message is stored as unread; deleting the second leaves none, so the message goes too if
        // the user may delete it. Without that permission the empty message stays and is stored as
        // unread.
        engine()->attachmentEngine()->deleteAttachmentByAttachmentId(attachmentId);
        if (isLeftEmpty(textMessage) &&
            permission_rules::deleteTextMessage(Requester(userId(), engine()), textMessage.textMessageId())
                .isGranted())
            engine()->textMessageEngine()->deleteTextMessageByTextMessageId(textMessage.textMessageId());
        else
            storeAsUnread(textMessage, userId(), engine());
        return answer();
    }

    bool isLeftEmpty(const TextMessage& textMessage) const {
        return textMessage.text().isEmpty() && engine()
                                                   ->attachmentEngine()
                                                   ->attachmentsByTextMessageId(textMessage.textMessageId())
                                                   .isEmpty();
    }
};

class MoveAttachmentToAnotherTextMessageRequestHandler
    : public Handler<MoveAttachmentToAnotherTextMessageRequest, MoveAttachmentToAnotherTextMessageResponse> {
    Response handle() override {
        engine()->attachmentEngine()->moveAttachmentToAnotherTextMessage(m_request.attachmentIdToBeMoved(),
                                                                         m_request.textMessageIdToMoveInto());
        return answer();
    }
};

// Fixes the order of steps for requests that change one attachment; handle() is final, so
// subclasses can vary only the change itself and the not-found text. The base class depends on the
// template parameters, which is why its members need "this->" here.
template <class RequestType, class ResponseType>
class AttachmentChangeHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        AttachmentEngine* attachmentEngine = this->engine()->attachmentEngine();
        Attachment attachment =
            attachmentEngine->findAttachmentByAttachmentId(this->m_request.attachmentId());
        if (attachment.isNull())
            return this->failure(notFoundText());
        // change() works on a local copy, and an empty text is its only sign of success. A refusal
        // therefore needs a non-empty text, and whatever change() had already set is dropped with
        // the copy.
        const QString errorText = change(&attachment);
        if (!errorText.isEmpty())
            return this->failure(errorText);
        // Stamped between the change and the update, so that the new time is stored with the
        // change, and a refused request leaves the old time in place.
        attachment.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        attachmentEngine->updateAttachment(attachment);
        return this->answer();
    }

    virtual QString notFoundText() const { return u"Attachment not found by attachmentId."_s; }
    // Gives an error text when the attachment has to stay as it is.
    virtual QString change(Attachment* attachment) const = 0;
};

class RenameAttachmentRequestHandler
    : public AttachmentChangeHandler<RenameAttachmentRequest, RenameAttachmentResponse> {
    QString notFoundText() const override {
        return EngineError::msgAttachmentNotFoundByAttachmentId(m_request.attachmentId());
    }
    QString change(Attachment* attachment) const override {
        // Trimmed before both checks: a name made only of blanks counts as empty, and blanks
        // around a name neither use up the length limit nor get stored.
        const QString fileName = m_request.attachmentFileName().trimmed();
        if (fileName.isEmpty())
            return u"Attachment filename cannot be empty"_s;
        if (fileName.size() > MessageLimits::MaxNameLength)
            return u"Attachment filename is too long"_s;
        attachment->setFileName(fileName);
        return QString();
    }
};

class SetAttachmentFileChecksumRequestHandler
    : public AttachmentChangeHandler<SetAttachmentFileChecksumRequest, SetAttachmentFileChecksumResponse> {
    static constexpr qsizetype MaxChecksumSize = 64; // of any kind; a longer one would hide the message

    QString change(Attachment* attachment) const override {
        // A checksum that is already there is never replaced: a repeated request gets an error and
        // leaves the state untouched as well.
        if (!attachment->fileChecksum().isEmpty())
            return u"Attachment already has checksum"_s;
        // A size of 64 passes, 65 is refused.
        if (m_request.attachmentFileChecksum().size() > MaxChecksumSize)
            return u"Attachment checksum is too long"_s;
        attachment->setFileChecksum(m_request.attachmentFileChecksum());
        // Set on the same copy as the checksum, so one updateAttachment() call stores both.
        attachment->setAttachmentState(AttachmentState::UploadFromClientToServerInProgress);
        return QString();
    }
};

class UpdateAttachmentStateRequestHandler
    : public AttachmentChangeHandler<UpdateAttachmentStateRequest, UpdateAttachmentStateResponse> {
    QString change(Attachment* attachment) const override {
        // Looks at the stored state, not the requested one: a request can move an attachment into
        // the final state, but not out of it.
        if (attachment->attachmentState() == AttachmentState::ReadyForDownloadFromServerToClient)
            return u"AttachmentState is in it's final state."_s;
        attachment->setAttachmentState(m_request.attachmentState());
        return QString();
    }
};

} // namespace

// The handler classes are local to this file's unnamed namespace, so a new one can be reached from
// outside only if it is listed here.
HandlerTable attachmentHandlers() {
    return handlerTable<CreateAttachmentRequestHandler, DeleteAttachmentRequestHandler,
                        MoveAttachmentToAnotherTextMessageRequestHandler, RenameAttachmentRequestHandler,
                        SetAttachmentFileChecksumRequestHandler, UpdateAttachmentStateRequestHandler>();
}

} // namespace network_message_processor_impl
