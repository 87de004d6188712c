#pragma once

#include "DirectoryServerOptions.h"

// What an administrator enters to have the server use a directory, its people's names and pictures included.
struct DirectoryServerSettings {
    QString host = QStringLiteral("127.0.0.1");
    QString adminName = QStringLiteral("cn=reader");
    QString adminPassword = QStringLiteral("reader");
    QString baseDn = QStringLiteral("dc=example,dc=org");
    QString userNameAttribute = QStringLiteral("uid");
    bool isUserSyncEnabled = true;

    DirectoryServerOptions optionsFor(quint16 port) const;
};
