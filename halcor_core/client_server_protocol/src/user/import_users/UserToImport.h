/*
 * Holds the data of one user to import as an implicitly shared value. Copies share one Data block,
 * and as there are no setters, the content stays as constructed until the whole object is assigned
 * or read over.
 */
#pragma once

#include "FlatSet.h"
#include "UserProperties.h"
#include "UserStatus.h"

#include <QSharedDataPointer>

namespace client_server_protocol {

// One user of an import: an ordinary member of some rooms, a moderator of others.
class UserToImport {
public:
    UserToImport();
    UserToImport(const QString& userName, const QString& password, UserStatus userStatus, bool isAdmin,
                 const UserProperties& userProperties, const FlatSet<qint64>& roomIds,
                 const FlatSet<qint64>& moderatedRoomIds);

    bool isNull() const { return d->isNull; }
    // Refers into the shared block, so the reference must not outlive the last copy that holds it.
    const QString& userName() const { return d->userName; }
    const QString& password() const { return d->password; }
    UserStatus userStatus() const { return d->userStatus; }
    bool isAdmin() const { return d->isAdmin; }
    const UserProperties& userProperties() const { return d->userProperties; }
    const FlatSet<qint64>& roomIds() const { return d->roomIds; }
    const FlatSet<qint64>& moderatedRoomIds() const { return d->moderatedRoomIds; }

    QByteArray toByteArray() const;
    static QByteArray toByteArray(const QList<UserToImport>& users);
    // False, and no change of the output, for bytes that are refused.
    static bool fromByteArray(const QByteArray& bytes, UserToImport* user);
    static bool fromByteArray(const QByteArray& bytes, QList<UserToImport>* users);

private:
    struct Data : QSharedData {
        // True unless the full constructor passes false, so a user with an empty name and no rooms
        // is still not null.
        bool isNull = true;
        QString userName;
        QString password;
        UserStatus userStatus;
        bool isAdmin = false;
        UserProperties userProperties;
        FlatSet<qint64> roomIds;
        FlatSet<qint64> moderatedRoomIds;
    };

    QSharedDataPointer<Data> d;
};

} // namespace client_server_protocol

// Lets Qt containers move elements bytewise, which is right while the shared pointer is the sole
// member. It must stand at global scope.
Q_DECLARE_TYPEINFO(client_server_protocol::UserToImport, Q_RELOCATABLE_TYPE);
