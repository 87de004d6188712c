#pragma once

#include "WebApiAccessToken.h"

#include <QHash>
#include <QMap>

// The Web API bearers of all users, at most one per user.
class WebApiAccessTokens {
public:
    void insert(const WebApiAccessToken& token);

    // -1 when no user has this token.
    qint64 userIdByTokenDataHash(const QByteArray& tokenDataHash) const;

    QByteArray toByteArray() const;
    static bool fromByteArray(const QByteArray& bytes, WebApiAccessTokens* tokens);
    static WebApiAccessTokens fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    QMap<qint64, WebApiAccessToken> m_userIdToTokenMap;
    QHash<QByteArray, qint64> m_tokenDataHashToUserIdHash;
};
