/*
 * Turns the room rules into watchers. The aliases take the rule's own arguments first, then the
 * user id, engine and parent, and decide anew on any engine event; the class at the end exists to
 * react to one kind of event only.
 */
#pragma once

#include "RoomPermissionRules.h"
#include "RuleWatcher.h"

using CreatePublicRoomPermissionWatcher = RuleWatcher<&permission_rules::createPublicRoom>;
using ClonePublicRoomPermissionWatcher = RuleWatcher<&permission_rules::clonePublicRoom>;
using CreatePrivateRoomPermissionWatcher = RuleWatcher<&permission_rules::createPrivateRoom>;
using DeleteRoomPermissionWatcher = RuleWatcher<&permission_rules::deleteRoom>;
using ReadRoomContentPermissionWatcher = RuleWatcher<&permission_rules::readRoomContent>;

// Decides anew only when a membership of the room is updated.
class SetRoomPinnedOrArchivedOrMutedPermissionWatcher : public PermissionWatcher {
public:
    // Room first, then user: both are qint64, so swapped ids would compile unnoticed.
    SetRoomPinnedOrArchivedOrMutedPermissionWatcher(qint64 roomId, qint64 userId, Engine* engine,
                                                    QObject* parent = nullptr);

    PermissionWatcher* clone(QObject* parent) const override;
    Permission determinePermission() const override;
    void onEngineEvent(const EngineEvent& event) override;

private:
    const qint64 m_roomId;
};
