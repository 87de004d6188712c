#include "RoomMember.h"

#include "TextMessageProperties.h"
#include "presence_status/SetPresenceStatusRequest.h"

#include <QtEndian>

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

RoomMember::RoomMember(std::unique_ptr<ProtocolConnection> connection, qint64 roomId,
                       DeliveryCounter onDelivery)
    : m_connection(connection.release()),
      m_request(Request::nextRequestId(), roomId, 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                u"The meeting has been moved to three o'clock."_s, TextMessageProperties().toByteArray()),
      m_onDelivery(std::move(onDelivery)) {
    m_connection->setParent(this);
    connect(m_connection, &ProtocolConnection::frameReceived, this, &RoomMember::onFrame);
    m_connection->keepAlive();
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
}
