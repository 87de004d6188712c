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

    // Keeps so many messages under way until all are sent.
    void say(int messageCount, int underWayCount);
    void showPresence(const PresenceStatus& status);

private:
    void onFrame(const QByteArray& data);
    void sayNext();

    ProtocolConnection* const m_connection;
    const client_server_protocol::CreateTextMessageRequest m_request;
    const DeliveryCounter m_onDelivery;
    int m_remainingCount = 0;
};
