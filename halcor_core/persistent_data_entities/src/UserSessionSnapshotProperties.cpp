#include "UserSessionSnapshotProperties.h"

#include "ArgMap.h"

namespace {

enum Key : qint16 {
    ClientTypeKey = 1,
    ClientDeviceTokenKey = 2,
    VoIpDeviceTokenKey = 3,
    PushNotificationEncryptionKeyKey = 4,
    IsClientSignedByProductionCertificateKey = 5,
    UserPushNotificationOptionsKey = 6
};

} // namespace

UserSessionSnapshotProperties::UserSessionSnapshotProperties(
    const ClientType& clientType, const QString& clientDeviceToken, const QString& voIpDeviceToken,
    const QByteArray& pushNotificationEncryptionKey, bool isClientSignedByProductionCertificate,
    const UserPushNotificationOptions& userPushNotificationOptions)
    : m_clientType(clientType),
      m_clientDeviceToken(clientDeviceToken),
      m_voIpDeviceToken(voIpDeviceToken),
      m_pushNotificationEncryptionKey(pushNotificationEncryptionKey),
      m_isClientSignedByProductionCertificate(isClientSignedByProductionCertificate),
      m_userPushNotificationOptions(userPushNotificationOptions) {}

QByteArray UserSessionSnapshotProperties::toByteArray() const {
    ArgMap map;
    map.insertInt8(ClientTypeKey, qint8(m_clientType.value()));
    map.insertString(ClientDeviceTokenKey, m_clientDeviceToken);
    map.insertString(VoIpDeviceTokenKey, m_voIpDeviceToken);
    map.insertByteArray(PushNotificationEncryptionKeyKey, m_pushNotificationEncryptionKey);
    map.insertBool(IsClientSignedByProductionCertificateKey, m_isClientSignedByProductionCertificate);
    map.insertByteArray(UserPushNotificationOptionsKey, m_userPushNotificationOptions.toByteArray());
    return map.toByteArray();
}

UserSessionSnapshotProperties UserSessionSnapshotProperties::fromByteArray(const QByteArray& bytes) {
    ArgMap map;
    if (!ArgMap::fromByteArray(bytes, &map))
        return UserSessionSnapshotProperties();
    // Every snapshot has a client type; -1 makes one without it show in the log.
    return UserSessionSnapshotProperties(ClientType::fromInt(map.getInt8(ClientTypeKey, -1)),
                                         map.getString(ClientDeviceTokenKey, QString()),
                                         map.getString(VoIpDeviceTokenKey, QString()),
                                         map.getByteArray(PushNotificationEncryptionKeyKey, QByteArray()),
                                         map.getBool(IsClientSignedByProductionCertificateKey, false),
                                         UserPushNotificationOptions::fromByteArray(
                                             map.getByteArray(UserPushNotificationOptionsKey, QByteArray())));
}
