/*
 * Clears the demand for a new password from all users once the global permission to change
 * passwords turns to denied. It listens to the engine's events, compares the old and the new
 * server property, and rewrites only those users who bear the demand.
 */
#include "CanUsersChangePasswordChangeWatcher.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "ServerPropertyEngineEvents.h"
#include "UserEngine.h"
#include "UserSet.h"

#include <QDateTime>

namespace halcor_server_core_impl {

namespace {

bool isPasswordChangeDenied(const ServerProperty& property) {
    // Only an explicit denial counts; any other state leaves the demands in place.
    return property.toBasicGlobalPermissions().state(GlobalPermission::CanChangePassword) ==
           PermissionState::Denied;
}

} // namespace

CanUsersChangePasswordChangeWatcher::CanUsersChangePasswordChangeWatcher(HalcorServer* server)
    : QObject(server), m_server(server) {
    connect(server->engine(), &Engine::engineEvent, this,
            &CanUsersChangePasswordChangeWatcher::onEngineEvent);
}

void CanUsersChangePasswordChangeWatcher::onEngineEvent(const EngineEvent& event) {
    const auto* changed = event.as<ServerPropertyChangedEngineEvent>();
    // Acts on the step into denial, so saving the property again while it is denied does not go
    // through the users once more.
    if (changed && isPasswordChangeDenied(changed->serverProperty) &&
        !isPasswordChangeDenied(changed->oldServerProperty))
        dropForcedPasswordChanges();
}

void CanUsersChangePasswordChangeWatcher::dropForcedPasswordChanges() {
    UserEngine* userEngine = m_server->engine()->userEngine();
    // Works on a copy of each user; updateUser() is what hands the change to the engine.
    for (User user : userEngine->allUsers()) {
        UserProperties properties = user.properties();
        if (!properties.isUserForcedToChangeItsPassword())
            continue;
        properties.setUserForcedToChangeItsPassword(false);
        user.setProperties(properties);
        user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
        userEngine->updateUser(user);
    }
}

} // namespace halcor_server_core_impl
