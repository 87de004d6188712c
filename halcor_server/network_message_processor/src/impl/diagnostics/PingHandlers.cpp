#include "HalcorServer.h"
#include "RequestHandlerFactory.h"
#include "TcpConnection.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "diagnostics/ping/TcpPingRequest.h"
#include "diagnostics/ping/TcpPingResponse.h"

#include <QDateTime>

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class TcpPingRequestHandler : public Handler<TcpPingRequest, TcpPingResponse> {
    Response handle() override {
        const TcpConnection* connection = findRequesterConnection();
        if (connection && !connection->userSessionId().isEmpty())
            recordRoundTripTime(connection->userSessionId());
        return answer(m_request.clientTimestampUtcInMillis(), QDateTime::currentMSecsSinceEpoch());
    }

    void recordRoundTripTime(const QByteArray& userSessionId) const {
        if (UserSession* userSession =
                server()->userSessionPool()->findUserSessionByUserSessionId(userSessionId))
            userSession->pingStats().appendRoundTripTimeInMillis(m_request.previousRoundTripTimeInMillis());
        else
            qCritical() << "UserSession not found by userSessionIdHash="
                        << NetworkMessage::userSessionIdHash(userSessionId).toHex();
    }
};

} // namespace

HandlerTable pingHandlers() {
    return handlerTable<TcpPingRequestHandler>();
}

} // namespace network_message_processor_impl
