#pragma once

#include <QByteArray>

class ClientType;
class UserSession;
class UserSessionInfo;
struct HalcorServerConfig;

class UserSessionUtil {
public:
    static QByteArray generateUserSessionId();
    // -1 when sessions of such clients don't expire.
    static qint64 userSessionExpireTimeoutInMillis(const ClientType& clientType,
                                                   const HalcorServerConfig& config);
    static UserSessionInfo toUserSessionInfo(const UserSession* userSession);
    // 0 when the client is not connected, or not over IPv4.
    static quint32 clientIpV4Address(const UserSession* userSession);
};
