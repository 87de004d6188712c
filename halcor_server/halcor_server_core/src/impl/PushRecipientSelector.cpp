#include "PushRecipientSelector.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "PresenceStatusManager.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "TextMessage.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelation.h"
#include "UserToRoomRelationEngine.h"

namespace halcor_server_core_impl {

QList<PushRecipient> PushRecipientSelector::recipients(const TextMessage& textMessage) const {
    if (!m_server->engine()
             ->serverPropertyEngine()
             ->serverPushNotificationOptions()
             .isPushNotificationsEnabledForAndroidOrIOS())
        return {};
    QList<PushRecipient> recipients;
    for (const UserSession* userSession :
         m_server->userSessionPool()->userSessionsByRoomIds({textMessage.roomId()})) {
        if (isEligible(userSession, textMessage))
            recipients.append(userSession->pushDeliveryContext());
    }
    return recipients;
}

// Every session of the room is asked for every message, so what costs least comes first.
bool PushRecipientSelector::isEligible(const UserSession* userSession, const TextMessage& textMessage) const {
    const UserPushNotificationOptions& options = userSession->userPushNotificationOptions();
    const qint64 userId = userSession->userId();
    return !userSession->clientDeviceToken().isEmpty() && userId != textMessage.userId() &&
           options.isPushNotificationsEnabled() &&
           options.presenceStatusesWithPushEnabled().contains(
               m_server->presenceStatusManager()->finalPresenceStatusByUserId(userId).value()) &&
           isRoomAudible(userId, textMessage.roomId());
}

bool PushRecipientSelector::isRoomAudible(qint64 userId, qint64 roomId) const {
    const UserToRoomRelation relation =
        m_server->engine()->userToRoomRelationEngine()->findUserToRoomRelationByUserIdAndRoomId(userId,
                                                                                                roomId);
    return !relation.isNull() && !relation.properties().isNotificationsMuted();
}

} // namespace halcor_server_core_impl
