#pragma once

#include "FlatSet.h"

#include <QByteArray>
#include <QMap>

// What one user has not read yet, room by room.
class UnreadTextMessagesSummary {
public:
    UnreadTextMessagesSummary() = default;
    UnreadTextMessagesSummary(qint64 userId,
                              const QMap<qint64, FlatSet<qint64>>& roomIdToUnreadTextMessageIdsMap)
        : m_isNull(false),
          m_userId(userId),
          m_roomIdToUnreadTextMessageIdsMap(roomIdToUnreadTextMessageIdsMap) {}

    // A null summary is no bytes at all. Damaged bytes give a null summary and a log line.
    static UnreadTextMessagesSummary fromByteArray(const QByteArray& bytes);
    QByteArray toByteArray() const;

    bool isNull() const { return m_isNull; }
    qint64 userId() const { return m_userId; }
    const QMap<qint64, FlatSet<qint64>>& roomIdToUnreadTextMessageIdsMap() const {
        return m_roomIdToUnreadTextMessageIdsMap;
    }
    qint32 unreadTextMessagesByRoomCount(qint64 roomId) const;

private:
    bool m_isNull = true;
    qint64 m_userId = 0;
    QMap<qint64, FlatSet<qint64>> m_roomIdToUnreadTextMessageIdsMap;
};
