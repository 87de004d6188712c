/*
 * Answers requests for users by their ids, for users matching a search phrase and for the chart of
 * users and rooms. Both kinds of user lists pass through Censor before they are sent. The search
 * is answered in place, while the other two collect their input in start() and build the answer in
 * the thread pool.
 */
#include "Engine.h"
#include "RequestHandlerFactory.h"
#include "Requester.h"
#include "UserEngine.h"
#include "UserPermissionRules.h"
#include "UserSearchFilter.h"
#include "UsersToRoomsChartBuilder.h"
#include "user/UsersByUserIdsRequest.h"
#include "user/UsersByUserIdsResponse.h"
#include "user/search/SearchUserRequest.h"
#include "user/search/SearchUserResponse.h"
#include "user_to_room_relation/UsersToRoomsChartRequest.h"
#include "user_to_room_relation/UsersToRoomsChartResponse.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Leaves out what the requester must not see. Only the constructor asks the engine.
class Censor {
public:
    Censor(qint64 requesterId, Engine* engine)
        : m_requesterId(requesterId),
          m_areDetailsHidden(
              permission_rules::seeOtherUsersPropertiesPersonalDetails(Requester(requesterId, engine))
                  .isDenied()) {}

    // Password hashes are removed for whoever asks, even the requester's own. Personal details go
    // only when the permission is denied, and the requester's own are then kept.
    QList<User> censored(const QList<User>& users) const {
        UserList list(users);
        list.clearPasswordHashesForAllUsers();
        if (m_areDetailsHidden)
            list.clearPersonalDetailsForAllUsers({m_requesterId});
        return list.users();
    }

private:
    qint64 m_requesterId;
    bool m_areDetailsHidden;
};

class UsersByUserIdsRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<UsersByUserIdsRequest, UsersByUserIdsResponse>> {
    void start() override {
        const UserSet users = engine()->userEngine()->usersByUserIds(m_request.userIds());
        // The captures are evaluated here, before the task reaches the pool. The users and the
        // permission are thus already fetched, and the task has no need to ask the engine.
        finalizeFromThreadPool([this, users, censor = Censor(userId(), engine())] {
            return answer(UserSet(censor.censored(users.list())));
        });
    }
};

// Few people, but they may write much about themselves.
class SearchUserRequestHandler : public WithLargeAnswer<Handler<SearchUserRequest, SearchUserResponse>> {
    Response handle() override {
        constexpr int MaxUsers = 10;
        // The limit is given to the filter, so that Censor has only the few users found to work
        // on.
        const QList<User> found = UserSearchFilter::filteredAndSortedBySearchPhrase(
            engine()->userEngine()->allUsers().list(), m_request.searchPhrase(), MaxUsers);
        return answer(Censor(userId(), engine()).censored(found));
    }
};

class UsersToRoomsChartRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<UsersToRoomsChartRequest, UsersToRoomsChartResponse>> {
    void start() override {
        finalizeFromThreadPool([this, builder = UsersToRoomsChartBuilder(userId(), engine())] {
            const UsersToRoomsChart chart = builder.buildMasterChart();
            // An empty chart tells the client that its own is still current. Otherwise the whole
            // chart is sent, not a difference.
            const bool isClientUpToDate = chart.checksum() == m_request.slaveChartChecksum();
            return answer(isClientUpToDate ? UsersToRoomsChart() : chart);
        });
    }
};

} // namespace

HandlerTable userAndRoomFetchHandlers() {
    return handlerTable<SearchUserRequestHandler, UsersByUserIdsRequestHandler,
                        UsersToRoomsChartRequestHandler>();
}

} // namespace network_message_processor_impl
