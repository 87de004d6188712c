#pragma once

#include "TextMarkupType.h"
#include "TextMessageProperties.h"
#include "TextMessageType.h"

#include <QSharedDataPointer>

// One message in a room. A message with a parent is a comment on that top-level message.
class TextMessage {
public:
    TextMessage();
    TextMessage(qint64 textMessageId, qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                const TextMessageType& textMessageType, const TextMarkupType& textMarkupType,
                const QString& text, const TextMessageProperties& properties, qint64 createdUtcMillis,
                qint64 lastModifiedUtcMillis);

    static bool isParentTextMessageIdDefined(qint64 parentTextMessageId) { return parentTextMessageId > 0; }
    // Whether an update keeps the message's identity, author, room and parent.
    static bool isEqualByDatabaseKeysAndParent(const TextMessage& left, const TextMessage& right);

    bool isNull() const { return m_data->isNull; }
    qint64 textMessageId() const { return m_data->textMessageId; }
    qint64 userId() const { return m_data->userId; }
    qint64 roomId() const { return m_data->roomId; }
    qint64 parentTextMessageId() const { return m_data->parentTextMessageId; }
    bool isComment() const { return isParentTextMessageIdDefined(m_data->parentTextMessageId); }
    const TextMessageType& textMessageType() const { return m_data->textMessageType; }
    const TextMarkupType& textMarkupType() const { return m_data->textMarkupType; }
    const QString& text() const { return m_data->text; }
    const TextMessageProperties& properties() const { return m_data->properties; }
    qint64 createdUtcMillis() const { return m_data->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_data->lastModifiedUtcMillis; }

    void setTextMessageType(const TextMessageType& type) { m_data->textMessageType = type; }
    void setTextMarkupType(const TextMarkupType& type) { m_data->textMarkupType = type; }
    void setText(const QString& text) { m_data->text = text; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { m_data->lastModifiedUtcMillis = utcMillis; }
    // Not an overload of properties(): reading would then copy the record of a message that can change.
    TextMessageProperties& mutableProperties() { return m_data->properties; }

    // Marks the message as changed by this user now, and so as unread by everybody else.
    void makeUnread(qint64 userId);

    QString toString() const;

    bool operator==(const TextMessage& other) const;

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 textMessageId = 0;
        qint64 userId = 0;
        qint64 roomId = 0;
        qint64 parentTextMessageId = 0; // 0 or less: none
        TextMessageType textMessageType;
        TextMarkupType textMarkupType;
        QString text;
        TextMessageProperties properties;
        qint64 createdUtcMillis = 0;
        qint64 lastModifiedUtcMillis = 0;
    };

    QSharedDataPointer<Data> m_data;
};

Q_DECLARE_TYPEINFO(TextMessage, Q_RELOCATABLE_TYPE);
