/*
 * Defines the messages for creating, changing, moving and deleting single attachments and for
 * transferring their content and thumbnails. The headers declare the classes through macros, and
 * the definitions follow here. AttachmentSerializer.h is included because
 * CreateAttachmentResponse.h only forward declares the serializer that encodes its attachment.
 */
#include "AttachmentSerializer.h"
#include "create/CreateAttachmentRequest.h"
#include "create/CreateAttachmentResponse.h"
#include "delete/DeleteAttachmentRequest.h"
#include "download/AttachmentChunkRequest.h"
#include "download/AttachmentChunkResponse.h"
#include "move_to_another_text_message/MoveAttachmentToAnotherTextMessageRequest.h"
#include "thumbnail/AttachmentThumbnailRequest.h"
#include "thumbnail/AttachmentThumbnailResponse.h"
#include "thumbnail/SetAttachmentThumbnailRequest.h"
#include "update/RenameAttachmentRequest.h"
#include "update/SetAttachmentFileChecksumRequest.h"
#include "update/UpdateAttachmentStateRequest.h"
#include "upload/AppendAttachmentChunkRequest.h"
#include "upload/AppendAttachmentChunkResponse.h"
#include "upload/AttachmentChecksumCalculationProgressBroadcast.h"
#include "upload/AttachmentFileInfoRequest.h"
#include "upload/AttachmentFileInfoResponse.h"
#include "upload/AttachmentUploadProgressEvent.h"

namespace client_server_protocol {

// A new message of this group needs a line here besides its class. Some responses, such as
// DeleteAttachmentResponse, share the header of their request and so have no include of their own.
DEFINE_MESSAGE(CreateAttachmentRequest)
DEFINE_MESSAGE(CreateAttachmentResponse)
DEFINE_MESSAGE(DeleteAttachmentRequest)
DEFINE_MESSAGE(DeleteAttachmentResponse)
DEFINE_MESSAGE(AttachmentChunkRequest)
DEFINE_MESSAGE(AttachmentChunkResponse)
DEFINE_MESSAGE(MoveAttachmentToAnotherTextMessageRequest)
DEFINE_MESSAGE(MoveAttachmentToAnotherTextMessageResponse)
DEFINE_MESSAGE(AttachmentThumbnailRequest)
DEFINE_MESSAGE(AttachmentThumbnailResponse)
DEFINE_MESSAGE(SetAttachmentThumbnailRequest)
DEFINE_MESSAGE(SetAttachmentThumbnailResponse)
DEFINE_MESSAGE(RenameAttachmentRequest)
DEFINE_MESSAGE(RenameAttachmentResponse)
DEFINE_MESSAGE(SetAttachmentFileChecksumRequest)
DEFINE_MESSAGE(SetAttachmentFileChecksumResponse)
DEFINE_MESSAGE(UpdateAttachmentStateRequest)
DEFINE_MESSAGE(UpdateAttachmentStateResponse)
DEFINE_MESSAGE(AppendAttachmentChunkRequest)
DEFINE_MESSAGE(AppendAttachmentChunkResponse)
DEFINE_MESSAGE(AttachmentChecksumCalculationProgressBroadcast)
DEFINE_MESSAGE(AttachmentFileInfoRequest)
DEFINE_MESSAGE(AttachmentFileInfoResponse)
DEFINE_MESSAGE(AttachmentUploadProgressEvent)

void CreateAttachmentRequest::describe(ToStringHelper& text) const {
    // The text names the text message before the room, unlike the field list in the header. This
    // order matters to readers of the text only.
    text.append("requestId()", requestId())
        .append("m_textMessageId", m_textMessageId)
        .append("m_roomId", m_roomId)
        .append("m_fileName", m_fileName)
        .append("m_fileSize", m_fileSize);
}

void AppendAttachmentChunkResponse::describe(ToStringHelper& text) const {
    // The label is m_error.name() while the field is m_chunkError, so search the logs for the
    // label.
    text.append("m_attachmentId", m_attachmentId).append("m_error.name()", m_chunkError);
}

} // namespace client_server_protocol
