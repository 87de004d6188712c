#pragma once

#include "Flag.h"
#include "FlatSet.h"
#include "Permission.h"

class Requester;

// What a user may do with files attached to text messages.
namespace permission_rules {

Permission createAttachmentWithNewTextMessage(const Requester& requester, qint64 roomId, Flag inDiscussion);
Permission createAttachmentForExistingTextMessage(const Requester& requester, qint64 textMessageId);
Permission uploadAttachment(const Requester& requester, qint64 attachmentId);
Permission downloadAttachment(const Requester& requester, qint64 attachmentId);
// The first denial counts, in the order of the ids.
Permission downloadAttachments(const Requester& requester, const FlatSet<qint64>& attachmentIds);
Permission renameOrDeleteAttachment(const Requester& requester, qint64 attachmentId);
Permission moveAttachmentToAnotherTextMessage(const Requester& requester, qint64 attachmentId,
                                              qint64 targetTextMessageId);

} // namespace permission_rules
