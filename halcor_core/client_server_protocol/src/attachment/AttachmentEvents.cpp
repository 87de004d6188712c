/*
 * Defines the events about attachments, with the full AttachmentSerializer at hand, which the
 * created event's header only forward declares.
 */
#include "attachment/create/AttachmentCreatedEvent.h"
#include "attachment/delete/AttachmentDeletedEvent.h"
#include "attachment/update/AttachmentChangedEvent.h"

#include "AttachmentSerializer.h"

namespace client_server_protocol {

DEFINE_MESSAGE(AttachmentCreatedEvent)
DEFINE_MESSAGE(AttachmentChangedEvent)
DEFINE_MESSAGE(AttachmentDeletedEvent)

} // namespace client_server_protocol
