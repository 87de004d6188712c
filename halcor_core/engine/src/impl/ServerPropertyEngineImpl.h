/*
 * Declares the server settings part of the engine as getters and setters over a common store of
 * ServerProperty entries. Both directions meet in two private helpers, storedProperty for reading
 * and setServerProperty for writing. Options are converted anew on each call; only the three basic
 * permission values have a decoder object each, which lives as long as this part of the engine.
 */
#pragma once

#include "DecodedProperty.h"
#include "GlobalPermissions.h"
#include "RoomPermissions.h"
#include "ServerPropertyEngine.h"
#include "SubEngine.h"

namespace engine_impl {

class ServerPropertyEngineImpl : public SubEngine<ServerPropertyEngine> {
public:
    using SubEngine::SubEngine;

    GlobalPermissions basicGlobalPermissions() const override;
    void setBasicGlobalPermissions(const GlobalPermissions& permissions) override;

    RoomPermissions basicPublicRoomPermissions() const override;
    void setBasicPublicRoomPermissions(const RoomPermissions& permissions) override;

    RoomPermissions basicPrivateRoomPermissions() const override;
    void setBasicPrivateRoomPermissions(const RoomPermissions& permissions) override;

    WebApiAccessTokens webApiAccessTokens() const override;
    void setWebApiAccessTokens(const WebApiAccessTokens& tokens) override;

    ServerPushNotificationOptions serverPushNotificationOptions() const override;
    void setServerPushNotificationOptions(const ServerPushNotificationOptions& options) override;

    DirectoryServerOptions directoryServerOptions() const override;
    void setDirectoryServerOptions(const DirectoryServerOptions& options) override;

    SmtpServerOptions smtpServerOptions() const override;
    void setSmtpServerOptions(const SmtpServerOptions& options) override;

    UserSelfRegistrationOptions userSelfRegistrationOptions() const override;
    void setUserSelfRegistrationOptions(const UserSelfRegistrationOptions& options) override;

    SelfSignedSslCertificateOptions selfSignedSslCertificateOptions() const override;
    void setSelfSignedSslCertificateOptions(const SelfSignedSslCertificateOptions& options) override;

    WebClientOptions webClientOptions() const override;
    void setWebClientOptions(const WebClientOptions& options) override;

    // Not const, unlike the other getters, because a server without a stored id creates and stores
    // one here.
    QByteArray serverId() override;
    void setServerId(const QByteArray& serverId) override;
    void resetServerId() override;

private:
    ServerProperty storedProperty(const ServerPropertyType& type) const;
    // Writes and announces only a property that differs from the stored one.
    void setServerProperty(const ServerProperty& property);

    // Mutable because const getters work through these decoders; each is bound to the
    // ServerProperty conversion it is to apply.
    mutable DecodedProperty<GlobalPermissions> m_basicGlobalPermissions{
        &ServerProperty::toBasicGlobalPermissions};
    mutable DecodedProperty<RoomPermissions> m_basicPublicRoomPermissions{
        &ServerProperty::toBasicPublicRoomPermissions};
    mutable DecodedProperty<RoomPermissions> m_basicPrivateRoomPermissions{
        &ServerProperty::toBasicPrivateRoomPermissions};
};

} // namespace engine_impl
