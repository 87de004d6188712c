#include "DirectoryServerOptions.h"

#include "ArgReader.h"
#include "ToStringHelper.h"

#include <QDebug>

#include <chrono>

DirectoryServerOptions::DirectoryServerOptions(bool isDirectoryServerEnabled, const HostPort& hostPort,
                                               bool isSslEnabled, const QString& adminDn,
                                               const QString& adminPassword, const QString& baseDnForUserAuth,
                                               const QString& attrNameForUserAuth, bool isUserSyncEnabled,
                                               qint64 userSyncIntervalInMillis,
                                               const DirectoryFieldMapping& fieldMapping)
    : m_isNull(false),
      m_isDirectoryServerEnabled(isDirectoryServerEnabled),
      m_hostPort(hostPort),
      m_isSslEnabled(isSslEnabled),
      m_adminDn(adminDn),
      m_adminPassword(adminPassword),
      m_baseDnForUserAuth(baseDnForUserAuth),
      m_attrNameForUserAuth(attrNameForUserAuth),
      m_isUserSyncEnabled(isUserSyncEnabled),
      m_userSyncIntervalInMillis(userSyncIntervalInMillis),
      m_fieldMapping(fieldMapping) {}

const DirectoryServerOptions& DirectoryServerOptions::defaultValue() {
    static constexpr std::chrono::milliseconds syncInterval = std::chrono::hours(1);
    static const DirectoryServerOptions options(false, HostPort(QString(), 636), true, {}, {}, {}, {}, true,
                                                syncInterval.count(), DirectoryFieldMapping::defaultValue());
    return options;
}

QByteArray DirectoryServerOptions::toByteArray() const {
    if (m_isNull)
        return {};
    ArgList args;
    args.appendBool(m_isDirectoryServerEnabled);
    args.appendString(m_hostPort.host());
    args.appendUInt16(m_hostPort.port());
    args.appendBool(m_isSslEnabled);
    args.appendString(m_adminDn);
    args.appendString(m_adminPassword);
    args.appendString(m_baseDnForUserAuth);
    args.appendString(m_attrNameForUserAuth);
    args.appendBool(m_isUserSyncEnabled);
    args.appendInt64(m_userSyncIntervalInMillis);
    args.appendByteArray(m_fieldMapping.toByteArray());
    return args.data();
}

DirectoryServerOptions DirectoryServerOptions::fromByteArray(const QByteArray& bytes) {
    if (bytes.isEmpty())
        return {};
    ArgReader reader(bytes);
    // Braces, as they alone read the elements in the order written.
    const DirectoryServerOptions options{
        reader.nextBool(),   HostPort{reader.nextString(), reader.nextUInt16()},
        reader.nextBool(),   reader.nextString(),
        reader.nextString(), reader.nextString(),
        reader.nextString(), reader.nextBool(),
        reader.nextInt64(),  DirectoryFieldMapping::fromByteArray(reader.nextByteArray())};
    if (reader.hasError()) {
        qCritical() << reader.errorText();
        return {};
    }
    return options;
}

QString DirectoryServerOptions::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", m_isNull)
        .append("m_isDirectoryServerEnabled", m_isDirectoryServerEnabled)
        .append("m_hostPort.toString()", m_hostPort)
        .append("m_isSslEnabled", m_isSslEnabled)
        .append("m_adminDn", m_adminDn)
        .append("m_adminPassword.size()", m_adminPassword.size())
        .append("m_baseDnForUserAuth", m_baseDnForUserAuth)
        .append("m_attrNameForUserAuth", m_attrNameForUserAuth)
        .append("m_isUserSyncEnabled", m_isUserSyncEnabled)
        .append("m_userSyncIntervalInMillis", m_userSyncIntervalInMillis)
        .append("m_fieldMapping.toString()", m_fieldMapping)
        .toString();
}
