#pragma once

#include "FlatSet.h"

#include <QByteArray>
#include <QMap>

class TextMessage;

// The shape of the conversation in one room: what is top-level, which comments hang
// under it, and when each message was created.
class DiscussionChart {
public:
    DiscussionChart() = default;
    DiscussionChart(qint64 roomId, const FlatSet<qint64>& topLevelTextMessageIds,
                    const QMap<qint64, FlatSet<qint64>>& topLevelToChildrenMap,
                    const QMap<qint64, qint64>& textMessageIdToCreatedUtcMillisMap);

    static DiscussionChart fromByteArray(const QByteArray& bytes);
    QByteArray toByteArray() const;

    bool isNull() const { return m_isNull; }
    qint64 roomId() const { return m_roomId; }
    const FlatSet<qint64>& topLevelTextMessageIds() const { return m_topLevelTextMessageIds; }
    const QMap<qint64, FlatSet<qint64>>& topLevelToChildrenMap() const { return m_topLevelToChildrenMap; }
    const QMap<qint64, qint64>& textMessageIdToCreatedUtcMillisMap() const {
        return m_textMessageIdToCreatedUtcMillisMap;
    }

    bool hasChildren(qint64 textMessageId) const { return m_topLevelToChildrenMap.contains(textMessageId); }
    FlatSet<qint64> childrenTextMessageIds(qint64 textMessageId) const {
        return m_topLevelToChildrenMap.value(textMessageId);
    }

    void onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(const TextMessage& textMessage);
    // The comments of a deleted top-level message are deleted one by one, by calls of their own.
    void onTextMessageDeleted_usedByDiscussionChartCacheOnly(const TextMessage& textMessage);

private:
    bool isModifiableBy(const TextMessage& textMessage) const;

    bool m_isNull = true;
    qint64 m_roomId = 0;
    FlatSet<qint64> m_topLevelTextMessageIds;
    QMap<qint64, FlatSet<qint64>> m_topLevelToChildrenMap; // only messages that have comments
    QMap<qint64, qint64> m_textMessageIdToCreatedUtcMillisMap;
};
