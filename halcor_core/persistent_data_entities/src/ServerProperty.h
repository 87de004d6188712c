#pragma once

#include "ServerPropertyType.h"

#include <QByteArray>

class DirectoryServerOptions;
class GlobalPermissions;
class RoomPermissions;
class SelfSignedSslCertificateOptions;
class ServerPushNotificationOptions;
class SmtpServerOptions;
class UserSelfRegistrationOptions;
class WebApiAccessTokens;
class WebClientOptions;

// One server-wide setting that an administrator can change while the server runs:
// its type and the setting's own record in byte form.
class ServerProperty {
public:
    ServerProperty() = default;

    // Rewrites the stored bytes through their record, so that a property always holds
    // exactly what the record's writer gives and equal settings compare equal.
    static ServerProperty fromTypeAndData(const ServerPropertyType& type, const QByteArray& data);

    static ServerProperty fromBasicGlobalPermissions(const GlobalPermissions& permissions);
    static ServerProperty fromWebApiAccessTokens(const WebApiAccessTokens& tokens);
    static ServerProperty fromBasicPublicRoomPermissions(const RoomPermissions& permissions);
    static ServerProperty fromBasicPrivateRoomPermissions(const RoomPermissions& permissions);
    static ServerProperty fromServerPushNotificationOptions(const ServerPushNotificationOptions& options);
    static ServerProperty fromDirectoryServerOptions(const DirectoryServerOptions& options);
    static ServerProperty fromSmtpServerOptions(const SmtpServerOptions& options);
    static ServerProperty fromUserSelfRegistrationOptions(const UserSelfRegistrationOptions& options);
    static ServerProperty fromServerId(const QByteArray& serverId);
    static ServerProperty fromSelfSignedSslCertificateOptions(const SelfSignedSslCertificateOptions& options);
    static ServerProperty fromWebClientOptions(const WebClientOptions& options);

    bool isNull() const { return m_isNull; }
    const ServerPropertyType& type() const { return m_type; }
    const QByteArray& data() const { return m_data; }

    // What no administrator has decided is granted: these never give an inherited state.
    GlobalPermissions toBasicGlobalPermissions() const;
    RoomPermissions toBasicPublicRoomPermissions() const;
    RoomPermissions toBasicPrivateRoomPermissions() const;

    // A property of another type gives an empty or null record.
    WebApiAccessTokens toWebApiAccessTokens() const;
    ServerPushNotificationOptions toServerPushNotificationOptions() const;
    DirectoryServerOptions toDirectoryServerOptions() const;
    SmtpServerOptions toSmtpServerOptions() const;
    UserSelfRegistrationOptions toUserSelfRegistrationOptions() const;
    QByteArray toServerId() const;
    SelfSignedSslCertificateOptions toSelfSignedSslCertificateOptions() const;
    WebClientOptions toWebClientOptions() const;

    QString toString() const;

    bool operator==(const ServerProperty& other) const = default;

private:
    ServerProperty(const ServerPropertyType& type, const QByteArray& data)
        : m_isNull(false), m_type(type), m_data(data) {}

    bool m_isNull = true;
    ServerPropertyType m_type;
    QByteArray m_data;
};
