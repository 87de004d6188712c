/*
 * Implements a message as a handle on implicitly shared data. Copies point to one Data until a
 * change goes through one of them, when QSharedDataPointer gives that copy its own Data. Reading
 * through const methods makes no such copy.
 */
#include "TextMessage.h"

#include "SharedNull.h"
#include "ToStringHelper.h"

#include <QDateTime>

// Null messages need no Data of their own. A setter called on one detaches it first, so the shared
// null stays as it was; the message still reports isNull() afterwards, since the setters leave
// that flag alone.
TextMessage::TextMessage() : m_data(sharedNull<Data>()) {}

// The values fill Data by position: the empty braces are the QSharedData base and false is isNull.
// Four ids of the same type stand side by side, so a changed order in Data would still compile and
// mix them up.
TextMessage::TextMessage(qint64 textMessageId, qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                         const TextMessageType& textMessageType, const TextMarkupType& textMarkupType,
                         const QString& text, const TextMessageProperties& properties,
                         qint64 createdUtcMillis, qint64 lastModifiedUtcMillis)
    : m_data(new Data{{},
                      false,
                      textMessageId,
                      userId,
                      roomId,
                      parentTextMessageId,
                      textMessageType,
                      textMarkupType,
                      text,
                      properties,
                      createdUtcMillis,
                      lastModifiedUtcMillis}) {}

bool TextMessage::isEqualByDatabaseKeysAndParent(const TextMessage& left, const TextMessage& right) {
    return left.textMessageId() == right.textMessageId() && left.userId() == right.userId() &&
           left.roomId() == right.roomId() && left.parentTextMessageId() == right.parentTextMessageId();
}

void TextMessage::makeUnread(qint64 userId) {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    // This first write detaches the message from its copies, which keep their old times. One clock
    // reading serves both the message and the reader entry below.
    m_data->lastModifiedUtcMillis = now;
    TextMessageReadTimestamps& readTimestamps = m_data->properties.mutableTextMessageReadTimestamps();
    // Clearing before inserting leaves exactly one entry, that of the user who made the change.
    readTimestamps.clear();
    readTimestamps.insert(userId, now);
}

QString TextMessage::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_textMessageId", textMessageId())
        .append("m_userId", userId())
        .append("m_roomId", roomId())
        .append("m_parentTextMessageId", parentTextMessageId())
        .append("m_textMessageType.name()", textMessageType())
        .append("m_textMarkupType.name()", textMarkupType())
        .append("m_text", text())
        .append("m_properties", properties())
        .append("m_createdUtcMillis", createdUtcMillis())
        .append("m_lastModifiedUtcMillis", lastModifiedUtcMillis())
        .toString();
}

// Copies that still share their Data are equal without a look at the fields. The null flag counts
// too, so a null message differs from one built with the same default values.
bool TextMessage::operator==(const TextMessage& other) const {
    return m_data == other.m_data ||
           (isNull() == other.isNull() && isEqualByDatabaseKeysAndParent(*this, other) &&
            textMessageType() == other.textMessageType() && textMarkupType() == other.textMarkupType() &&
            text() == other.text() && properties() == other.properties() &&
            createdUtcMillis() == other.createdUtcMillis() &&
            lastModifiedUtcMillis() == other.lastModifiedUtcMillis());
}
