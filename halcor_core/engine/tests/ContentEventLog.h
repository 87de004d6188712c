/*
 * Turns engine events into short lines that tests can compare. The connection made in the
 * constructor sends each event through describe(), which chooses the wording by the event's class.
 * Events of other classes are kept in their own debug text, so an unexpected one makes a
 * comparison fail instead of going unnoticed.
 */
#pragma once

#include "AttachmentEngineEvents.h"
#include "Engine.h"
#include "TextMessageEngineEvents.h"

#include <QStringList>

// What an engine announces about text messages and attachments, by their ids:
// the debug texts of some of these events don't tell them.
class ContentEventLog {
public:
    explicit ContentEventLog(Engine* engine) {
        // With m_receiver as its context the connection ends together with this log, so the engine
        // may outlive it.
        QObject::connect(engine, &Engine::engineEvent, &m_receiver,
                         [this](const EngineEvent& event) { m_lines << describe(event); });
    }

    // Leaves the log empty, so each call gives only what came since the last one.
    QStringList take() { return std::exchange(m_lines, {}); }

private:
    static QString describe(const EngineEvent& event) {
        if (const auto* created = event.as<TextMessagesCreatedEngineEvent>())
            return QStringLiteral("%1 created%2")
                .arg(texts(created->textMessages), created->isNewlyCreated ? u"" : u" elsewhere");
        if (const auto* updated = event.as<TextMessagesUpdatedEngineEvent>())
            return QStringLiteral("%1 updated, was %2")
                .arg(texts(updated->textMessages), texts(updated->oldTextMessages));
        if (const auto* deleted = event.as<TextMessageDeletedEngineEvent>())
            return QStringLiteral("%1 deleted").arg(text(deleted->textMessage));
        if (const auto* created = event.as<AttachmentCreatedEngineEvent>())
            return QStringLiteral("%1 created%2")
                .arg(text(created->attachment), created->isNewlyCreated ? u"" : u" elsewhere");
        if (const auto* updated = event.as<AttachmentUpdatedEngineEvent>())
            return QStringLiteral("%1 updated, was %2")
                .arg(text(updated->attachment), text(updated->oldAttachment));
        // This event carries ids and no attachment, so text() can't be used for it.
        if (const auto* deleted = event.as<AttachmentDeletedEngineEvent>())
            return QStringLiteral("file %1 of %2 deleted")
                .arg(deleted->attachmentId)
                .arg(deleted->textMessageId);
        return event.toString();
    }

    // The messages of one event share a line: 1 with text a and 2 with text b become "1:a+2:b".
    static QString texts(const TextMessageSet& textMessages) {
        QStringList each;
        for (const TextMessage& textMessage : textMessages)
            each << text(textMessage);
        return each.join(u'+');
    }

    static QString text(const TextMessage& textMessage) {
        return QStringLiteral("%1:%2").arg(textMessage.textMessageId()).arg(textMessage.text());
    }

    static QString text(const Attachment& attachment) {
        return QStringLiteral("file %1 of %2").arg(attachment.attachmentId()).arg(attachment.textMessageId());
    }

    // Declared before m_receiver and so destroyed after it: the connection is cut while the lines
    // still exist.
    QStringList m_lines;
    QObject m_receiver;
};
