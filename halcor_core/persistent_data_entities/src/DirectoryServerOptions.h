#pragma once

#include "DirectoryFieldMapping.h"
#include "SettingsRecord.h"

// How to reach the directory server, and what it is used for: logging users in, and copying them from it.
class DirectoryServerOptions {
    SETTINGS_RECORD(DirectoryServerOptions, (isDirectoryServerEnabled, wire::Bool),
                    (hostPort, wire::HostAndPort), (isSslEnabled, wire::Bool), (adminDn, wire::String),
                    (adminPassword, wire::ShownBySize<wire::String>), (baseDnForUserAuth, wire::String),
                    (attrNameForUserAuth, wire::String), (isUserSyncEnabled, wire::Bool),
                    (userSyncIntervalInMillis, wire::Int64),
                    (fieldMapping, wire::SelfEncoded<DirectoryFieldMapping>))
    static constexpr bool NullIsEmpty = true;

public:
    static const DirectoryServerOptions& defaultValue();

    void setAdminPassword(const QString& adminPassword) { m_adminPassword = adminPassword; }
};
