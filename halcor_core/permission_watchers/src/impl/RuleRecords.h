#pragma once

#include "Permission.h"

class Attachment;
class Requester;
class Room;
class TextMessage;
class User;

// The records that rules are about, and the denials for want of one.
namespace permission_rules {

User findUser(const Requester& requester, qint64 userId);
Room findRoom(const Requester& requester, qint64 roomId);
TextMessage findTextMessage(const Requester& requester, qint64 textMessageId);
Attachment findAttachment(const Requester& requester, qint64 attachmentId);

Permission userNotFound(qint64 userId);
Permission roomNotFound(qint64 roomId);
Permission membershipNotFound(qint64 userId, qint64 roomId);
Permission textMessageNotFound(qint64 textMessageId);
Permission attachmentNotFound(qint64 attachmentId);

} // namespace permission_rules
