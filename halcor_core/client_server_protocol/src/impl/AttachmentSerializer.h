/*
 * Describes how an attachment is laid out as a list of typed fields, from which the base class
 * template does the encoding.
 */
#pragma once

#include "AttachmentSet.h"
#include "RecordSerializer.h"

namespace client_server_protocol {

// The order of the fields is the order of the constructor arguments of Attachment, so both have to
// change together.
class AttachmentSerializer
    : public RecordSerializer<
          Attachment, Field<Int64, &Attachment::attachmentId>, Field<Int64, &Attachment::textMessageId>,
          Field<Int64, &Attachment::roomId>, Field<Enum<AttachmentState>, &Attachment::attachmentState>,
          Field<String, &Attachment::fileName>, Field<Int64, &Attachment::fileSize>,
          Field<ByteArray, &Attachment::fileChecksum>,
          Field<SelfEncoded<AttachmentProperties>, &Attachment::properties>,
          Field<Int64, &Attachment::createdUtcMillis>, Field<Int64, &Attachment::lastModifiedUtcMillis>> {};

} // namespace client_server_protocol
