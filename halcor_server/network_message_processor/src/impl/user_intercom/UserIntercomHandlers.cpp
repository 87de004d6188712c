/*
 * Cuts down and stores a user's intercom wishes, and collects the summaries of the people who
 * share rooms with the requester. A wish passes through the permission filter before it reaches
 * the requester's session. A query goes the other way: from the room relations to user ids, and
 * from these to the summary manager.
 */
#include "Engine.h"
#include "HalcorServer.h"
#include "IntercomPermissionUtil.h"
#include "IntercomSummaryManager.h"
#include "RequestHandlerFactory.h"
#include "UserSession.h"
#include "UserToRoomRelationEngine.h"
#include "user_intercom/SetUserIntercomSummaryRequest.h"
#include "user_intercom/UserIntercomSummariesRequest.h"
#include "user_intercom/UserIntercomSummariesResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Takes of what the client wants only the rooms where its user may do that.
class SetUserIntercomSummaryRequestHandler
    : public Handler<SetUserIntercomSummaryRequest, SetUserIntercomSummaryResponse> {
    Response handle() override {
        // Without a session there is nowhere to keep the wish: nothing changes, and the client
        // still gets the normal answer.
        if (UserSession* userSession = findRequesterSession()) {
            // The user id is the requester's and not a field of the request, so a client can't set
            // the summary of somebody else.
            const UserIntercomSummary wanted(userId(), m_request.listenInRoomIds(), m_request.talkToRoomIds(),
                                             m_request.watchVideoInRoomIds(),
                                             m_request.streamVideoToRoomIds());
            // The answer doesn't tell which rooms were taken out.
            userSession->setUserIntercomSummary(
                IntercomPermissionUtil::removeNonGrantedIntercomSummary(engine(), wanted));
        }
        return answer();
    }
};

class UserIntercomSummariesRequestHandler
    : public WithLargeAnswer<Handler<UserIntercomSummariesRequest, UserIntercomSummariesResponse>> {
    Response handle() override {
        QList<UserIntercomSummary> summaries;
        for (const qint64 visibleUserId :
             engine()->userToRoomRelationEngine()->userIdsByMutualRooms(userId()))
            summaries.append(server()->intercomSummaryManager()->userIntercomSummaryByUserId(visibleUserId));
        return answer(summaries);
    }
};

} // namespace

HandlerTable userIntercomHandlers() {
    return handlerTable<SetUserIntercomSummaryRequestHandler, UserIntercomSummariesRequestHandler>();
}

} // namespace network_message_processor_impl
