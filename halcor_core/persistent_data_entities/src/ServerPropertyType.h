/*
 * Gives each kind of server property a fixed number and a name, and offers the table of both, with
 * a fallback value, to the NamedEnum base. A default-made type is Undefined, the same value that
 * serves as the fallback.
 */
#pragma once

#include "NamedEnum.h"

class ServerPropertyType : public NamedEnum<ServerPropertyType> {
public:
    /* The numbers jump from 4 to 7, so a value is no index into entries: WebClientOptions is 13
       but stands at index 11. */
    enum Value : qint8 {
        Undefined = 0,
        BasicGlobalPermissions = 1,
        WebApiAccessTokens = 2,
        BasicPublicRoomPermissions = 3,
        BasicPrivateRoomPermissions = 4,
        ServerPushNotificationOptions = 7,
        DirectoryServerOptions = 8,
        SmtpServerOptions = 9,
        UserSelfRegistrationOptions = 10,
        ServerId = 11,
        SelfSignedSslCertificateOptions = 12,
        WebClientOptions = 13,
    };

    constexpr ServerPropertyType(Value value = Undefined) : NamedEnum(value) {}

    /* Nothing in this class ties the table to the enum, so a new enumerator needs its own pair
       here. */
    static constexpr Entry entries[] = {
        {Undefined, "Undefined"},
        {BasicGlobalPermissions, "BasicGlobalPermissions"},
        {WebApiAccessTokens, "WebApiAccessTokens"},
        {BasicPublicRoomPermissions, "BasicPublicRoomPermissions"},
        {BasicPrivateRoomPermissions, "BasicPrivateRoomPermissions"},
        {ServerPushNotificationOptions, "ServerPushNotificationOptions"},
        {DirectoryServerOptions, "DirectoryServerOptions"},
        {SmtpServerOptions, "SmtpServerOptions"},
        {UserSelfRegistrationOptions, "UserSelfRegistrationOptions"},
        {ServerId, "ServerId"},
        {SelfSignedSslCertificateOptions, "SelfSignedSslCertificateOptions"},
        {WebClientOptions, "WebClientOptions"},
    };
    static constexpr Value fallback = Undefined;
};
