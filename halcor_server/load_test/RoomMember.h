#pragma once

#include "PresenceStatus.h"
#include "ProtocolConnection.h"
#include "text_message/create/CreateTextMessageRequest.h"

#include <functional>
#include <memory>

// A client in a room that counts what it hears, and talks when told to.
class RoomMember : public QObject {
public:
    using DeliveryCounter = std::function<void(client_server_protocol::NetworkMessageType::Value)>;

    // Takes over a connection that has logged in. Everything after that belongs on the member's thread.
    RoomMember(std::unique_ptr<ProtocolConnection> connection, qint64 roomId, DeliveryCounter onDelivery);

    void say() { m_connection->send(m_request); }
    void showPresence(const PresenceStatus& status);

private:
    void onFrame(const QByteArray& data);

    ProtocolConnection* const m_connection;
    const client_server_protocol::CreateTextMessageRequest m_request;
    const DeliveryCounter m_onDelivery;
};
