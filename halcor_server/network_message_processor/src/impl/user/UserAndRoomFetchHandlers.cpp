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

// Leaves out what the requester must not see.
QList<User> censored(const QList<User>& users, const Requester& requester) {
    UserList list(users);
    list.clearPasswordHashesForAllUsers();
    if (permission_rules::seeOtherUsersPropertiesPersonalDetails(requester).isDenied())
        list.clearPersonalDetailsForAllUsers({requester.userId()});
    return list.users();
}

class UsersByUserIdsRequestHandler
    : public WithLargeAnswer<Handler<UsersByUserIdsRequest, UsersByUserIdsResponse>> {
    Response handle() override {
        const UserSet users = engine()->userEngine()->usersByUserIds(m_request.userIds());
        return answer(UserSet(censored(users.list(), Requester(userId(), engine()))));
    }
};

// Few people, but they may write much about themselves.
class SearchUserRequestHandler : public WithLargeAnswer<Handler<SearchUserRequest, SearchUserResponse>> {
    Response handle() override {
        constexpr int MaxUsers = 10;
        const QList<User> found = UserSearchFilter::filteredAndSortedBySearchPhrase(
            engine()->userEngine()->allUsers().list(), m_request.searchPhrase(), MaxUsers);
        return answer(censored(found, Requester(userId(), engine())));
    }
};

class UsersToRoomsChartRequestHandler
    : public WithLargeAnswer<AsynchronousHandler<UsersToRoomsChartRequest, UsersToRoomsChartResponse>> {
    void startAndDeleteLater() override {
        finalizeFromThreadPool([this, builder = UsersToRoomsChartBuilder(userId(), engine())] {
            const UsersToRoomsChart chart = builder.buildMasterChart();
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
