#include "RoomMember.h"

#include "TextMessageProperties.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "presence_status/SetPresenceStatusRequest.h"

#include <QTimer>
#include <QtEndian>

#include <chrono>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using namespace client_server_protocol;

RoomMember::RoomMember(std::unique_ptr<ProtocolConnection> connection, qint64 roomId,
                       DeliveryCounter onDelivery)
    : m_connection(connection.release()),
      m_request(Request::nextRequestId(), roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                u"The meeting has been moved to three o'clock."_s, TextMessageProperties().toByteArray()),
      m_onDelivery(std::move(onDelivery)) {
    m_connection->setParent(this);
    connect(m_connection, &ProtocolConnection::frameReceived, this, &RoomMember::onFrame);
    // The server ends silent connections, and on a busy machine listeners would be silent for long.
    auto* pingTimer = new QTimer(this);
    connect(pingTimer, &QTimer::timeout, this,
            [this] { m_connection->send(TcpPingRequest(Request::nextRequestId(), 0, 0)); });
    pingTimer->start(15s);
}

void RoomMember::say(int messageCount, int underWayCount) {
    m_remainingCount = messageCount;
    for (int i = 0; i < underWayCount; ++i)
        sayNext();
}

void RoomMember::showPresence(const PresenceStatus& status) {
    m_connection->send(SetPresenceStatusRequest(Request::nextRequestId(), status));
}

// Reading whole messages would cost more than the server spends on sending them.
void RoomMember::onFrame(const QByteArray& data) {
    const auto type = qFromLittleEndian<quint16>(data.constData());
    if (type == NetworkMessageType::TextMessageCreatedEvent ||
        type == NetworkMessageType::PresenceStatusChangedEvent)
        m_onDelivery(NetworkMessageType::Value(type));
    else if (type == NetworkMessageType::CreateTextMessageResponse)
        sayNext();
}

void RoomMember::sayNext() {
    if (m_remainingCount > 0) {
        --m_remainingCount;
        m_connection->send(m_request);
    }
}
