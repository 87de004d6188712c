#pragma once

#include <QString>

// The texts for records that are missing or there twice, as clients and the log see them.
class EngineError {
public:
    static QString msgUserToRoomRelationNotFound(qint64 userId, qint64 roomId);
    static QString msgUserNotFoundByUserId(qint64 userId);
    static QString msgRoomNotFoundByRoomId(qint64 roomId);
    static QString msgAttachmentNotFoundByAttachmentId(qint64 attachmentId);
    static QString msgTextMessageNotFoundByTextMessageId(qint64 textMessageId);
    static QString msgTopLevelTextMessageExpectedByTextMessageId(qint64 textMessageId);
    static QString msgTextMessageAlreadyExistsWithTextMessageId(qint64 textMessageId);
};
