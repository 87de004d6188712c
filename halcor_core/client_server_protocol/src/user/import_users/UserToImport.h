#pragma once

#include "FlatSet.h"
#include "UserProperties.h"
#include "UserStatus.h"

namespace client_server_protocol {

// One user of an import: an ordinary member of some rooms, a moderator of others.
class UserToImport {
public:
    UserToImport() = default;
    UserToImport(const QString& userName, const QString& password, UserStatus userStatus, bool isAdmin,
                 const UserProperties& userProperties, const FlatSet<qint64>& roomIds,
                 const FlatSet<qint64>& moderatedRoomIds)
        : m_isNull(false),
          m_userName(userName),
          m_password(password),
          m_userStatus(userStatus),
          m_isAdmin(isAdmin),
          m_userProperties(userProperties),
          m_roomIds(roomIds),
          m_moderatedRoomIds(moderatedRoomIds) {}

    bool isNull() const { return m_isNull; }
    const QString& userName() const { return m_userName; }
    const QString& password() const { return m_password; }
    UserStatus userStatus() const { return m_userStatus; }
    bool isAdmin() const { return m_isAdmin; }
    const UserProperties& userProperties() const { return m_userProperties; }
    const FlatSet<qint64>& roomIds() const { return m_roomIds; }
    const FlatSet<qint64>& moderatedRoomIds() const { return m_moderatedRoomIds; }

    QByteArray toByteArray() const;
    static QByteArray toByteArray(const QList<UserToImport>& users);
    // False, and no change of the output, for bytes that are refused.
    static bool fromByteArray(const QByteArray& bytes, UserToImport* user);
    static bool fromByteArray(const QByteArray& bytes, QList<UserToImport>* users);

private:
    bool m_isNull = true;
    QString m_userName;
    QString m_password;
    UserStatus m_userStatus;
    bool m_isAdmin = false;
    UserProperties m_userProperties;
    FlatSet<qint64> m_roomIds;
    FlatSet<qint64> m_moderatedRoomIds;
};

} // namespace client_server_protocol
