/*
 * Sets up a connection before normal traffic: the handshake compares protocol versions, and
 * InitConnectionRequest ties the connection to a session that already exists. Both leave their
 * result on the TcpConnection, as the client's version and the session id, where later code finds
 * it.
 */
#include "Engine.h"
#include "HalcorServer.h"
#include "ProtocolVersion.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "TcpConnection.h"
#include "UdpCryptKeyChangedEvent.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "handshake_login_logout/HandshakeRequest.h"
#include "handshake_login_logout/HandshakeResponse.h"
#include "handshake_login_logout/InitConnectionRequest.h"
#include "handshake_login_logout/InitConnectionResponse.h"

using namespace Qt::StringLiterals;
using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class HandshakeRequestHandler : public Handler<HandshakeRequest, HandshakeResponse> {
    // A client with another version stays connected and decides for itself what to do.
    Response handle() override {
        const int clientVersion = m_request.clientProtocolVersion();
        // The version is noted even if it does not match. The connection may be gone by now, hence
        // the check.
        if (TcpConnection* connection = findRequesterConnection())
            connection->setClientProtocolVersion(clientVersion);
        // A mismatch travels as an error inside an otherwise complete answer, so the client still
        // learns the server's version, its id and the message types. ProtocolVersion is given
        // twice, as the lower and upper end of the accepted range, so only an exact match passes.
        return answer(clientVersion == ProtocolVersion ? ResponseError() : unsupportedVersion(clientVersion),
                      ProtocolVersion, ProtocolVersion, HostPort(),
                      engine()->serverPropertyEngine()->serverId(), NetworkMessageType::all());
    }

    // Each arg() replaces every occurrence of the lowest marker left, so the second call fills
    // both %2. Client 7 and server 9 give "client: 7" and "from 9 to 9".
    static ResponseError unsupportedVersion(int clientVersion) {
        return ResponseError(u"Unsupported protocol version provided by client: %1; "
                             "while server expects protocol version from %2 to %2"_s.arg(clientVersion)
                                 .arg(ProtocolVersion));
    }
};

// Lets a client that has logged in before go on with its session.
class InitConnectionRequestHandler
    : public AsynchronousHandler<InitConnectionRequest, InitConnectionResponse> {
    void start() override {
        const UserSession* userSession =
            server()->userSessionPool()->findUserSessionByUserSessionId(m_request.userSessionId());
        // An unknown id leaves the connection without a session; the client has to log in again.
        if (!userSession) {
            finalize(answer(Response::Status::StatusUserSessionNotFound));
            return;
        }
        if (TcpConnection* connection = findRequesterConnection())
            connection->setUserSessionId(userSession->userSessionId());
        // Sent ahead of the key event, so the client knows that its session is accepted when the
        // key arrives.
        finalize(answer(Response::Status::StatusSuccess));
        // Keys made while the client was away have reached nobody.
        if (!userSession->udpCryptKey().isEmpty())
            sendToRequester(UdpCryptKeyChangedEvent(userSession->udpCryptKey()));
    }
};

} // namespace

HandlerTable connectionHandlers() {
    return handlerTable<HandshakeRequestHandler, InitConnectionRequestHandler>();
}

} // namespace network_message_processor_impl
