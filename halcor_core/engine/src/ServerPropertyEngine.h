/*
 * Pure virtual interface for the server-wide settings, grouped into one value object for each
 * subject. A getter returns a whole group and its setter takes a whole group, so to change a
 * single option a caller reads the group, alters its copy and stores that. The server id differs:
 * it is a plain byte array, and its getter isn't const because it may have to make the id first.
 */
#pragma once

#include <QObject>

class DirectoryServerOptions;
class GlobalPermissions;
class RoomPermissions;
class SelfSignedSslCertificateOptions;
class ServerPushNotificationOptions;
class SmtpServerOptions;
class UserSelfRegistrationOptions;
class WebApiAccessTokens;
class WebClientOptions;

// The settings of the whole server. One never stored has its default.
class ServerPropertyEngine : public QObject {
public:
    using QObject::QObject;

    // As the default stands in for what was never stored, the returned value doesn't tell whether
    // anybody has set it.
    virtual GlobalPermissions basicGlobalPermissions() const = 0;
    virtual void setBasicGlobalPermissions(const GlobalPermissions& permissions) = 0;

    virtual RoomPermissions basicPublicRoomPermissions() const = 0;
    virtual void setBasicPublicRoomPermissions(const RoomPermissions& permissions) = 0;

    // Public and private rooms use the same type, so the compiler won't notice when the
    // permissions of one are passed to the setter of the other.
    virtual RoomPermissions basicPrivateRoomPermissions() const = 0;
    virtual void setBasicPrivateRoomPermissions(const RoomPermissions& permissions) = 0;

    virtual WebApiAccessTokens webApiAccessTokens() const = 0;
    virtual void setWebApiAccessTokens(const WebApiAccessTokens& tokens) = 0;

    virtual ServerPushNotificationOptions serverPushNotificationOptions() const = 0;
    virtual void setServerPushNotificationOptions(const ServerPushNotificationOptions& options) = 0;

    virtual DirectoryServerOptions directoryServerOptions() const = 0;
    virtual void setDirectoryServerOptions(const DirectoryServerOptions& options) = 0;

    virtual SmtpServerOptions smtpServerOptions() const = 0;
    virtual void setSmtpServerOptions(const SmtpServerOptions& options) = 0;

    virtual UserSelfRegistrationOptions userSelfRegistrationOptions() const = 0;
    virtual void setUserSelfRegistrationOptions(const UserSelfRegistrationOptions& options) = 0;

    virtual SelfSignedSslCertificateOptions selfSignedSslCertificateOptions() const = 0;
    virtual void setSelfSignedSslCertificateOptions(const SelfSignedSslCertificateOptions& options) = 0;

    virtual WebClientOptions webClientOptions() const = 0;
    virtual void setWebClientOptions(const WebClientOptions& options) = 0;

    // Made on first use: the id by which clients know this server again.
    virtual QByteArray serverId() = 0;
    // Clients recognise the server by this id; after a change, those that remember the old one no
    // longer do.
    virtual void setServerId(const QByteArray& serverId) = 0;
    virtual void resetServerId() = 0;
};
