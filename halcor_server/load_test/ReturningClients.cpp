#include "ReturningClients.h"

#include "GrownOrganisation.h"
#include "Patience.h"
#include "ProtocolClient.h"
#include "attachment/AttachmentSummaryChecksumsRequest.h"
#include "handshake_login_logout/LoginResponse.h"
#include "permissions/basic_global/BasicGlobalPermissionsRequest.h"
#include "permissions/private_room/BasicPrivateRoomPermissionsRequest.h"
#include "permissions/public_room/BasicPublicRoomPermissionsRequest.h"
#include "presence_status/PresenceStatusesRequest.h"
#include "room_picture/RoomPictureRequest.h"
#include "room_picture/RoomPicturesChecksumRequest.h"
#include "text_message/sync/TextMessageBundleRequest.h"
#include "text_message/sync/TextMessageSummaryChecksumsRequest.h"
#include "user_intercom/UserIntercomSummariesRequest.h"
#include "user_picture/UserPicturesChecksumRequest.h"
#include "user_to_room_relation/UsersToRoomsChartRequest.h"

#include <QtEndian>

#include <limits>

using namespace client_server_protocol;

namespace {

constexpr int PageSize = 10;

template <class RequestType, class... Values>
QByteArray requestFrame(const Values&... values) {
    return RequestType(Request::nextRequestId(), values...).toFrame(false);
}

QMap<quint16, QByteArray> createRequestFrames(qint64 roomId) {
    using Type = NetworkMessageType;
    const QMap<qint64, qint64> nothingNewer{{roomId, std::numeric_limits<qint64>::max()}};
    return {
        {Type::UsersToRoomsChartResponse, requestFrame<UsersToRoomsChartRequest>(QByteArray())},
        {Type::TextMessageSummaryChecksumsResponse,
         requestFrame<TextMessageSummaryChecksumsRequest>(PageSize)},
        {Type::TextMessageBundleResponse, requestFrame<TextMessageBundleRequest>(nothingNewer)},
        {Type::AttachmentSummaryChecksumsResponse, requestFrame<AttachmentSummaryChecksumsRequest>(PageSize)},
        {Type::UserPicturesChecksumResponse, requestFrame<UserPicturesChecksumRequest>()},
        {Type::RoomPicturesChecksumResponse, requestFrame<RoomPicturesChecksumRequest>()},
        {Type::RoomPictureResponse, requestFrame<RoomPictureRequest>(roomId, 0)},
        {Type::PresenceStatusesResponse, requestFrame<PresenceStatusesRequest>(FlatSet<qint64>())},
        {Type::UserIntercomSummariesResponse, requestFrame<UserIntercomSummariesRequest>()},
        {Type::BasicGlobalPermissionsResponse, requestFrame<BasicGlobalPermissionsRequest>()},
        {Type::BasicPublicRoomPermissionsResponse, requestFrame<BasicPublicRoomPermissionsRequest>()},
        {Type::BasicPrivateRoomPermissionsResponse, requestFrame<BasicPrivateRoomPermissionsRequest>()},
    };
}

} // namespace

ReturningClients::ReturningClients(const HostPort& server, const GrownOrganisation& organisation)
    : m_answerTypeToRequestFrame(createRequestFrames(organisation.largeRoomId)) {
    for (const QString& userName : organisation.userNames) {
        ProtocolClient client(server);
        client.logIn(userName);
        ProtocolConnection* const connection = client.takeConnection().release();
        QObject::connect(connection, &ProtocolConnection::frameReceived, connection,
                         [this](const QByteArray& data) { onFrame(data); });
        connection->keepAlive();
        m_threads.take(connection);
        m_connections.push_back(connection);
    }
}

void ReturningClients::synchronise() {
    m_missingCount = qint64(m_connections.size()) * m_answerTypeToRequestFrame.size();
    for (ProtocolConnection* connection : m_connections)
        QMetaObject::invokeMethod(connection, [this, connection] {
            for (const QByteArray& frame : m_answerTypeToRequestFrame)
                connection->send(frame);
        });
    if (!m_allAnswered.tryAcquire(1, PatienceMillis))
        qFatal("The server leaves %d questions open.", int(m_missingCount));
}

void ReturningClients::onFrame(const QByteArray& data) {
    if (m_answerTypeToRequestFrame.contains(qFromLittleEndian<quint16>(data.constData())) &&
        --m_missingCount == 0)
        m_allAnswered.release();
}
