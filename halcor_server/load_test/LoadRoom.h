#pragma once

#include "HostPort.h"

#include <QStringList>

// New users in a room of their own; the administrator, who is a member too, has gone again.
struct LoadRoom {
    LoadRoom(const HostPort& server, const QString& userNamePrefix, int memberCount);

    QStringList userNames;
    qint64 roomId;
};
