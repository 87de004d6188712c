#include "create/CreateAttachmentRequest.h"
#include "delete/DeleteAttachmentRequest.h"

namespace client_server_protocol {

DEFINE_MESSAGE(CreateAttachmentRequest)
DEFINE_MESSAGE(DeleteAttachmentRequest)
DEFINE_MESSAGE(DeleteAttachmentResponse)

void CreateAttachmentRequest::describe(ToStringHelper& text) const {
    text.append("requestId()", requestId())
        .append("m_textMessageId", m_textMessageId)
        .append("m_roomId", m_roomId)
        .append("m_fileName", m_fileName)
        .append("m_fileSize", m_fileSize);
}

void DeleteAttachmentRequest::describe(ToStringHelper& text) const {
    text.append("m_attachmentId", m_attachmentId);
}

} // namespace client_server_protocol
