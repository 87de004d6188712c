/*
 * Defines the messages for synchronising attachments, from checksums of rooms through pages and
 * modification times to the attachments themselves. The headers of AttachmentSerializer and
 * NetworkMessageUtil complete the types that response headers only forward declare.
 */
#include "AttachmentIdToLastModifiedRequest.h"
#include "AttachmentIdToLastModifiedResponse.h"
#include "AttachmentPagesRequest.h"
#include "AttachmentPagesResponse.h"
#include "AttachmentSerializer.h"
#include "AttachmentSummaryChecksumsRequest.h"
#include "AttachmentSummaryChecksumsResponse.h"
#include "AttachmentsRequest.h"
#include "AttachmentsResponse.h"
#include "NetworkMessageUtil.h"

namespace client_server_protocol {

DEFINE_MESSAGE(AttachmentIdToLastModifiedRequest)
DEFINE_MESSAGE(AttachmentIdToLastModifiedResponse)
DEFINE_MESSAGE(AttachmentPagesRequest)
DEFINE_MESSAGE(AttachmentPagesResponse)
DEFINE_MESSAGE(AttachmentSummaryChecksumsRequest)
DEFINE_MESSAGE(AttachmentSummaryChecksumsResponse)
DEFINE_MESSAGE(AttachmentsRequest)
DEFINE_MESSAGE(AttachmentsResponse)

} // namespace client_server_protocol
