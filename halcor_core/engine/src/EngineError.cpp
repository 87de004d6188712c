/*
 * Puts the given ids into fixed English sentences, one for each kind of error, and neither throws
 * nor logs anything itself.
 */
#include "EngineError.h"

using namespace Qt::StringLiterals;

QString EngineError::msgUserToRoomRelationNotFound(qint64 userId, qint64 roomId) {
    // Each arg() fills the lowest marker that is left, so the order of the calls matters: user 7
    // and room 3 give "UserToRoomRelation not found by userId=7 and roomId=3."
    return u"UserToRoomRelation not found by userId=%1 and roomId=%2."_s.arg(userId).arg(roomId);
}

QString EngineError::msgUserNotFoundByUserId(qint64 userId) {
    return u"User not found by userId=%1."_s.arg(userId);
}

QString EngineError::msgRoomNotFoundByRoomId(qint64 roomId) {
    return u"Room not found by roomId=%1."_s.arg(roomId);
}

QString EngineError::msgAttachmentNotFoundByAttachmentId(qint64 attachmentId) {
    return u"Attachment not found by attachmentId=%1."_s.arg(attachmentId);
}

QString EngineError::msgTextMessageNotFoundByTextMessageId(qint64 textMessageId) {
    return u"TextMessage not found by textMessageId=%1."_s.arg(textMessageId);
}

// For an id that must not be that of a comment, which is a message with a parent.
QString EngineError::msgTopLevelTextMessageExpectedByTextMessageId(qint64 textMessageId) {
    return u"Top level TextMessage expected by textMessageId=%1."_s.arg(textMessageId);
}

QString EngineError::msgTextMessageAlreadyExistsWithTextMessageId(qint64 textMessageId) {
    return u"TextMessage already exists with textMessageId=%1."_s.arg(textMessageId);
}
