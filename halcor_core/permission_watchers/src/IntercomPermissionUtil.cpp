/*
 * Cuts a user's intercom summary down to the rooms where the matching intercom rule grants the
 * use. The four room lists are filtered independently, so a room may stay for listening and go for
 * talking.
 */
#include "IntercomPermissionUtil.h"

#include "IntercomPermissionRules.h"
#include "Requester.h"
#include "UserIntercomSummary.h"
#include "UserToRoomRelationEngine.h"

UserIntercomSummary
IntercomPermissionUtil::removeNonGrantedIntercomSummary(Engine* engine, const UserIntercomSummary& summary) {
    if (summary.isNull())
        return UserIntercomSummary();
    const Requester requester(summary.userId(), engine);
    // Clients may name millions.
    const FlatSet<qint64> ownRoomIds = engine->userToRoomRelationEngine()->roomIdsByUserId(summary.userId());
    // Intersecting first bounds the rule calls by the user's own rooms: with own rooms 4 and 8 and
    // a list of 4 and 9, the rule runs for 4 alone.
    const auto granted = [&](const FlatSet<qint64>& roomIds, auto rule) {
        FlatSet<qint64> grantedRoomIds;
        for (const qint64 roomId : ownRoomIds.intersected(roomIds)) {
            if (rule(requester, roomId).isGranted())
                grantedRoomIds.insert(roomId);
        }
        return grantedRoomIds;
    };
    using namespace permission_rules;
    // Each list must keep its place and its rule, as the sets share one type and a swap would
    // still compile.
    return UserIntercomSummary(summary.userId(), granted(summary.roomIdsToReceiveAudioFrom(), intercomListen),
                               granted(summary.roomIdsToStreamAudioTo(), intercomTalk),
                               granted(summary.roomIdsToReceiveCameraFrom(), intercomWatchVideo),
                               granted(summary.roomIdsToStreamCameraTo(), intercomStreamVideo));
}
