#pragma once

#include <QByteArrayView>

#include <optional>

// The byte form that all message properties are written in: an ArgMap of nine keys in
// fixed order. Reading it in place takes a small part of the time that a map of its
// values takes, and lists of messages read it a hundred thousand times.
struct TextMessagePropertiesForm {
    qint8 priority;
    qint64 lastEditedUtcMillis;
    QByteArrayView readTimestamps;
    qint8 issueType;
    qint8 issueStatus;
    QByteArrayView issueAssignees; // little-endian 64-bit ids
    QByteArrayView dateTimeDuration;
    qint64 repliedToTextMessageId;
    QByteArrayView userReactions;

    // Views into the bytes; nothing when they are laid out in any other way.
    static std::optional<TextMessagePropertiesForm> read(QByteArrayView bytes);
    QByteArray toByteArray() const;

    // The same properties in this form, from any ArgMap: absent and mistyped values become
    // the defaults, and so does everything when the bytes are no ArgMap.
    static QByteArray normalized(const QByteArray& bytes);
};
