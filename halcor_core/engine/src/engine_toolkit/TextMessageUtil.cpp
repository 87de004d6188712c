/*
 * Turns user tags in message text into user names and reports where the names stand and whom they
 * mean. It walks through the matches, copying the text between them with its at signs unescaped.
 */
#include "TextMessageUtil.h"

#include "Engine.h"
#include "FlatSet.h"
#include "User.h"
#include "UserEngine.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {

QString withSingleAtSigns(QStringView text) {
    return text.toString().replace("@@"_L1, "@"_L1);
}

} // namespace

// Only the text around the tags is unescaped: user names may hold doubled at signs.
QString TextMessageUtil::convertUserTagsToUserNames(const QString& text, QList<int>* userNamePositions,
                                                    QList<qint64>* userIds) const {
    static const QRegularExpression tagPattern(u"(@+)user#(\\d+)"_s);
    QString result;
    qsizetype copiedTo = 0;
    for (const QRegularExpressionMatch& match : tagPattern.globalMatch(text)) {
        bool isUserId = false;
        const qint64 userId = match.capturedView(2).toLongLong(&isUserId);
        // An even run of at signs is all escapes: "@@user#5" comes out as "@user#5". Digits that
        // overflow qint64 are no id either. Since copiedTo stays put, the skipped text is copied
        // with the next piece.
        if (match.capturedLength(1) % 2 == 0 || !isUserId)
            continue;
        // Includes the tag's own at sign, so "Hi @user#5" gives "Hi @" and the name begins at
        // position 4.
        result += withSingleAtSigns(QStringView(text).sliced(copiedTo, match.capturedEnd(1) - copiedTo));
        copiedTo = match.capturedEnd();
        const User user = m_engine->userEngine()->findUserByUserId(userId);
        if (user.isNull()) {
            // Such a mention adds neither a position nor an id.
            result += "unknown"_L1;
            result += match.capturedView(2);
            continue;
        }
        if (userNamePositions)
            userNamePositions->append(int(result.size()));
        if (userIds)
            userIds->append(userId);
        result += user.userName();
    }
    if (userIds)
        FlatSet<qint64>::sortAndRemoveDuplicates(userIds);
    return result + withSingleAtSigns(QStringView(text).sliced(copiedTo));
}
