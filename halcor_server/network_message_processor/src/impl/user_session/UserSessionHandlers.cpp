/*
 * Lists the sessions of a user and ends single ones. Both handlers work on the server's session
 * pool: one looks up by user id, the other by the hash of a session id, so the client needn't send
 * the id itself.
 */
#include "HalcorServer.h"
#include "Permission.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "UserSession.h"
#include "UserSessionInfo.h"
#include "UserSessionPool.h"
#include "UserSessionUtil.h"
#include "user_session/DeleteUserSessionRequest.h"
#include "user_session/UserSessionInfosRequest.h"
#include "user_session/UserSessionInfosResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

class UserSessionInfosRequestHandler : public Handler<UserSessionInfosRequest, UserSessionInfosResponse> {
    Response handle() override {
        UserSessionInfoList infos;
        // A user without sessions gives an empty list, not an error.
        for (const UserSession* userSession :
             server()->userSessionPool()->userSessionsByUserId(m_request.userId()))
            infos.append(UserSessionUtil::toUserSessionInfo(userSession));
        return answer(m_request.userId(), infos);
    }
};

class DeleteUserSessionRequestHandler : public Handler<DeleteUserSessionRequest, DeleteUserSessionResponse> {
    Response handle() override {
        UserSession* userSession =
            server()->userSessionPool()->findUserSessionByUserSessionIdHash(m_request.userSessionIdHash());
        // Ending a session twice is therefore no error.
        if (!userSession)
            return answer(); // it has ended already
        // The owner is known only after the lookup, so the permission is checked here. People may
        // end their own sessions; only for somebody else's is the requester loaded and asked for
        // admin rights.
        if (userSession->userId() != userId() && !Requester(userId(), engine()).user().isAdmin())
            return failure(Permission::denied().displayText());
        userSession->condemn(); // a crash must not bring it back
        // The object lives on until control is back in the event loop, so it isn't destroyed in
        // the middle of this call. Hence it is condemned first.
        userSession->deleteLater();
        return answer();
    }
};

} // namespace

HandlerTable userSessionHandlers() {
    return handlerTable<UserSessionInfosRequestHandler, DeleteUserSessionRequestHandler>();
}

} // namespace network_message_processor_impl
