/*
 * Defines the events for text messages being created, updated, deleted or marked as read.
 * Creations and updates carry sets, so one event can cover several messages, while a deletion
 * carries a single whole message.
 */
#pragma once

#include "EngineEventFields.h"
#include "TextMessage.h"
#include "TextMessageSet.h"

// Has no print(), so it can only be part of a brief event; a detailed one would not compile with
// it.
struct TextMessageField {
    using Type = TextMessage;
    Type textMessage;
};

struct TextMessagesField {
    using Type = TextMessageSet;
    Type textMessages;
    void print(ToStringHelper* text) const { text->append("m_textMessages", textMessages); }
};

// Matches TextMessagesField in type, so the order of the constructor's arguments matters: new
// messages first, then the old.
struct OldTextMessagesField {
    using Type = TextMessageSet;
    Type oldTextMessages;
    void print(ToStringHelper* text) const { text->append("m_oldTextMessages", oldTextMessages); }
};

using TextMessagesCreatedEngineEvent = DetailedEngineEvent<EngineEventType::TextMessagesCreatedEngineEvent,
                                                           TextMessagesField, IsNewlyCreatedField>;

using TextMessagesUpdatedEngineEvent = DetailedEngineEvent<EngineEventType::TextMessagesUpdatedEngineEvent,
                                                           TextMessagesField, OldTextMessagesField>;

using TextMessageDeletedEngineEvent =
    BriefEngineEvent<EngineEventType::TextMessageDeletedEngineEvent, TextMessageField>;

// The user is the reader.
using TextMessagesMarkedAsReadEngineEvent =
    BriefEngineEvent<EngineEventType::TextMessagesMarkedAsReadEngineEvent, UserIdField>;
