#include "CommonHandlers.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "UserSessionPool.h"
#include "server_property/directory_server_options/DirectoryServerOptionsRequest.h"
#include "server_property/directory_server_options/DirectoryServerOptionsResponse.h"
#include "server_property/directory_server_options/SetDirectoryServerOptionsRequest.h"
#include "server_property/server_id/ResetServerIdRequest.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsRequest.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsResponse.h"
#include "server_property/server_push_notification_options/SetServerPushNotificationOptionsRequest.h"
#include "server_property/smtp_server_options/SetSmtpServerOptionsRequest.h"
#include "server_property/smtp_server_options/SmtpServerOptionsRequest.h"
#include "server_property/smtp_server_options/SmtpServerOptionsResponse.h"
#include "server_property/user_self_registration_options/SetUserSelfRegistrationOptionsRequest.h"
#include "server_property/user_self_registration_options/UserSelfRegistrationOptionsRequest.h"
#include "server_property/user_self_registration_options/UserSelfRegistrationOptionsResponse.h"
#include "server_property/web_client_options/SetWebClientOptionsRequest.h"
#include "server_property/web_client_options/WebClientOptionsRequest.h"
#include "server_property/web_client_options/WebClientOptionsResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class DirectoryServerOptionsRequestHandler
    : public ServerPropertyHandler<DirectoryServerOptionsRequest, DirectoryServerOptionsResponse,
                                   &ServerPropertyEngine::directoryServerOptions> {
    void hideSecrets(DirectoryServerOptions* options) const override { options->setAdminPassword(QString()); }
};

class SetDirectoryServerOptionsRequestHandler
    : public SetServerPropertyHandler<SetDirectoryServerOptionsRequest, SetDirectoryServerOptionsResponse,
                                      &SetDirectoryServerOptionsRequest::directoryServerOptions,
                                      &ServerPropertyEngine::setDirectoryServerOptions> {
    void keepSecrets(DirectoryServerOptions* options) const override {
        if (!m_request.changeAdminPassword())
            options->setAdminPassword(
                engine()->serverPropertyEngine()->directoryServerOptions().adminPassword());
    }
};

class ServerPushNotificationOptionsRequestHandler
    : public ServerPropertyHandler<ServerPushNotificationOptionsRequest,
                                   ServerPushNotificationOptionsResponse,
                                   &ServerPropertyEngine::serverPushNotificationOptions> {
    void hideSecrets(ServerPushNotificationOptions* options) const override {
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(QString(), options);
    }
};

class SetServerPushNotificationOptionsRequestHandler
    : public SetServerPropertyHandler<SetServerPushNotificationOptionsRequest,
                                      SetServerPushNotificationOptionsResponse,
                                      &SetServerPushNotificationOptionsRequest::serverPushNotificationOptions,
                                      &ServerPropertyEngine::setServerPushNotificationOptions> {
    void keepSecrets(ServerPushNotificationOptions* options) const override {
        if (!options->customPushOptionsForAndroid().privateKey().isEmpty())
            return;
        const ServerPushNotificationOptions stored =
            engine()->serverPropertyEngine()->serverPushNotificationOptions();
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(
            stored.customPushOptionsForAndroid().privateKey(), options);
    }
};

using SmtpServerOptionsRequestHandler =
    ServerPropertyHandler<SmtpServerOptionsRequest, SmtpServerOptionsResponse,
                          &ServerPropertyEngine::smtpServerOptions>;
using SetSmtpServerOptionsRequestHandler =
    SetServerPropertyHandler<SetSmtpServerOptionsRequest, SetSmtpServerOptionsResponse,
                             &SetSmtpServerOptionsRequest::smtpServerOptions,
                             &ServerPropertyEngine::setSmtpServerOptions>;
using UserSelfRegistrationOptionsRequestHandler =
    ServerPropertyHandler<UserSelfRegistrationOptionsRequest, UserSelfRegistrationOptionsResponse,
                          &ServerPropertyEngine::userSelfRegistrationOptions>;
using SetUserSelfRegistrationOptionsRequestHandler =
    SetServerPropertyHandler<SetUserSelfRegistrationOptionsRequest, SetUserSelfRegistrationOptionsResponse,
                             &SetUserSelfRegistrationOptionsRequest::userSelfRegistrationOptions,
                             &ServerPropertyEngine::setUserSelfRegistrationOptions>;
using WebClientOptionsRequestHandler =
    ServerPropertyHandler<WebClientOptionsRequest, WebClientOptionsResponse,
                          &ServerPropertyEngine::webClientOptions>;
using SetWebClientOptionsRequestHandler =
    SetServerPropertyHandler<SetWebClientOptionsRequest, SetWebClientOptionsResponse,
                             &SetWebClientOptionsRequest::webClientOptions,
                             &ServerPropertyEngine::setWebClientOptions>;

// To the clients it is another server from now on, so they have to log in again.
class ResetServerIdRequestHandler : public Handler<ResetServerIdRequest, ResetServerIdResponse> {
    Response handle() override {
        engine()->serverPropertyEngine()->resetServerId();
        for (UserSession* userSession : server()->userSessionPool()->allUserSessions())
            userSession->deleteLater();
        return answer();
    }
};

} // namespace

HandlerTable serverOptionHandlers() {
    return handlerTable<DirectoryServerOptionsRequestHandler, SetDirectoryServerOptionsRequestHandler,
                        ServerPushNotificationOptionsRequestHandler,
                        SetServerPushNotificationOptionsRequestHandler, SmtpServerOptionsRequestHandler,
                        SetSmtpServerOptionsRequestHandler, UserSelfRegistrationOptionsRequestHandler,
                        SetUserSelfRegistrationOptionsRequestHandler, WebClientOptionsRequestHandler,
                        SetWebClientOptionsRequestHandler, ResetServerIdRequestHandler>();
}

} // namespace network_message_processor_impl
