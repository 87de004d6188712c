/*
 * Answers pings and collects how long they take. A client sends the round trip time of its
 * previous ping along with the next one; it is kept in the pingStats() of the user's session, from
 * which the score and time requests read. Both of these cover the sessions of everybody who shares
 * a room with the requester.
 */
#include "CommonHandlers.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelationEngine.h"
#include "diagnostics/SetUserSessionDiagnosticSettingsRequest.h"
#include "diagnostics/ping/PingScoresRequest.h"
#include "diagnostics/ping/PingScoresResponse.h"
#include "diagnostics/ping/PingTimesRequest.h"
#include "diagnostics/ping/PingTimesResponse.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "diagnostics/ping/TcpPingResponse.h"

#include <QDateTime>

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class TcpPingRequestHandler : public Handler<TcpPingRequest, TcpPingResponse> {
    Response handle() override {
        const TcpConnection* connection = findRequesterConnection();
        // A connection without a session, as before the log-in, still gets its ping answered;
        // there is just nowhere to record the time.
        if (connection && !connection->userSessionId().isEmpty())
            recordRoundTripTime(connection->userSessionId());
        // The client's timestamp goes back unchanged, so the client can measure by its own clock
        // alone: sent at 1000 and back at 1080 makes 80 ms, whatever the server's clock says.
        return answer(m_request.clientTimestampUtcInMillis(), QDateTime::currentMSecsSinceEpoch());
    }

    void recordRoundTripTime(const QByteArray& userSessionId) const {
        // The connection keeps only the id, so the session has to be looked up anew and may be
        // gone. The log gets a hash, because the id itself is enough to resume a session.
        if (UserSession* userSession =
                server()->userSessionPool()->findUserSessionByUserSessionId(userSessionId))
            userSession->pingStats().appendRoundTripTimeInMillis(m_request.previousRoundTripTimeInMillis());
        else
            qCritical() << "UserSession not found by userSessionIdHash="
                        << NetworkMessage::userSessionIdHash(userSessionId).toHex();
    }
};

// Of everybody who shares a room with the user, and the user's own.
QList<UserSession*> sessionsByMutualRooms(const HalcorServer* server, qint64 userId) {
    return server->userSessionPool()->userSessionsByUserIds(
        server->engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId));
}

class PingScoresRequestHandler : public WithLargeAnswer<Handler<PingScoresRequest, PingScoresResponse>> {
    Response handle() override {
        // A multimap, because a user may have several sessions at once, each with a score of its
        // own.
        QMultiMap<qint64, PingScore> scores;
        for (UserSession* userSession : sessionsByMutualRooms(server(), userId())) {
            // Only sessions with a live connection get a score; the stats of the others are left
            // over from earlier.
            if (server()->tcpConnectionPool()->findConnectionByUserSessionId(userSession->userSessionId()))
                scores.insert(userSession->userId(), userSession->pingStats().pingScore());
        }
        return answer(scores);
    }
};

class PingTimesRequestHandler : public WithLargeAnswer<Handler<PingTimesRequest, PingTimesResponse>> {
    Response handle() override {
        PingTimes times;
        // Sessions without a connection are included here, unlike in the scores. The client's
        // maxPingTimesCount() applies to each session, not to the whole answer.
        for (UserSession* userSession : sessionsByMutualRooms(server(), userId()))
            times.insert(
                userSession->userId(),
                userSession->pingStats().tail(m_request.maxPingTimesCount()).roundTripTimesInMillis());
        return answer(times);
    }
};

using SetUserSessionDiagnosticSettingsRequestHandler =
    SessionValueHandler<SetUserSessionDiagnosticSettingsRequest, SetUserSessionDiagnosticSettingsResponse,
                        &SetUserSessionDiagnosticSettingsRequest::userSessionDiagnosticSettings,
                        &UserSession::setUserSessionDiagnosticSettings>;

} // namespace

HandlerTable pingHandlers() {
    return handlerTable<TcpPingRequestHandler>();
}

// Kept apart from pingHandlers(), so that the plain ping can be registered without the statistics.
HandlerTable pingStatisticsHandlers() {
    return handlerTable<PingScoresRequestHandler, PingTimesRequestHandler,
                        SetUserSessionDiagnosticSettingsRequestHandler>();
}

} // namespace network_message_processor_impl
