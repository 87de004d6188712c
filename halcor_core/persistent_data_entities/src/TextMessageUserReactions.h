#pragma once

#include "TextMessageUserReactionList.h"

#include <QByteArray>

// All reactions to one message, grouped by what was chosen, the most chosen first.
// A user has one reaction at most.
class TextMessageUserReactions {
public:
    // Damaged bytes give no reactions at all, and a log line.
    static TextMessageUserReactions fromByteArray(const QByteArray& bytes);
    QByteArray toByteArray() const;

    const QList<TextMessageUserReactionList>& groups() const { return m_groups; }

    // The same text again takes the user's reaction back, another one replaces it,
    // an empty one removes it.
    void toggleUserReaction(qint64 userId, const QString& reaction);
    bool removeUserReaction(qint64 userId);

    // The steps of the above; groups may be empty or out of order until adjust().
    TextMessageUserReaction takeReactionBy(qint64 userId);
    void insertReaction(const TextMessageUserReaction& reaction);
    void adjust();

    bool operator==(const TextMessageUserReactions&) const = default;

private:
    QList<TextMessageUserReactionList> m_groups;
};
