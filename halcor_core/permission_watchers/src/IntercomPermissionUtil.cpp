#include "IntercomPermissionUtil.h"

#include "IntercomPermissionRules.h"
#include "Requester.h"
#include "UserIntercomSummary.h"

UserIntercomSummary
IntercomPermissionUtil::removeNonGrantedIntercomSummary(Engine* engine, const UserIntercomSummary& summary) {
    if (summary.isNull())
        return UserIntercomSummary();
    const Requester requester(summary.userId(), engine);
    const auto granted = [&requester](const FlatSet<qint64>& roomIds, auto rule) {
        FlatSet<qint64> grantedRoomIds;
        for (const qint64 roomId : roomIds) {
            if (rule(requester, roomId).isGranted())
                grantedRoomIds.insert(roomId);
        }
        return grantedRoomIds;
    };
    using namespace permission_rules;
    return UserIntercomSummary(summary.userId(), granted(summary.roomIdsToReceiveAudioFrom(), intercomListen),
                               granted(summary.roomIdsToStreamAudioTo(), intercomTalk),
                               granted(summary.roomIdsToReceiveCameraFrom(), intercomWatchVideo),
                               granted(summary.roomIdsToStreamCameraTo(), intercomStreamVideo));
}
