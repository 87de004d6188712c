/*
 * Makes session ids and works out what a session does not store itself: its lifetime and its
 * client's address.
 */
#include "UserSessionUtil.h"

#include "HalcorServer.h"
#include "RandomUtil.h"
#include "TcpConnectionPool.h"
#include "UserSession.h"
#include "UserSessionInfo.h"

QByteArray UserSessionUtil::generateUserSessionId() {
    // With 256 random bits a duplicate is so unlikely that nobody checks for one.
    return RandomUtil::randomByteArray(32);
}

qint64 UserSessionUtil::userSessionExpireTimeoutInMillis(const ClientType& clientType,
                                                         const HalcorServerConfig& config) {
    if (clientType == ClientType::Web)
        return qint64(config.webApiSessionTimeoutInSec) * 1000;
    if (clientType.isMobile())
        return qint64(config.mobileSessionTimeoutInSec) * 1000;
    return -1;
}

UserSessionInfo UserSessionUtil::toUserSessionInfo(const UserSession* userSession) {
    // Carries the hash, as the id itself is a secret.
    return UserSessionInfo(userSession->userSessionIdHash(), userSession->createdUtcMillis(),
                           clientIpV4Address(userSession), qint8(userSession->clientType().value()));
}

quint32 UserSessionUtil::clientIpV4Address(const UserSession* userSession) {
    const TcpConnection* connection =
        userSession->server()->tcpConnectionPool()->findConnectionByUserSessionId(
            userSession->userSessionId());
    return connection ? connection->peerAddress().toIPv4Address() : 0;
}
