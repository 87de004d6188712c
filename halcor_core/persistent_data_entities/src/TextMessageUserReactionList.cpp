#include "TextMessageUserReactionList.h"

#include <algorithm>

namespace {

struct ReactionOrderComparator {
    bool operator()(const TextMessageUserReaction& left, const TextMessageUserReaction& right) const {
        return left.createdUtcMillis < right.createdUtcMillis;
    }
};

} // namespace

TextMessageUserReactionList::TextMessageUserReactionList(const QList<TextMessageUserReaction>& reactions)
    : m_reactions(reactions) {
    m_reactions.removeIf([](const TextMessageUserReaction& reaction) { return reaction.isNull(); });
    std::stable_sort(m_reactions.begin(), m_reactions.end(), ReactionOrderComparator());
}

QString TextMessageUserReactionList::reactionUnicodeText() const {
    return isEmpty() ? QString() : m_reactions.constFirst().reactionUnicodeText;
}

void TextMessageUserReactionList::insertReaction(const TextMessageUserReaction& reaction) {
    if (reaction.isNull())
        return;
    takeReactionBy(reaction.userId);
    const auto position =
        std::lower_bound(m_reactions.cbegin(), m_reactions.cend(), reaction, ReactionOrderComparator());
    m_reactions.insert(position, reaction);
}

TextMessageUserReaction TextMessageUserReactionList::takeReactionBy(qint64 userId) {
    for (qsizetype i = 0; i < m_reactions.size(); ++i) {
        if (m_reactions.at(i).userId == userId)
            return m_reactions.takeAt(i);
    }
    return NullReaction;
}
