#pragma once

#include <QByteArray>
#include <QDateTime>

// What a push service wants to see with every request, until it expires.
class PushToken {
public:
    PushToken() = default;
    PushToken(const QByteArray& accessToken, const QDateTime& expiresAt)
        : m_isNull(false), m_accessToken(accessToken), m_expiresAt(expiresAt) {}

    bool isNull() const { return m_isNull; }
    const QByteArray& accessToken() const { return m_accessToken; }
    const QDateTime& expiresAt() const { return m_expiresAt; }

    // Shows the token's length only.
    QString toString() const;

private:
    bool m_isNull = true;
    QByteArray m_accessToken;
    QDateTime m_expiresAt;
};
