/*
 * Logs a user in through the local database or the directory server and then ties the connection
 * to the new session. start() chooses the way; a local result and an accepted directory log-in
 * both end in onLoginDone(), while a directory refusal is answered directly. Wrong local passwords
 * are remembered in origin().wrongPasswords, and directory log-ins wait for their turn in
 * origin().directoryQueue, both of which outlast a single request.
 */
#include "DirectoryServerOptions.h"
#include "Engine.h"
#include "HalcorServer.h"
#include "LoginViaDirectoryServerRoutine.h"
#include "RequestHandlerFactory.h"
#include "ServerPropertyEngine.h"
#include "TcpConnection.h"
#include "UdpCryptKeyChangedEvent.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionUtil.h"
#include "WrongPasswords.h"
#include "handshake_login_logout/LoginRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class LoginRequestHandler : public AsynchronousHandler<LoginRequest, LoginResponse> {
    void start() override {
        if (isDirectoryAsked())
            loginViaDirectoryServer();
        else
            onLoginDone(loginViaLocalDatabase());
    }

    // The directory knows the passwords of those who come from it, and may know who is still unknown here.
    bool isDirectoryAsked() const {
        // With the directory switched off, the local database decides for everybody, including
        // users who came from the directory. With it on, a known local user still never reaches
        // the directory.
        if (!engine()->serverPropertyEngine()->directoryServerOptions().isDirectoryServerEnabled())
            return false;
        const User user = engine()->userEngine()->findUserByUserName(m_request.userName());
        return user.isNull() || user.properties().isUserFromDirectoryServer();
    }

    LoginViaLocalDatabaseRoutine::Result loginViaLocalDatabase() const {
        const User user = engine()->userEngine()->findUserByUserName(m_request.userName());
        const QHostAddress address = requesterAddress();
        // Asked before the password is checked, so during a block even the right one is refused.
        // The client sees UnknownError, and the refused attempt is not added to the count.
        if (origin().wrongPasswords->areTooMany(user, address))
            return LoginViaLocalDatabaseRoutine::refuse(m_request, LoginResponseStatus::UnknownError,
                                                        server());
        const LoginViaLocalDatabaseRoutine::Result result =
            LoginViaLocalDatabaseRoutine::login(m_request, server());
        // Only a wrong password counts; other failures do not bring the user closer to a block.
        if (result.response.status() == LoginResponseStatus::InvalidPasswordError)
            origin().wrongPasswords->add(user, address, m_request.password());
        return result;
    }

    void loginViaDirectoryServer() {
        // The directory's answer may take long, above all if the routine has to queue. Until then,
        // the client's next messages must not be handled as if the log-in were decided.
        holdBackNextMessages();
        endWithConnection();
        auto* routine = new LoginViaDirectoryServerRoutine(m_request, server(), this);
        // Both signals are connected before startInTurn(), since the queue may start or refuse the
        // routine within that call and a signal without a receiver is lost.
        connect(routine, &LoginViaDirectoryServerRoutine::accepted, this,
                guarded([this, routine] { onLoginDone(routine->loginLocally()); }));
        connect(routine, &LoginViaDirectoryServerRoutine::refused, this,
                guarded([this](const LoginResponseStatus& status) {
                    finalize(LoginViaLocalDatabaseRoutine::refuse(m_request, status, server()).response);
                }));
        routine->startInTurn(origin().directoryQueue, requesterNetwork());
    }

    void onLoginDone(const LoginViaLocalDatabaseRoutine::Result& result) {
        // Before the connection belongs to the session, so that no event overtakes it.
        finalize(result.response);
        // A refused log-in has no session, so there is nothing to bind.
        if (result.userSession)
            bindConnection(result.userSession);
    }

    void bindConnection(UserSession* userSession) {
        const QByteArray& userSessionId = userSession->userSessionId();
        TcpConnection* connection = findRequesterConnection();
        if (connection)
            connection->setUserSessionId(userSessionId);
        // The id is read back because setting it need not take effect: a connection that already
        // belongs to another session keeps that one.
        if (connection && connection->userSessionId() == userSessionId) {
            // A new session gets its key later, and tells the client itself.
            if (!userSession->udpCryptKey().isEmpty())
                connection->sendToClient(UdpCryptKeyChangedEvent(userSession->udpCryptKey()));
            return;
        }
        // The client has gone, or its connection belongs to an earlier log-in: nothing else would ever
        // end this session.
        const bool hadConnection = !origin().connectionId.isEmpty();
        // A timeout of -1 means that the session never expires, so it has to be ended here; with a
        // timeout it is left to run out. A request that came without a connection keeps its
        // session.
        if (hadConnection && UserSessionUtil::userSessionExpireTimeoutInMillis(userSession->clientType(),
                                                                               server()->config()) == -1)
            userSession->deleteLater();
    }
};

} // namespace

HandlerTable loginHandlers() {
    return handlerTable<LoginRequestHandler>();
}

} // namespace network_message_processor_impl
