#include "ServerPropertyChangedEngineEventHandler.h"

#include "ConnectionSelector.h"
#include "DirectoryServerOptions.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "ServerPropertyEngine.h"
#include "TcpConnectionPool.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserSet.h"
#include "permissions/basic_global/BasicGlobalPermissionsChangedEvent.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsChangedEvent.h"
#include "permissions/public_room/BasicPublicRoomPermissionsChangedEvent.h"
#include "push_notifications/FirebaseOptionsChangedEvent.h"
#include "server_property/directory_server_options/DirectoryServerOptionsChangedEvent.h"
#include "server_property/server_push_notification_options/ServerPushNotificationOptionsChangedEvent.h"
#include "server_property/smtp_server_options/SmtpServerOptionsChangedEvent.h"
#include "server_property/web_client_options/WebClientOptionsChangedEvent.h"

using namespace client_server_protocol;

namespace halcor_server_core_impl {

ServerPropertyChangedEngineEventHandler::ServerPropertyChangedEngineEventHandler(HalcorServer* server,
                                                                                 QObject* parent)
    : QObject(parent), m_server(server) {}

void ServerPropertyChangedEngineEventHandler::handle(const ServerPropertyChangedEngineEvent& event) {
    const ServerPropertyEngine* engine = m_server->engine()->serverPropertyEngine();
    switch (event.serverProperty.type().value()) {
    case ServerPropertyType::BasicGlobalPermissions:
        return sendToAllUsers(BasicGlobalPermissionsChangedEvent(engine->basicGlobalPermissions()));
    case ServerPropertyType::BasicPublicRoomPermissions:
        return sendToAllUsers(BasicPublicRoomPermissionsChangedEvent(engine->basicPublicRoomPermissions()));
    case ServerPropertyType::BasicPrivateRoomPermissions:
        return sendToAllUsers(BasicPrivateRoomPermissionsChangedEvent(engine->basicPrivateRoomPermissions()));
    case ServerPropertyType::ServerPushNotificationOptions:
        return handlePushNotificationOptions(event.oldServerProperty);
    case ServerPropertyType::DirectoryServerOptions: {
        DirectoryServerOptions options = engine->directoryServerOptions();
        options.setAdminPassword(QString());
        return sendToAdminsOnly(DirectoryServerOptionsChangedEvent(options));
    }
    case ServerPropertyType::SmtpServerOptions:
        return sendToAdminsOnly(SmtpServerOptionsChangedEvent(event.serverProperty.toSmtpServerOptions()));
    case ServerPropertyType::WebClientOptions:
        return sendToAdminsOnly(WebClientOptionsChangedEvent(event.serverProperty.toWebClientOptions()));
    default:
        return;
    }
}

void ServerPropertyChangedEngineEventHandler::handlePushNotificationOptions(
    const ServerProperty& oldServerProperty) {
    const ServerPushNotificationOptions options =
        m_server->engine()->serverPropertyEngine()->serverPushNotificationOptions();
    const ServerPushNotificationOptions oldOptions = oldServerProperty.toServerPushNotificationOptions();
    if (options != oldOptions) {
        ServerPushNotificationOptions optionsToSend = options;
        ServerPushNotificationOptions::setPrivateKeyInCustomPushOptionsForAndroid(QString(), &optionsToSend);
        sendToAdminsOnly(ServerPushNotificationOptionsChangedEvent(optionsToSend));
    }
    const FirebaseOptions firebaseOptions = options.toFirebaseOptions();
    if (firebaseOptions != oldOptions.toFirebaseOptions()) {
        ConnectionSelector(m_server)
            .connectionsByClientType(ClientType::Android)
            .sendToAll(FirebaseOptionsChangedEvent(firebaseOptions));
        deleteInactiveAndroidSessions();
    }
}

void ServerPropertyChangedEngineEventHandler::sendToAllUsers(const NetworkMessage& message) {
    ConnectionSelector(m_server).connectionForEveryUserSession().sendToAll(message);
}

void ServerPropertyChangedEngineEventHandler::sendToAdminsOnly(const NetworkMessage& message) {
    const UserSet admins = m_server->engine()->userEngine()->allUsers().usersByAdminRole(true);
    ConnectionSelector(m_server).connectionsByUserIds(admins.userIds()).sendToAll(message);
}

// Their push tokens belong to the former Firebase project, and nobody is there to renew them.
void ServerPropertyChangedEngineEventHandler::deleteInactiveAndroidSessions() {
    for (UserSession* userSession :
         m_server->userSessionPool()->userSessionsByClientType(ClientType::Android)) {
        if (!m_server->tcpConnectionPool()->findConnectionByUserSessionId(userSession->userSessionId()))
            userSession->deleteLater();
    }
}

} // namespace halcor_server_core_impl
