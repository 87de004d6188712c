#include "WebApiAccessToken.h"

#include "ArgList.h"

#include <QDebug>

WebApiAccessToken::WebApiAccessToken(qint64 userId, qint64 expireUtcInMillis, const QByteArray& tokenDataHash)
    : m_isNull(false),
      m_userId(userId),
      m_expireUtcInMillis(expireUtcInMillis),
      m_tokenDataHash(tokenDataHash) {}

QByteArray WebApiAccessToken::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendInt64(m_userId);
    args.appendInt64(m_expireUtcInMillis);
    args.appendByteArray(m_tokenDataHash);
    return args.data();
}

WebApiAccessToken WebApiAccessToken::fromByteArray(const QByteArray& bytes) {
    ArgList args;
    qint64 userId = 0;
    qint64 expireUtcInMillis = 0;
    QByteArray tokenDataHash;
    if (!ArgList::fromByteArray(bytes, &args) || !args.getInt64(0, &userId) ||
        !args.getInt64(1, &expireUtcInMillis) || !args.getByteArray(2, &tokenDataHash)) {
        qCritical() << "Wrong args";
        return {};
    }
    return WebApiAccessToken(userId, expireUtcInMillis, tokenDataHash);
}
