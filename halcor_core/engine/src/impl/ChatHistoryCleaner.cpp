#include "ChatHistoryCleaner.h"

#include "DiscussionChart.h"
#include "EngineImpl.h"
#include "ExecutionMonitor.h"
#include "RoomEngineEvents.h"
#include "Storage.h"
#include "TimeRange.h"
#include "UserToRoomRelationEngine.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QDebug>
#include <QTimer>

#include <algorithm>
#include <limits>

namespace engine_impl {

namespace {

// These messages with their comments, the comments on those, and so on.
FlatSet<qint64> withComments(QList<qint64> textMessageIds, const DiscussionChart& chart) {
    for (qsizetype i = 0; i < textMessageIds.size(); ++i)
        textMessageIds += chart.childrenTextMessageIds(textMessageIds.at(i)).list();
    return FlatSet<qint64>(textMessageIds);
}

FlatSet<qint64> storedTopLevelIds(const DiscussionChart& chart) {
    QList<qint64> commentIds;
    for (const FlatSet<qint64>& children : chart.topLevelToChildrenMap())
        commentIds += children.list();
    return FlatSet<qint64>(chart.textMessageIdToCreatedUtcMillisMap().keys())
        .subtracted(FlatSet<qint64>(commentIds));
}

FlatSet<qint64> createdIn(const TimeRange& timeRange, const FlatSet<qint64>& textMessageIds,
                          const DiscussionChart& chart) {
    QList<qint64> createdIds;
    for (const qint64 textMessageId : textMessageIds) {
        const qint64 created = chart.textMessageIdToCreatedUtcMillisMap().value(textMessageId);
        if (timeRange.fromUtcInMillis() <= created && created < timeRange.toUtcInMillis())
            createdIds.append(textMessageId);
    }
    return FlatSet<qint64>(createdIds);
}

// Comments of this time that no top-level message leads to: it is gone, or in another room, or they answer
// each other in a circle.
FlatSet<qint64> strayCommentIds(const DiscussionChart& chart, const TimeRange& timeRange) {
    const FlatSet<qint64> storedIds(chart.textMessageIdToCreatedUtcMillisMap().keys());
    const FlatSet<qint64> reachableIds = withComments(storedTopLevelIds(chart).list(), chart);
    return createdIn(timeRange, storedIds.subtracted(reachableIds), chart);
}

} // namespace

ChatHistoryCleaner::ChatHistoryCleaner(Storage* storage, EngineImpl* engine)
    : m_storage(storage), m_engine(engine) {
    connect(QCoreApplication::instance(), &QCoreApplication::aboutToQuit, this,
            &ChatHistoryCleaner::clearRest);
}

void ChatHistoryCleaner::clear(qint64 roomId, const TimeRange& timeRange) {
    const FlatSet<qint64> textMessageIds = textMessageIdsWithCommentsByTimeRange(roomId, timeRange);
    if (textMessageIds.isEmpty())
        return;
    const bool isClearing = !m_clearings.isEmpty();
    Clearing& clearing = m_clearings[roomId];
    clearing.textMessageIds.unite(textMessageIds);
    clearing.remainingIds.unite(textMessageIds);
    if (isClearing)
        return;
    m_clearingSinceUtcMillis = QDateTime::currentMSecsSinceEpoch();
    clearInTurns();
}

FlatSet<qint64> ChatHistoryCleaner::textMessageIdsWithCommentsByTimeRange(qint64 roomId,
                                                                          const TimeRange& timeRange) const {
    const DiscussionChart chart = m_storage->textMessageDao()->discussionChartByRoomId(roomId);
    return withComments(createdIn(timeRange, storedTopLevelIds(chart), chart).list(), chart)
        .unite(strayCommentIds(chart, timeRange));
}

// When the program is quitting, a turn may find nothing left.
void ChatHistoryCleaner::clearInTurns() {
    ExecutionMonitor::insistOn(this, [this] {
        if (!m_clearings.isEmpty())
            clearNewest(smallestRoomId());
        if (!m_clearings.isEmpty())
            QTimer::singleShot(EngineImpl::PauseBetweenTurns, this, &ChatHistoryCleaner::clearInTurns);
    });
}

// Whoever has cleared a history was told that it is gone.
void ChatHistoryCleaner::clearRest() {
    if (m_clearings.isEmpty())
        return;
    qInfo() << "Clearing the rest of the chat histories before the end...";
    ExecutionMonitor::execute([this] {
        while (!m_clearings.isEmpty())
            clearNewest(smallestRoomId());
    });
}

// One room each time, however many there are. The smallest comes first, so that none waits for a large one.
qint64 ChatHistoryCleaner::smallestRoomId() const {
    const auto isSmaller = [](const Clearing& left, const Clearing& right) {
        return left.remainingIds.size() < right.remainingIds.size();
    };
    return std::min_element(m_clearings.cbegin(), m_clearings.cend(), isSmaller).key();
}

// From the newest to the oldest: no comment outlives its message when the server stops in between.
void ChatHistoryCleaner::clearNewest(qint64 roomId) {
    const FlatSet<qint64> remainingIds = m_clearings.value(roomId).remainingIds;
    const bool isLastTurn = remainingIds.size() <= EngineImpl::DeletedAtOnce;
    const qsizetype restSize = isLastTurn ? 0 : remainingIds.size() - EngineImpl::DeletedInOneTurn;
    FlatSet<qint64> attachmentIds;
    m_engine->storeTogether([&] {
        attachmentIds = m_engine->deleteTextMessages(remainingIds.mid(restSize, -1));
        if (isLastTurn)
            attachmentIds.unite(m_engine->deleteTextMessages(newStrayCommentIds(roomId)));
    });

    FlatSet<qint64> usersToNotify;
    if (isLastTurn)
        usersToNotify = m_engine->userToRoomRelationEngine()->userIdsByRoomId(roomId);
    // Each turn tells of its attachments, as nobody else knows whose files have to go.
    m_engine->announce(ChatHistoryClearedEngineEvent(roomId, attachmentIds, usersToNotify));

    if (isLastTurn)
        m_clearings.remove(roomId);
    else
        m_clearings[roomId].remainingIds = remainingIds.mid(0, restSize);
}

// Until they are told, members answer messages that are gone already. Other comments stay, also without a
// top-level message: it may have gone with its author.
FlatSet<qint64> ChatHistoryCleaner::newStrayCommentIds(qint64 roomId) const {
    const DiscussionChart chart = m_storage->textMessageDao()->discussionChartByRoomId(roomId);
    const TimeRange sinceThen(m_clearingSinceUtcMillis, std::numeric_limits<qint64>::max());
    return withComments(m_clearings.value(roomId).textMessageIds.list(), chart)
        .intersected(strayCommentIds(chart, sinceThen));
}

} // namespace engine_impl
