#pragma once

#include "FlatSet.h"
#include "HostPort.h"

#include <QStringList>

class ProtocolClient;

// New users in a room of their own; the administrator, who is a member too, has gone again.
struct LoadRoom {
    LoadRoom(const HostPort& server, const QString& userNamePrefix, int memberCount);

    // New users in these rooms; gives their names.
    static QStringList importUsers(ProtocolClient* administrator, const QString& userNamePrefix, int count,
                                   const FlatSet<qint64>& roomIds);

    QStringList userNames;
    qint64 roomId;
};
