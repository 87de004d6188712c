#pragma once

#include <QString>

struct TextMessageUserReaction {
    QString reactionUnicodeText;
    qint64 userId = -1;
    qint64 createdUtcMillis = 0;

    bool isNull() const { return reactionUnicodeText.isNull() || userId < 0; }

    bool operator==(const TextMessageUserReaction& other) const {
        if (isNull() || other.isNull())
            return isNull() && other.isNull();
        return reactionUnicodeText == other.reactionUnicodeText && userId == other.userId &&
               createdUtcMillis == other.createdUtcMillis;
    }
};

inline const TextMessageUserReaction NullReaction;
