/*
 * Checks the intercom summaries of sessions again after engine events that can change what their
 * users may do. onEngineEvent() picks the sessions as narrowly as the event allows: those of one
 * user, those of one room, or all. Each of them then gets the summary that IntercomPermissionUtil
 * leaves of its present one, judged by the state of the engine.
 */
#include "UsersIntercomPermissionsChangeWatcher.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "IntercomPermissionUtil.h"
#include "RoomEngineEvents.h"
#include "RoomPermissions.h"
#include "ServerPropertyEngineEvents.h"
#include "UserEngineEvents.h"
#include "UserSession.h"
#include "UserSessionPool.h"
#include "UserToRoomRelationEngineEvents.h"

namespace halcor_server_core_impl {

namespace {

// One differing state among these five is enough, while differences in other permissions don't
// count. A new intercom permission has to be added to the list, or a change of its default goes
// unnoticed.
bool isIntercomDifferent(const RoomPermissions& left, const RoomPermissions& right) {
    const auto permissions = {RoomPermission::CanUseIntercom, RoomPermission::CanIntercomListen,
                              RoomPermission::CanIntercomTalk, RoomPermission::CanIntercomWatchVideo,
                              RoomPermission::CanIntercomStreamVideo};
    return std::ranges::any_of(permissions, [&](RoomPermission::Value permission) {
        return !(left.state(permission) == right.state(permission));
    });
}

// A property of another kind reads as the same permissions before and after.
bool isIntercomChanged(const ServerProperty& before, const ServerProperty& after) {
    return isIntercomDifferent(before.toBasicPublicRoomPermissions(), after.toBasicPublicRoomPermissions()) ||
           isIntercomDifferent(before.toBasicPrivateRoomPermissions(), after.toBasicPrivateRoomPermissions());
}

} // namespace

UsersIntercomPermissionsChangeWatcher::UsersIntercomPermissionsChangeWatcher(HalcorServer* server)
    : QObject(server), m_server(server) {
    // The check asks the engine, not the event, for permissions, so it relies on the change being
    // in the engine when the event comes.
    connect(server->engine(), &Engine::engineEvent, this,
            &UsersIntercomPermissionsChangeWatcher::onEngineEvent);
}

void UsersIntercomPermissionsChangeWatcher::onEngineEvent(const EngineEvent& event) {
    const UserSessionPool* pool = m_server->userSessionPool();
    // The last branch has a condition of its own, since it is the costly one: without it, a change
    // of an unrelated server property would have all sessions checked.
    if (const auto* created = event.as<UserToRoomRelationCreatedEngineEvent>())
        removeNonGrantedIntercomSummaries(pool->userSessionsByUserId(created->userId));
    else if (const auto* updated = event.as<UserToRoomRelationUpdatedEngineEvent>())
        removeNonGrantedIntercomSummaries(pool->userSessionsByUserId(updated->userId));
    else if (const auto* deleted = event.as<UserToRoomRelationDeletedEngineEvent>())
        removeNonGrantedIntercomSummaries(pool->userSessionsByUserId(deleted->userId));
    else if (const auto* user = event.as<UserUpdatedEngineEvent>()) // administrators may do everything
        removeNonGrantedIntercomSummaries(pool->userSessionsByUserId(user->user.userId()));
    else if (const auto* room = event.as<RoomUpdatedEngineEvent>())
        removeNonGrantedIntercomSummaries(pool->userSessionsByRoomIds({room->roomId}));
    else if (const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
             changed && isIntercomChanged(changed->oldServerProperty, changed->serverProperty))
        removeNonGrantedIntercomSummaries(pool->allUserSessions());
}

void UsersIntercomPermissionsChangeWatcher::removeNonGrantedIntercomSummaries(
    const QList<UserSession*>& userSessions) {
    // When the pool reports a changed summary, UdpDatagramProcessorHandler passes it on to the
    // voice relay.
    for (UserSession* userSession : userSessions)
        userSession->setUserIntercomSummary(IntercomPermissionUtil::removeNonGrantedIntercomSummary(
            m_server->engine(), userSession->userIntercomSummary()));
}

} // namespace halcor_server_core_impl
