#pragma once

#include "DirectoryFieldMapping.h"
#include "HostPort.h"

// How to reach the directory server, and what it is used for: logging users in, and copying them from it.
class DirectoryServerOptions {
public:
    DirectoryServerOptions() = default;
    DirectoryServerOptions(bool isDirectoryServerEnabled, const HostPort& hostPort, bool isSslEnabled,
                           const QString& adminDn, const QString& adminPassword,
                           const QString& baseDnForUserAuth, const QString& attrNameForUserAuth,
                           bool isUserSyncEnabled, qint64 userSyncIntervalInMillis,
                           const DirectoryFieldMapping& fieldMapping);
    static const DirectoryServerOptions& defaultValue();

    bool isNull() const { return m_isNull; }
    bool isDirectoryServerEnabled() const { return m_isDirectoryServerEnabled; }
    const HostPort& hostPort() const { return m_hostPort; }
    bool isSslEnabled() const { return m_isSslEnabled; }
    const QString& adminDn() const { return m_adminDn; }
    const QString& adminPassword() const { return m_adminPassword; }
    const QString& baseDnForUserAuth() const { return m_baseDnForUserAuth; }
    const QString& attrNameForUserAuth() const { return m_attrNameForUserAuth; }
    bool isUserSyncEnabled() const { return m_isUserSyncEnabled; }
    qint64 userSyncIntervalInMillis() const { return m_userSyncIntervalInMillis; }
    const DirectoryFieldMapping& fieldMapping() const { return m_fieldMapping; }

    void setAdminPassword(const QString& adminPassword) { m_adminPassword = adminPassword; }

    QByteArray toByteArray() const;
    static DirectoryServerOptions fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    bool m_isNull = true;
    bool m_isDirectoryServerEnabled = false;
    HostPort m_hostPort;
    bool m_isSslEnabled = false;
    QString m_adminDn;
    QString m_adminPassword;
    QString m_baseDnForUserAuth;
    QString m_attrNameForUserAuth;
    bool m_isUserSyncEnabled = false;
    qint64 m_userSyncIntervalInMillis = 0;
    DirectoryFieldMapping m_fieldMapping;
};
