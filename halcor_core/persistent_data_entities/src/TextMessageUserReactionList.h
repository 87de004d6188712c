#pragma once

#include "TextMessageUserReaction.h"

#include <QList>

// The users who chose one and the same reaction, the earliest first.
class TextMessageUserReactionList {
public:
    explicit TextMessageUserReactionList(const QList<TextMessageUserReaction>& reactions);

    // The text of the group; null when the group is empty.
    QString reactionUnicodeText() const;
    const QList<TextMessageUserReaction>& reactions() const { return m_reactions; }
    qsizetype size() const { return m_reactions.size(); }
    bool isEmpty() const { return m_reactions.isEmpty(); }

    void insertReaction(const TextMessageUserReaction& reaction);
    // The null reaction when the user has none here.
    TextMessageUserReaction takeReactionBy(qint64 userId);

    bool operator==(const TextMessageUserReactionList&) const = default;

private:
    QList<TextMessageUserReaction> m_reactions;
};
