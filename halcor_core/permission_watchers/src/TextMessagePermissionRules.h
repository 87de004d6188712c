/*
 * Declares the rules on text messages as free functions with the requester first, the form that
 * RuleWatcher needs to make a watcher of them.
 */
#pragma once

#include "Flag.h"
#include "Permission.h"
#include "TextMessageType.h"

#include <optional>

class Requester;

// Who may write, change and delete text messages, among them issues and meetings.
namespace permission_rules {

Permission createTextMessage(const Requester& requester, qint64 roomId, Flag inDiscussion,
                             const TextMessageType& type);
Permission createIssues(const Requester& requester, qint64 roomId);
Permission createMeetings(const Requester& requester, qint64 roomId, Flag inDiscussion);
// Without newType the type stays, and only the right to change the message is asked.
Permission updateTextMessage(const Requester& requester, qint64 textMessageId,
                             const std::optional<TextMessageType>& newType = {});
Permission deleteTextMessage(const Requester& requester, qint64 textMessageId);
Permission setIssueProperty(const Requester& requester, qint64 textMessageId);

} // namespace permission_rules
