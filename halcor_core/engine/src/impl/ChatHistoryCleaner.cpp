#include "ChatHistoryCleaner.h"

#include "AttachmentSet.h"
#include "DiscussionChart.h"
#include "EngineImpl.h"
#include "EntityIdRange.h"
#include "ExecutionMonitor.h"
#include "RoomEngineEvents.h"
#include "Storage.h"
#include "TextMessageSet.h"
#include "TimeRange.h"
#include "UserToRoomRelationEngine.h"

#include <QTimer>

using namespace std::chrono_literals;

namespace engine_impl {

namespace {

// Few enough to go at once: whoever has cleared a small room looks at it soon.
constexpr qsizetype ClearedAtOnce = 500;
constexpr qsizetype ClearedInOneTurn = 100;
constexpr auto PauseBetweenTurns = 50ms;

// These messages with their comments, the comments on those, and so on.
FlatSet<qint64> withComments(QList<qint64> textMessageIds, const DiscussionChart& chart) {
    for (qsizetype i = 0; i < textMessageIds.size(); ++i)
        textMessageIds += chart.childrenTextMessageIds(textMessageIds.at(i)).list();
    return FlatSet<qint64>(textMessageIds);
}

FlatSet<qint64> allCommentIds(const DiscussionChart& chart) {
    QList<qint64> commentIds;
    for (const FlatSet<qint64>& children : chart.topLevelToChildrenMap())
        commentIds += children.list();
    return FlatSet<qint64>(commentIds);
}

} // namespace

void ChatHistoryCleaner::clear(qint64 roomId, const TimeRange& timeRange) {
    const FlatSet<qint64> textMessageIds = textMessageIdsWithCommentsByTimeRange(roomId, timeRange);
    if (textMessageIds.isEmpty())
        return;
    const bool isBeingCleared = m_roomIdToRemainingIds.contains(roomId);
    m_roomIdToRemainingIds[roomId].unite(textMessageIds);
    if (!isBeingCleared)
        clearInTurns(roomId);
}

FlatSet<qint64> ChatHistoryCleaner::textMessageIdsWithCommentsByTimeRange(qint64 roomId,
                                                                          const TimeRange& timeRange) const {
    TextMessageDao* dao = m_storage->textMessageDao();
    const EntityIdRange range = dao->topLevelTextMessageIdRangeByRoomIdAndCreatedTimeRange(roomId, timeRange);
    const DiscussionChart chart = dao->discussionChartByRoomId(roomId);
    const QMap<qint64, qint64>& createdUtcMillis = chart.textMessageIdToCreatedUtcMillisMap();
    const FlatSet<qint64> storedIds(createdUtcMillis.keys());
    const FlatSet<qint64> topLevelIds = storedIds.subtracted(allCommentIds(chart));

    QList<qint64> idsToClear;
    std::ranges::copy_if(topLevelIds, std::back_inserter(idsToClear),
                         [&range](qint64 textMessageId) { return range.isInRange(textMessageId); });
    idsToClear = withComments(idsToClear, chart).list();
    // Comments that no top-level message leads to: it is gone, or in another room, or they answer
    // each other in a circle.
    for (const qint64 textMessageId : storedIds.subtracted(withComments(topLevelIds.list(), chart))) {
        const qint64 created = createdUtcMillis.value(textMessageId);
        if (timeRange.fromUtcInMillis() <= created && created < timeRange.toUtcInMillis())
            idsToClear.append(textMessageId);
    }
    return FlatSet<qint64>(idsToClear);
}

void ChatHistoryCleaner::clearInTurns(qint64 roomId) {
    ExecutionMonitor::insistOn(this, [this, roomId] {
        clearNewest(roomId);
        if (m_roomIdToRemainingIds.contains(roomId))
            QTimer::singleShot(PauseBetweenTurns, this, [this, roomId] { clearInTurns(roomId); });
    });
}

// From the newest to the oldest: no comment outlives its message when the server stops in between.
void ChatHistoryCleaner::clearNewest(qint64 roomId) {
    const FlatSet<qint64> remainingIds = m_roomIdToRemainingIds.value(roomId);
    const bool isLastTurn = remainingIds.size() <= ClearedAtOnce;
    const qsizetype restSize = isLastTurn ? 0 : remainingIds.size() - ClearedInOneTurn;
    const FlatSet<qint64> attachmentIds = deleteTextMessages(remainingIds.mid(restSize, -1));

    FlatSet<qint64> usersToNotify;
    if (isLastTurn) {
        m_roomIdToRemainingIds.remove(roomId);
        usersToNotify = m_engine->userToRoomRelationEngine()->userIdsByRoomId(roomId);
    } else {
        m_roomIdToRemainingIds.insert(roomId, remainingIds.mid(0, restSize));
    }
    // Each turn tells of its attachments, as nobody else knows whose files have to go.
    m_engine->announce(ChatHistoryClearedEngineEvent(roomId, attachmentIds, usersToNotify));
}

FlatSet<qint64> ChatHistoryCleaner::deleteTextMessages(const FlatSet<qint64>& textMessageIds) {
    QList<qint64> attachmentIds;
    m_engine->storeTogether([&] {
        // Some may be gone already.
        const TextMessageSet textMessages =
            m_storage->textMessageDao()->selectTextMessagesByTextMessageIds(textMessageIds);
        for (const TextMessage& textMessage : textMessages) {
            attachmentIds += deleteAttachments(textMessage.textMessageId()).list();
            m_storage->textMessageDao()->deleteTextMessageByTextMessageId(textMessage.textMessageId());
        }
    });
    return FlatSet<qint64>(attachmentIds);
}

FlatSet<qint64> ChatHistoryCleaner::deleteAttachments(qint64 textMessageId) {
    AttachmentDao* attachmentDao = m_storage->attachmentDao();
    const FlatSet<qint64> attachmentIds =
        attachmentDao->selectAttachmentsByTextMessageId(textMessageId).attachmentIds();
    m_engine->deleteAttachmentTasks(attachmentIds);
    for (const qint64 attachmentId : attachmentIds)
        attachmentDao->deleteAttachmentByAttachmentId(attachmentId);
    return attachmentIds;
}

} // namespace engine_impl
