/*
 * Makes a watcher of each text message rule: an alias where the rule's arguments are wanted as
 * they are, a class where a shorter constructor may leave out the message type.
 */
#pragma once

#include "RuleWatcher.h"
#include "TextMessagePermissionRules.h"

using DeleteTextMessagePermissionWatcher = RuleWatcher<&permission_rules::deleteTextMessage>;
using CreateIssuesPermissionWatcher = RuleWatcher<&permission_rules::createIssues>;
using CreateMeetingsPermissionWatcher = RuleWatcher<&permission_rules::createMeetings>;
using SetIssuePropertyPermissionWatcher = RuleWatcher<&permission_rules::setIssueProperty>;

class CreateTextMessagePermissionWatcher : public RuleWatcher<&permission_rules::createTextMessage> {
public:
    using RuleWatcher::RuleWatcher;
    /* Asks about a Regular message, which needs no right beyond sending. The inherited constructor
       takes the type after inDiscussion. */
    CreateTextMessagePermissionWatcher(qint64 roomId, Flag inDiscussion, qint64 userId, Engine* engine,
                                       QObject* parent = nullptr)
        : RuleWatcher(roomId, inDiscussion, TextMessageType::Regular, userId, engine, parent) {}
};

class UpdateTextMessagePermissionWatcher : public RuleWatcher<&permission_rules::updateTextMessage> {
public:
    using RuleWatcher::RuleWatcher;
    /* Asks about an edit that keeps the type. The inherited constructor takes a new type after
       textMessageId. */
    UpdateTextMessagePermissionWatcher(qint64 textMessageId, qint64 userId, Engine* engine,
                                       QObject* parent = nullptr)
        : RuleWatcher(textMessageId, std::nullopt, userId, engine, parent) {}
};
