/*
 * Binds each attachment rule to a RuleWatcher at compile time, so that a watcher and a direct call
 * of the rule share one decision. A watcher is constructed with the rule's arguments after the
 * requester, followed by the user id, the engine and the parent.
 */
#pragma once

#include "AttachmentPermissionRules.h"
#include "RuleWatcher.h"

using CreateAttachmentWithNewTextMessagePermissionWatcher =
    RuleWatcher<&permission_rules::createAttachmentWithNewTextMessage>;
using CreateAttachmentForExistingTextMessagePermissionWatcher =
    RuleWatcher<&permission_rules::createAttachmentForExistingTextMessage>;
using UploadAttachmentPermissionWatcher = RuleWatcher<&permission_rules::uploadAttachment>;
using RenameOrDeleteAttachmentPermissionWatcher = RuleWatcher<&permission_rules::renameOrDeleteAttachment>;
using MoveAttachmentToAnotherTextMessagePermissionWatcher =
    RuleWatcher<&permission_rules::moveAttachmentToAnotherTextMessage>;

class DownloadAttachmentPermissionWatcher : public RuleWatcher<&permission_rules::downloadAttachments> {
public:
    using RuleWatcher::RuleWatcher;
    /* Turns a single id into a set of one, so both ways of construction run the same rule. */
    DownloadAttachmentPermissionWatcher(qint64 attachmentId, qint64 userId, Engine* engine,
                                        QObject* parent = nullptr)
        : RuleWatcher(FlatSet<qint64>({attachmentId}), userId, engine, parent) {}
};
