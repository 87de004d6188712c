#include "LoadRoom.h"

#include "ProtocolClient.h"
#include "handshake_login_logout/LoginResponse.h"
#include "user/import_users/ImportUsersRequest.h"

using namespace client_server_protocol;

LoadRoom::LoadRoom(const HostPort& server, const QString& userNamePrefix, int memberCount) {
    ProtocolClient administrator(server);
    administrator.logIn(QStringLiteral("admin"));
    roomId = administrator.createPublicRoom(userNamePrefix, {});
    userNames = importUsers(&administrator, userNamePrefix, memberCount, {roomId});
}

QStringList LoadRoom::importUsers(ProtocolClient* administrator, const QString& userNamePrefix, int count,
                                  const FlatSet<qint64>& roomIds) {
    QStringList userNames;
    QList<UserToImport> users;
    for (int i = 1; i <= count; ++i) {
        userNames.append(userNamePrefix + QString::number(i));
        users.append(UserToImport(userNames.constLast(), ProtocolClient::defaultPassword(),
                                  UserStatus::Active, false, UserProperties(), roomIds, {}));
    }
    administrator->ask<ImportUsersResponse>(ImportUsersRequest(Request::nextRequestId(), users));
    return userNames;
}
