#include "TextMessageUserReactions.h"

#include "ArgReader.h"
#include "ReadErrorLog.h"

#include <QDateTime>

#include <algorithm>

TextMessageUserReactions TextMessageUserReactions::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};

    TextMessageUserReactions result;
    ArgReader reader(bytes);
    const qint32 groupCount = reader.nextInt32();
    for (qint32 i = 0; i < groupCount && !reader.hasError(); ++i) {
        const QString text = reader.nextString();
        const qint32 reactionCount = reader.nextInt32();
        QList<TextMessageUserReaction> reactions;
        for (qint32 j = 0; j < reactionCount && !reader.hasError(); ++j) {
            const qint64 userId = reader.nextInt64();
            reactions.append({text, userId, reader.nextInt64()});
        }
        result.m_groups.append(TextMessageUserReactionList(reactions));
    }
    if (!reader.hasError())
        return result;
    ReadErrorLog::critical<TextMessageUserReactions>("Cannot read reactions:", reader.errorText());
    return {};
}

QByteArray TextMessageUserReactions::toByteArray() const {
    if (m_groups.isEmpty())
        return {};

    ArgList args;
    args.appendInt32(static_cast<qint32>(m_groups.size()));
    for (const TextMessageUserReactionList& group : m_groups) {
        args.appendString(group.reactionUnicodeText());
        args.appendInt32(static_cast<qint32>(group.size()));
        for (const TextMessageUserReaction& reaction : group.reactions()) {
            args.appendInt64(reaction.userId);
            args.appendInt64(reaction.createdUtcMillis);
        }
    }
    return args.data();
}

void TextMessageUserReactions::toggleUserReaction(qint64 userId, const QString& reaction) {
    if (userId < 0)
        return;
    if (reaction.isEmpty()) {
        removeUserReaction(userId);
        return;
    }
    const TextMessageUserReaction previous = takeReactionBy(userId);
    if (previous.isNull() || previous.reactionUnicodeText != reaction)
        insertReaction({reaction, userId, QDateTime::currentMSecsSinceEpoch()});
    adjust();
}

bool TextMessageUserReactions::removeUserReaction(qint64 userId) {
    if (takeReactionBy(userId).isNull())
        return false;
    adjust();
    return true;
}

TextMessageUserReaction TextMessageUserReactions::takeReactionBy(qint64 userId) {
    for (TextMessageUserReactionList& group : m_groups) {
        const TextMessageUserReaction reaction = group.takeReactionBy(userId);
        if (!reaction.isNull())
            return reaction;
    }
    return NullReaction;
}

void TextMessageUserReactions::insertReaction(const TextMessageUserReaction& reaction) {
    for (TextMessageUserReactionList& group : m_groups) {
        if (group.reactionUnicodeText() == reaction.reactionUnicodeText) {
            group.insertReaction(reaction);
            return;
        }
    }
    m_groups.append(TextMessageUserReactionList({reaction}));
}

void TextMessageUserReactions::adjust() {
    m_groups.removeIf([](const TextMessageUserReactionList& group) { return group.isEmpty(); });
    std::stable_sort(m_groups.begin(), m_groups.end(),
                     [](const TextMessageUserReactionList& left, const TextMessageUserReactionList& right) {
                         return left.size() > right.size();
                     });
}
