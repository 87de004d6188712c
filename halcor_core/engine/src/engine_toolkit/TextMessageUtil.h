#pragma once

#include <QList>
#include <QString>

class Engine;

// Text messages mention a user as "@user#5"; doubled at signs stand for themselves.
class TextMessageUtil {
public:
    explicit TextMessageUtil(Engine* engine) : m_engine(engine) {}

    // Either list may be null. Positions, where the names begin, are added in the order of
    // the text, one for each mention; the ids come out sorted, each of them once.
    QString convertUserTagsToUserNames(const QString& text, QList<int>* userNamePositions,
                                       QList<qint64>* userIds) const;

private:
    Engine* m_engine;
};
