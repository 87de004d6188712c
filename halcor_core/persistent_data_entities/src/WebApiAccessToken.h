#pragma once

#include <QByteArray>

// The long-lived bearer of one user for the Web API. Only a digest of the token is kept.
class WebApiAccessToken {
public:
    WebApiAccessToken() = default;
    WebApiAccessToken(qint64 userId, qint64 expireUtcInMillis, const QByteArray& tokenDataHash);

    bool isNull() const { return m_isNull; }
    qint64 userId() const { return m_userId; }
    qint64 expireUtcInMillis() const { return m_expireUtcInMillis; }
    const QByteArray& tokenDataHash() const { return m_tokenDataHash; }

    QByteArray toByteArray() const;
    static WebApiAccessToken fromByteArray(const QByteArray& bytes);

private:
    bool m_isNull = true;
    qint64 m_userId = 0;
    qint64 m_expireUtcInMillis = 0;
    QByteArray m_tokenDataHash;
};
