#pragma once

#include <QByteArray>
#include <QList>
#include <QString>

// What clients are told about one user session. Its id is a secret, so only the id's hash is in here.
class UserSessionInfo {
public:
    UserSessionInfo() = default;
    UserSessionInfo(const QByteArray& userSessionIdHash, qint64 userSessionCreatedUtcInMillis,
                    quint32 clientIpV4Address, qint8 clientType)
        : m_isNull(false),
          m_userSessionIdHash(userSessionIdHash),
          m_userSessionCreatedUtcInMillis(userSessionCreatedUtcInMillis),
          m_clientIpV4Address(clientIpV4Address),
          m_clientType(clientType) {}

    bool isNull() const { return m_isNull; }
    const QByteArray& userSessionIdHash() const { return m_userSessionIdHash; }
    qint64 userSessionCreatedUtcInMillis() const { return m_userSessionCreatedUtcInMillis; }
    quint32 clientIpV4Address() const { return m_clientIpV4Address; }
    qint8 clientType() const { return m_clientType; }

    QString toString() const;

private:
    bool m_isNull = true;
    QByteArray m_userSessionIdHash;
    qint64 m_userSessionCreatedUtcInMillis = 0;
    quint32 m_clientIpV4Address = 0;
    qint8 m_clientType = 0;
};

using UserSessionInfoList = QList<UserSessionInfo>;
