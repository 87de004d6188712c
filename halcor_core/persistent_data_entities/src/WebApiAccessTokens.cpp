#include "WebApiAccessTokens.h"

#include "ArgList.h"
#include "ReadErrorLog.h"
#include "ToStringHelper.h"

#include <QDebug>

void WebApiAccessTokens::insert(const WebApiAccessToken& token) {
    if (token.isNull()) {
        qCritical() << "token.isNull()";
        return;
    }
    // A renewed token must not stay valid beside its successor.
    const QByteArray replacedHash = m_userIdToTokenMap.value(token.userId()).tokenDataHash();
    if (userIdByTokenDataHash(replacedHash) == token.userId())
        m_tokenDataHashToUserIdHash.remove(replacedHash);

    m_userIdToTokenMap.insert(token.userId(), token);
    m_tokenDataHashToUserIdHash.insert(token.tokenDataHash(), token.userId());
}

qint64 WebApiAccessTokens::userIdByTokenDataHash(const QByteArray& tokenDataHash) const {
    return m_tokenDataHashToUserIdHash.value(tokenDataHash, -1);
}

QByteArray WebApiAccessTokens::toByteArray() const {
    ArgList args;
    for (const WebApiAccessToken& token : m_userIdToTokenMap)
        args.appendByteArray(token.toByteArray());
    return args.data();
}

bool WebApiAccessTokens::fromByteArray(const QByteArray& bytes, WebApiAccessTokens* tokens) {
    ArgList args;
    if (!ArgList::fromByteArray(bytes, &args)) {
        ReadErrorLog::critical<WebApiAccessTokens>("Wrong args");
        return false;
    }

    WebApiAccessTokens readTokens;
    for (qint64 i = 0; i < args.size(); ++i) {
        QByteArray tokenBytes;
        if (!args.getByteArray(i, &tokenBytes)) {
            ReadErrorLog::critical<WebApiAccessTokens>("Wrong args");
            return false;
        }
        const auto token = WebApiAccessToken::fromByteArray(tokenBytes);
        if (!token.isNull())
            readTokens.insert(token);
    }
    *tokens = readTokens;
    return true;
}

WebApiAccessTokens WebApiAccessTokens::fromByteArray(const QByteArray& bytes) {
    WebApiAccessTokens tokens;
    fromByteArray(bytes, &tokens);
    return tokens;
}

QString WebApiAccessTokens::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_userIdToTokenMap.size()", m_userIdToTokenMap.size())
        .toString();
}
