/*
 * Ties the rule for pinning, archiving and muting to one room, and replaces the base class's
 * reaction to every event with a narrower one.
 */
#include "RoomPermissionWatchers.h"

#include "UserToRoomRelationEngineEvents.h"

SetRoomPinnedOrArchivedOrMutedPermissionWatcher::SetRoomPinnedOrArchivedOrMutedPermissionWatcher(
    qint64 roomId, qint64 userId, Engine* engine, QObject* parent)
    : PermissionWatcher(userId, engine, parent), m_roomId(roomId) {
    // Must run in this constructor: during the base class's, determinePermission() would still be
    // the base version, which just denies.
    refresh();
}

PermissionWatcher* SetRoomPinnedOrArchivedOrMutedPermissionWatcher::clone(QObject* parent) const {
    return new SetRoomPinnedOrArchivedOrMutedPermissionWatcher(m_roomId, m_requester.userId(),
                                                               m_requester.engine(), parent);
}

Permission SetRoomPinnedOrArchivedOrMutedPermissionWatcher::determinePermission() const {
    return permission_rules::setRoomPinnedOrArchivedOrMuted(m_requester, m_roomId);
}

void SetRoomPinnedOrArchivedOrMutedPermissionWatcher::onEngineEvent(const EngineEvent& event) {
    const auto* updated = event.as<UserToRoomRelationUpdatedEngineEvent>();
    // The user isn't compared, so another member's update also decides anew, silently if the
    // answer stays the same.
    if (updated && updated->roomId == m_roomId)
        refresh();
}
