/*
 * Keeps one room's message tree in step with inserted, updated and deleted messages, and leaves
 * the conversion to and from bytes to DiscussionChartSerializer. Both change methods first ask
 * isModifiableBy, so a null chart or a message of another room is logged and changes nothing.
 */
#include "DiscussionChart.h"

#include "DiscussionChartSerializer.h"
#include "TextMessage.h"

#include <QDebug>

DiscussionChart::DiscussionChart(qint64 roomId, const FlatSet<qint64>& topLevelTextMessageIds,
                                 const QMap<qint64, FlatSet<qint64>>& topLevelToChildrenMap,
                                 const QMap<qint64, qint64>& textMessageIdToCreatedUtcMillisMap)
    : m_isNull(false),
      m_roomId(roomId),
      m_topLevelTextMessageIds(topLevelTextMessageIds),
      m_topLevelToChildrenMap(topLevelToChildrenMap),
      m_textMessageIdToCreatedUtcMillisMap(textMessageIdToCreatedUtcMillisMap) {}

DiscussionChart DiscussionChart::fromByteArray(const QByteArray& bytes) {
    return DiscussionChartSerializer::fromByteArray(bytes);
}

QByteArray DiscussionChart::toByteArray() const {
    return DiscussionChartSerializer::toByteArray(*this);
}

void DiscussionChart::onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(
    const TextMessage& textMessage) {
    if (!isModifiableBy(textMessage))
        return;
    const qint64 textMessageId = textMessage.textMessageId();
    if (textMessage.isComment()) {
        // The parent is entered as top-level even if its own call has not come yet, so a comment
        // may arrive before its parent. Until then the parent has no creation time in the map.
        m_topLevelTextMessageIds.insert(textMessage.parentTextMessageId());
        m_topLevelToChildrenMap[textMessage.parentTextMessageId()].insert(textMessageId);
    } else {
        m_topLevelTextMessageIds.insert(textMessageId);
    }
    // Inserting overwrites, so an update of a known message leaves one entry, as it does in the id
    // sets above.
    m_textMessageIdToCreatedUtcMillisMap.insert(textMessageId, textMessage.createdUtcMillis());
}

void DiscussionChart::onTextMessageDeleted_usedByDiscussionChartCacheOnly(const TextMessage& textMessage) {
    if (!isModifiableBy(textMessage))
        return;
    const qint64 textMessageId = textMessage.textMessageId();
    m_topLevelTextMessageIds.remove(textMessageId);
    m_textMessageIdToCreatedUtcMillisMap.remove(textMessageId);
    // A deleted top-level message is done here; its entry in the children map goes when its last
    // comment is removed.
    if (!textMessage.isComment())
        return;
    const auto siblings = m_topLevelToChildrenMap.find(textMessage.parentTextMessageId());
    if (siblings == m_topLevelToChildrenMap.end())
        return;
    siblings->remove(textMessageId);
    // hasChildren only asks whether the key exists, so an empty set left behind would report
    // comments that are gone.
    if (siblings->isEmpty())
        m_topLevelToChildrenMap.erase(siblings);
}

bool DiscussionChart::isModifiableBy(const TextMessage& textMessage) const {
    if (m_isNull) {
        qCritical() << "The modifier method cannot be called on a null DiscussionChart.";
        return false;
    }
    if (textMessage.roomId() != m_roomId) {
        qCritical() << "Wrong roomId";
        return false;
    }
    return true;
}
