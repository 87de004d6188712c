/*
 * Gives the rules two sets of helpers: lookups that go through the requester's engine, and denials
 * whose reason names the ids that weren't found. A lookup may return a null record, so a rule such
 * as deleteRoom() tests isNull() and returns the matching denial before it reads the record.
 */
#include "RuleRecords.h"

#include "Attachment.h"
#include "AttachmentEngine.h"
#include "EngineError.h"
#include "Requester.h"
#include "Room.h"
#include "RoomEngine.h"
#include "TextMessage.h"
#include "TextMessageEngine.h"
#include "UserEngine.h"

namespace permission_rules {

// Takes any user's id; the requester's own record comes from Requester::user().
User findUser(const Requester& requester, qint64 userId) {
    return requester.engine()->userEngine()->findUserByUserId(userId);
}

Room findRoom(const Requester& requester, qint64 roomId) {
    return requester.engine()->roomEngine()->findRoomByRoomId(roomId);
}

TextMessage findTextMessage(const Requester& requester, qint64 textMessageId) {
    return requester.engine()->textMessageEngine()->findTextMessageByTextMessageId(textMessageId);
}

Attachment findAttachment(const Requester& requester, qint64 attachmentId) {
    return requester.engine()->attachmentEngine()->findAttachmentByAttachmentId(attachmentId);
}

Permission userNotFound(qint64 userId) {
    return Permission::denied(EngineError::msgUserNotFoundByUserId(userId));
}

Permission roomNotFound(qint64 roomId) {
    return Permission::denied(EngineError::msgRoomNotFoundByRoomId(roomId));
}

// Both ids are qint64 and the user comes first: user 1 and room 2 give a reason with userId=1 and
// roomId=2.
Permission membershipNotFound(qint64 userId, qint64 roomId) {
    return Permission::denied(EngineError::msgUserToRoomRelationNotFound(userId, roomId));
}

Permission textMessageNotFound(qint64 textMessageId) {
    return Permission::denied(EngineError::msgTextMessageNotFoundByTextMessageId(textMessageId));
}

Permission attachmentNotFound(qint64 attachmentId) {
    return Permission::denied(EngineError::msgAttachmentNotFoundByAttachmentId(attachmentId));
}

} // namespace permission_rules
