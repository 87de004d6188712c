#pragma once

#include "ClientType.h"
#include "UserPushNotificationOptions.h"

// What a session knows about its client.
class UserSessionSnapshotProperties {
public:
    UserSessionSnapshotProperties() = default;
    UserSessionSnapshotProperties(const ClientType& clientType, const QString& clientDeviceToken,
                                  const QString& voIpDeviceToken,
                                  const QByteArray& pushNotificationEncryptionKey,
                                  bool isClientSignedByProductionCertificate,
                                  const UserPushNotificationOptions& userPushNotificationOptions);

    const ClientType& clientType() const { return m_clientType; }
    const QString& clientDeviceToken() const { return m_clientDeviceToken; }
    const QString& voIpDeviceToken() const { return m_voIpDeviceToken; }
    const QByteArray& pushNotificationEncryptionKey() const { return m_pushNotificationEncryptionKey; }
    bool isClientSignedByProductionCertificate() const { return m_isClientSignedByProductionCertificate; }
    const UserPushNotificationOptions& userPushNotificationOptions() const {
        return m_userPushNotificationOptions;
    }

    bool operator==(const UserSessionSnapshotProperties&) const = default;

    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static UserSessionSnapshotProperties fromByteArray(const QByteArray& bytes);

private:
    ClientType m_clientType;
    QString m_clientDeviceToken;
    QString m_voIpDeviceToken;
    QByteArray m_pushNotificationEncryptionKey;
    bool m_isClientSignedByProductionCertificate = false;
    UserPushNotificationOptions m_userPushNotificationOptions;
};
