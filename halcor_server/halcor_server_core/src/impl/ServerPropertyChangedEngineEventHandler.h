#pragma once

#include "ServerPropertyEngineEvents.h"

#include <QObject>

class HalcorServer;

namespace client_server_protocol {
class NetworkMessage;
}

namespace halcor_server_core_impl {

// Tells clients of changed server-wide settings, each the ones who use it.
class ServerPropertyChangedEngineEventHandler : public QObject {
    Q_OBJECT

public:
    ServerPropertyChangedEngineEventHandler(HalcorServer* server, QObject* parent);

    void handle(const ServerPropertyChangedEngineEvent& event);

private:
    void handlePushNotificationOptions(const ServerProperty& oldServerProperty);
    void sendToAllUsers(const client_server_protocol::NetworkMessage& message);
    void sendToAdminsOnly(const client_server_protocol::NetworkMessage& message);
    void deleteInactiveAndroidSessions();

    HalcorServer* const m_server;
};

} // namespace halcor_server_core_impl
