/*
 * Takes in what the server needs to send push notifications to a client, and hands out the
 * Firebase options. Most values are simply stored in the requester's session through
 * SessionValueHandler. The device token has a handler of its own, because a new token may also
 * make older sessions of the same device superfluous.
 */
#include "CommonHandlers.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "ServerPushNotificationOptions.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "push_notifications/FirebaseOptionsRequest.h"
#include "push_notifications/FirebaseOptionsResponse.h"
#include "push_notifications/SetClientDeviceTokenRequest.h"
#include "push_notifications/SetPushNotificationEncryptionKeyRequest.h"
#include "push_notifications/SetUserPushNotificationOptionsRequest.h"
#include "voip/SetVoIPDeviceTokenRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class FirebaseOptionsRequestHandler : public Handler<FirebaseOptionsRequest, FirebaseOptionsResponse> {
    Response handle() override {
        // Only the part for Firebase is taken from the stored options and sent to the client.
        return answer(engine()->serverPropertyEngine()->serverPushNotificationOptions().toFirebaseOptions());
    }
};

class SetClientDeviceTokenRequestHandler
    : public Handler<SetClientDeviceTokenRequest, SetClientDeviceTokenResponse> {
    Response handle() override {
        if (UserSession* userSession = findRequesterSession()) {
            // The token has to be stored first, since endFormerSessionsOfDevice() reads it back
            // from the session.
            userSession->setClientDeviceToken(m_request.clientDeviceToken());
            endFormerSessionsOfDevice(userSession);
        }
        return answer();
    }

    // A device that has logged in anew would get every push twice.
    void endFormerSessionsOfDevice(const UserSession* userSession) const {
        const QString& token = userSession->clientDeviceToken();
        if (token.isEmpty())
            return; // it tells no device from another
        // Only sessions of the same user are searched. If the new session and an old one both have
        // token "a" and a third has "b", the old one ends and the third stays.
        for (UserSession* other : server()->userSessionPool()->userSessionsByUserId(userSession->userId())) {
            // The session that has just received the token matches as well and must be left out.
            // deleteLater() puts the deletion off to the event loop, so the list can be walked to
            // its end.
            if (other != userSession && other->clientDeviceToken() == token)
                other->deleteLater();
        }
    }
};

using SetPushNotificationEncryptionKeyRequestHandler =
    SessionValueHandler<SetPushNotificationEncryptionKeyRequest, SetPushNotificationEncryptionKeyResponse,
                        &SetPushNotificationEncryptionKeyRequest::encryptionKey,
                        &UserSession::setPushNotificationEncryptionKey>;
using SetUserPushNotificationOptionsRequestHandler =
    SessionValueHandler<SetUserPushNotificationOptionsRequest, SetUserPushNotificationOptionsResponse,
                        &SetUserPushNotificationOptionsRequest::userPushNotificationOptions,
                        &UserSession::setUserPushNotificationOptions>;
using SetVoIPDeviceTokenRequestHandler =
    SessionValueHandler<SetVoIPDeviceTokenRequest, SetVoIPDeviceTokenResponse,
                        &SetVoIPDeviceTokenRequest::voIPDeviceToken, &UserSession::setVoIpDeviceToken>;

} // namespace

HandlerTable pushNotificationHandlers() {
    return handlerTable<FirebaseOptionsRequestHandler, SetClientDeviceTokenRequestHandler,
                        SetPushNotificationEncryptionKeyRequestHandler,
                        SetUserPushNotificationOptionsRequestHandler, SetVoIPDeviceTokenRequestHandler>();
}

} // namespace network_message_processor_impl
