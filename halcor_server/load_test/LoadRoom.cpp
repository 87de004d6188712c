#include "LoadRoom.h"

#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"

LoadRoom::LoadRoom(const HostPort& server, const QString& userNamePrefix, int memberCount) {
    ProtocolClient administrator(server);
    administrator.logIn(QStringLiteral("admin"));
    QList<qint64> userIds;
    for (int i = 1; i <= memberCount; ++i) {
        userNames.append(userNamePrefix + QString::number(i));
        userIds.append(administrator.createUser(userNames.constLast()));
    }
    roomId = administrator.createPublicRoom(userNamePrefix, userIds);
}
