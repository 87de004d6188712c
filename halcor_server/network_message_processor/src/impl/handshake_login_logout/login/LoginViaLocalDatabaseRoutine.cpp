/*
 * Checks a name and password against the stored users and answers with a session. login() turns
 * the outcome of check() into a refusal, or else takes up the session a phone already has, or
 * creates a new one. Before creating one it ends surplus sessions that have no connection, so
 * these can't pile up for a user.
 */
#include "LoginViaLocalDatabaseRoutine.h"

#include "Engine.h"
#include "HalcorServer.h"
#include "TcpConnectionPool.h"
#include "User.h"
#include "UserEngine.h"
#include "UserSession.h"
#include "UserSessionExpirer.h"
#include "UserSessionPool.h"
#include "UserSessionUtil.h"
#include "handshake_login_logout/LoginRequest.h"

using namespace client_server_protocol;

namespace network_message_processor_impl {

namespace {

// Clients may keep the hash and send it in place of the password.
bool isPasswordRight(const QString& password, const User& user) {
    return password == user.passwordHash() || User::passwordHash(password) == user.passwordHash();
}

// The first check that fails decides the answer, so an inactive account is reported as such
// whatever the password. The test for null comes first because the others read the user's data.
LoginResponseStatus check(const LoginRequest& request, const User& user) {
    if (user.isNull())
        return LoginResponseStatus::NoSuchUserError;
    if (user.status() != UserStatus::Active)
        return LoginResponseStatus::AccountIsNotActiveError;
    if (!isPasswordRight(request.password(), user))
        return LoginResponseStatus::InvalidPasswordError;
    return LoginResponseStatus::Success;
}

// The device token tells a phone from the user's other phones; without one it could be any of them.
UserSession* findUserSessionForMobileDevice(const LoginRequest& request, qint64 userId,
                                            const UserSessionPool* pool) {
    // Clients that aren't mobile get a new session with every log-in.
    if (!request.clientType().isMobile() || request.clientDeviceToken().isEmpty())
        return nullptr;
    for (UserSession* userSession : pool->userSessionsByUserId(userId)) {
        // The client type has to match as well as the token. A condemned session is passed over
        // even if both match, and login() then creates a new one.
        if (!userSession->isCondemned() && userSession->clientType() == request.clientType() &&
            userSession->clientDeviceToken() == request.clientDeviceToken()) {
            qDebug() << "UserSession found for" << qPrintable(request.clientType().name()) << "mobile device";
            return userSession;
        }
    }
    return nullptr;
}

// Sessions of phones that have gone wait for them for days. Without a limit, one account could fill the
// memory.
void endOldestAbsentSessions(qint64 userId, const HalcorServer* server) {
    // The limit counts only sessions without a connection, and is applied before the new session
    // is created, which comes on top.
    constexpr qsizetype MaxAbsent = 100;
    QList<UserSession*> absent = server->userSessionPool()->userSessionsByUserId(userId);
    // Whoever has a connection leaves the list here, and so neither counts towards the limit nor
    // is ended.
    absent.removeIf([server](const UserSession* userSession) {
        return server->tcpConnectionPool()->findConnectionByUserSessionId(userSession->userSessionId());
    });
    // Among equals the newest stay first.
    std::ranges::stable_sort(absent, std::greater(), [](const UserSession* userSession) {
        return userSession->expirer()->lastAccessedByClientUtcMillis();
    });
    // The list runs from newest to oldest, so what follows the first 100 goes: of 103 absent
    // sessions the last 3 are deleted. With 40, qMin() gives 40 and the slice is empty; a start
    // beyond the end of the list isn't allowed.
    for (UserSession* oldest : absent.sliced(qMin(MaxAbsent, absent.size())))
        oldest->deleteLater();
}

} // namespace

// A refusal carries an empty session ID, -1 as user ID and no session. The routine for directory
// servers uses it too, so that both kinds of log-in refuse alike.
LoginViaLocalDatabaseRoutine::Result LoginViaLocalDatabaseRoutine::refuse(const LoginRequest& request,
                                                                          const LoginResponseStatus& status,
                                                                          HalcorServer* server) {
    return {LoginResponse(request.requestId(), status, QByteArray(), -1, server->config().isCloudModeEnabled),
            nullptr};
}

LoginViaLocalDatabaseRoutine::Result LoginViaLocalDatabaseRoutine::login(const LoginRequest& request,
                                                                         HalcorServer* server) {
    const User user = server->engine()->userEngine()->findUserByUserName(request.userName());
    const LoginResponseStatus status = check(request, user);
    if (status != LoginResponseStatus::Success)
        return refuse(request, status, server);

    UserSessionPool* pool = server->userSessionPool();
    UserSession* userSession = findUserSessionForMobileDevice(request, user.userId(), pool);
    if (!userSession) {
        // Needed only when a session is added; a phone that returns to its old one doesn't raise
        // the number.
        endOldestAbsentSessions(user.userId(), server);
        userSession = pool->createUserSession(user.userId(), UserSessionUtil::generateUserSessionId(),
                                              request.clientType(), request.clientDeviceToken(), QString(),
                                              QByteArray(), request.isClientSignedByProductionCertificate());
    }
    return {LoginResponse(request.requestId(), status, userSession->userSessionId(), user.userId(),
                          server->config().isCloudModeEnabled),
            userSession};
}

} // namespace network_message_processor_impl
