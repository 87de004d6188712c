/*
 * Ends the requester's session on logout and issues access tokens for the web API. A token is
 * random, and the server properties keep only its SHA-1 hash, so the response is the one chance to
 * hand it out. Logout concerns the requester's own session, while a token is made for the user
 * named in the request.
 */
#include "Engine.h"
#include "EngineError.h"
#include "RandomUtil.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "WebApiAccessTokens.h"
#include "handshake_login_logout/LogoutRequest.h"
#include "handshake_login_logout/RenewWebApiAccessTokenRequest.h"
#include "handshake_login_logout/RenewWebApiAccessTokenResponse.h"

#include <QCryptographicHash>

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class LogoutRequestHandler : public Handler<LogoutRequest, LogoutResponse> {
    Response handle() override {
        // Without a session there is nothing to end, and the client gets the same answer.
        if (UserSession* userSession = findRequesterSession()) {
            userSession->condemn();     // a crash must not bring it back
            userSession->deleteLater(); // takes its connections along, after the response
        }
        return answer();
    }
};

// Only the client learns the token; it replaces the user's last one and does not expire.
class RenewWebApiAccessTokenRequestHandler
    : public Handler<RenewWebApiAccessTokenRequest, RenewWebApiAccessTokenResponse> {
    Response handle() override {
        const qint64 targetUserId = m_request.targetUserId();
        // Checked before a token is made, so an unknown user leaves the stored tokens untouched.
        // The empty array tells the client that there is no token.
        if (engine()->userEngine()->findUserByUserId(targetUserId).isNull()) {
            qCritical() << EngineError::msgUserNotFoundByUserId(targetUserId);
            return answer(QByteArray());
        }
        const QByteArray token = RandomUtil::randomByteArray(16);
        ServerPropertyEngine* propertyEngine = engine()->serverPropertyEngine();
        // This is a local copy: the new token counts only once the whole collection has been
        // written back with setWebApiAccessTokens().
        WebApiAccessTokens tokens = propertyEngine->webApiAccessTokens();
        tokens.insert(
            WebApiAccessToken(targetUserId, -1, QCryptographicHash::hash(token, QCryptographicHash::Sha1)));
        propertyEngine->setWebApiAccessTokens(tokens);
        return answer(token);
    }
};

} // namespace

HandlerTable sessionHandlers() {
    return handlerTable<LogoutRequestHandler, RenewWebApiAccessTokenRequestHandler>();
}

} // namespace network_message_processor_impl
