#include "RequestHandlerFactory.h"
#include "UserSession.h"
#include "push_notifications/SetPushNotificationEncryptionKeyRequest.h"
#include "push_notifications/SetUserPushNotificationOptionsRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Keeps a value of the request in the requester's session.
template <class RequestType, class ResponseType, auto value, auto setValue>
class SessionValueHandler : public Handler<RequestType, ResponseType> {
    ResponseType handle() final {
        if (UserSession* userSession = this->findRequesterSession())
            (userSession->*setValue)((this->m_request.*value)());
        else
            qCritical("UserSession not found");
        return this->answer();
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

} // namespace

HandlerTable sessionHandlers() {
    return handlerTable<SetPushNotificationEncryptionKeyRequestHandler,
                        SetUserPushNotificationOptionsRequestHandler>();
}

} // namespace network_message_processor_impl
