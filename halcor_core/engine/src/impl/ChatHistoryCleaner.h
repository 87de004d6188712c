#pragma once

#include "FlatSet.h"

#include <QHash>
#include <QObject>

class Storage;
class TimeRange;

namespace engine_impl {

class EngineImpl;

// Clears the histories of rooms. A large one goes in turns, which keep nobody waiting; what is left goes when
// the program quits. After a crash it stays until somebody clears again.
class ChatHistoryCleaner : public QObject {
public:
    ChatHistoryCleaner(Storage* storage, EngineImpl* engine);

    // The messages of this time that there are now, with their comments.
    void clear(qint64 roomId, const TimeRange& timeRange);

private:
    struct Clearing {
        FlatSet<qint64> textMessageIds; // also of those that are gone
        FlatSet<qint64> remainingIds;
    };

    FlatSet<qint64> textMessageIdsWithCommentsByTimeRange(qint64 roomId, const TimeRange& timeRange) const;
    void clearInTurns();
    void clearRest();
    qint64 smallestRoomId() const;
    void clearNewest(qint64 roomId);
    FlatSet<qint64> newStrayCommentIds(qint64 roomId) const;

    Storage* const m_storage;
    EngineImpl* const m_engine;
    QHash<qint64, Clearing> m_clearings; // by room
    qint64 m_clearingSinceUtcMillis = 0;
};

} // namespace engine_impl
