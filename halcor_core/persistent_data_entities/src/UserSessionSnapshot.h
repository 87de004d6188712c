#pragma once

#include "UserSessionSnapshotProperties.h"

// A logged-in session as it is stored, to live on after a restart of the server.
class UserSessionSnapshot {
public:
    UserSessionSnapshot(const QByteArray& userSessionId, qint64 userId,
                        const UserSessionSnapshotProperties& properties, qint64 lastAccessedByClientUtcMillis)
        : m_userSessionId(userSessionId),
          m_userId(userId),
          m_properties(properties),
          m_lastAccessedByClientUtcMillis(lastAccessedByClientUtcMillis) {}

    const QByteArray& userSessionId() const { return m_userSessionId; }
    qint64 userId() const { return m_userId; }
    const UserSessionSnapshotProperties& properties() const { return m_properties; }
    qint64 lastAccessedByClientUtcMillis() const { return m_lastAccessedByClientUtcMillis; }

    bool operator==(const UserSessionSnapshot&) const = default;

private:
    QByteArray m_userSessionId;
    qint64 m_userId;
    UserSessionSnapshotProperties m_properties;
    qint64 m_lastAccessedByClientUtcMillis;
};
