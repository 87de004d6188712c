#include "ServerProperty.h"

#include "DirectoryServerOptions.h"
#include "GlobalPermissions.h"
#include "RoomPermissions.h"
#include "SelfSignedSslCertificateOptions.h"
#include "ServerPushNotificationOptions.h"
#include "SmtpServerOptions.h"
#include "ToStringHelper.h"
#include "UserSelfRegistrationOptions.h"
#include "WebApiAccessTokens.h"
#include "WebClientOptions.h"

#include <QDebug>

namespace {

template <class Record>
Record recordOfType(const ServerProperty& property, ServerPropertyType::Value type) {
    return property.type() == type ? Record::fromByteArray(property.data()) : Record();
}

template <class Permissions>
Permissions grantedUnlessDenied(const ServerProperty& property, ServerPropertyType::Value type) {
    PermissionsChain<Permissions> chain;
    chain.append(Permissions::allGranted());
    chain.append(recordOfType<Permissions>(property, type));
    return chain.derivative();
}

// What the types that hold a record differ in.
struct Setting {
    ServerPropertyType::Value type;
    const char* name;
    QByteArray (*rewrite)(const QByteArray& data);
    QString (*describe)(const ServerProperty& property);
};

template <auto accessor>
constexpr Setting setting(ServerPropertyType::Value type, const char* name) {
    using Record = std::invoke_result_t<decltype(accessor), const ServerProperty&>;
    return {type, name, [](const QByteArray& data) { return Record::fromByteArray(data).toByteArray(); },
            [](const ServerProperty& property) { return (property.*accessor)().toString(); }};
}

constexpr Setting settings[] = {
    setting<&ServerProperty::toBasicGlobalPermissions>(ServerPropertyType::BasicGlobalPermissions,
                                                       "toBasicGlobalPermissions()"),
    setting<&ServerProperty::toWebApiAccessTokens>(ServerPropertyType::WebApiAccessTokens,
                                                   "toWebApiAccessTokens()"),
    setting<&ServerProperty::toBasicPublicRoomPermissions>(ServerPropertyType::BasicPublicRoomPermissions,
                                                           "toBasicPublicRoomPermissions()"),
    setting<&ServerProperty::toBasicPrivateRoomPermissions>(ServerPropertyType::BasicPrivateRoomPermissions,
                                                            "toBasicPrivateRoomPermissions()"),
    setting<&ServerProperty::toServerPushNotificationOptions>(
        ServerPropertyType::ServerPushNotificationOptions, "toServerPushNotificationOptions()"),
    setting<&ServerProperty::toDirectoryServerOptions>(ServerPropertyType::DirectoryServerOptions,
                                                       "toDirectoryServerOptions()"),
    setting<&ServerProperty::toSmtpServerOptions>(ServerPropertyType::SmtpServerOptions,
                                                  "toSmtpServerOptions()"),
    setting<&ServerProperty::toUserSelfRegistrationOptions>(ServerPropertyType::UserSelfRegistrationOptions,
                                                            "toUserSelfRegistrationOptions()"),
    setting<&ServerProperty::toSelfSignedSslCertificateOptions>(
        ServerPropertyType::SelfSignedSslCertificateOptions, "toSelfSignedSslCertificateOptions()"),
    setting<&ServerProperty::toWebClientOptions>(ServerPropertyType::WebClientOptions,
                                                 "toWebClientOptions()"),
};

const Setting* settingOfType(const ServerPropertyType& type) {
    const auto found = std::find_if(std::begin(settings), std::end(settings),
                                    [&](const Setting& setting) { return type == setting.type; });
    return found == std::end(settings) ? nullptr : found;
}

} // namespace

ServerProperty ServerProperty::fromTypeAndData(const ServerPropertyType& type, const QByteArray& data) {
    if (type == ServerPropertyType::Undefined)
        return {};
    if (type == ServerPropertyType::ServerId)
        return fromServerId(data);
    if (const Setting* setting = settingOfType(type))
        return ServerProperty(type, setting->rewrite(data));
    qCritical() << "Unhandled:" << type.name();
    return {};
}

ServerProperty ServerProperty::fromBasicGlobalPermissions(const GlobalPermissions& permissions) {
    return ServerProperty(ServerPropertyType::BasicGlobalPermissions, permissions.toByteArray());
}

ServerProperty ServerProperty::fromWebApiAccessTokens(const WebApiAccessTokens& tokens) {
    return ServerProperty(ServerPropertyType::WebApiAccessTokens, tokens.toByteArray());
}

ServerProperty ServerProperty::fromBasicPublicRoomPermissions(const RoomPermissions& permissions) {
    return ServerProperty(ServerPropertyType::BasicPublicRoomPermissions, permissions.toByteArray());
}

ServerProperty ServerProperty::fromBasicPrivateRoomPermissions(const RoomPermissions& permissions) {
    return ServerProperty(ServerPropertyType::BasicPrivateRoomPermissions, permissions.toByteArray());
}

ServerProperty
ServerProperty::fromServerPushNotificationOptions(const ServerPushNotificationOptions& options) {
    return ServerProperty(ServerPropertyType::ServerPushNotificationOptions, options.toByteArray());
}

ServerProperty ServerProperty::fromDirectoryServerOptions(const DirectoryServerOptions& options) {
    return ServerProperty(ServerPropertyType::DirectoryServerOptions, options.toByteArray());
}

ServerProperty ServerProperty::fromSmtpServerOptions(const SmtpServerOptions& options) {
    return ServerProperty(ServerPropertyType::SmtpServerOptions, options.toByteArray());
}

ServerProperty ServerProperty::fromUserSelfRegistrationOptions(const UserSelfRegistrationOptions& options) {
    return ServerProperty(ServerPropertyType::UserSelfRegistrationOptions, options.toByteArray());
}

ServerProperty ServerProperty::fromServerId(const QByteArray& serverId) {
    return ServerProperty(ServerPropertyType::ServerId, serverId);
}

ServerProperty
ServerProperty::fromSelfSignedSslCertificateOptions(const SelfSignedSslCertificateOptions& options) {
    return ServerProperty(ServerPropertyType::SelfSignedSslCertificateOptions, options.toByteArray());
}

ServerProperty ServerProperty::fromWebClientOptions(const WebClientOptions& options) {
    return ServerProperty(ServerPropertyType::WebClientOptions, options.toByteArray());
}

GlobalPermissions ServerProperty::toBasicGlobalPermissions() const {
    return grantedUnlessDenied<GlobalPermissions>(*this, ServerPropertyType::BasicGlobalPermissions);
}

RoomPermissions ServerProperty::toBasicPublicRoomPermissions() const {
    return grantedUnlessDenied<RoomPermissions>(*this, ServerPropertyType::BasicPublicRoomPermissions);
}

RoomPermissions ServerProperty::toBasicPrivateRoomPermissions() const {
    return grantedUnlessDenied<RoomPermissions>(*this, ServerPropertyType::BasicPrivateRoomPermissions);
}

WebApiAccessTokens ServerProperty::toWebApiAccessTokens() const {
    return recordOfType<WebApiAccessTokens>(*this, ServerPropertyType::WebApiAccessTokens);
}

ServerPushNotificationOptions ServerProperty::toServerPushNotificationOptions() const {
    return recordOfType<ServerPushNotificationOptions>(*this,
                                                       ServerPropertyType::ServerPushNotificationOptions);
}

DirectoryServerOptions ServerProperty::toDirectoryServerOptions() const {
    return recordOfType<DirectoryServerOptions>(*this, ServerPropertyType::DirectoryServerOptions);
}

SmtpServerOptions ServerProperty::toSmtpServerOptions() const {
    return recordOfType<SmtpServerOptions>(*this, ServerPropertyType::SmtpServerOptions);
}

UserSelfRegistrationOptions ServerProperty::toUserSelfRegistrationOptions() const {
    return recordOfType<UserSelfRegistrationOptions>(*this, ServerPropertyType::UserSelfRegistrationOptions);
}

QByteArray ServerProperty::toServerId() const {
    return m_type == ServerPropertyType::ServerId ? m_data : QByteArray();
}

SelfSignedSslCertificateOptions ServerProperty::toSelfSignedSslCertificateOptions() const {
    return recordOfType<SelfSignedSslCertificateOptions>(*this,
                                                         ServerPropertyType::SelfSignedSslCertificateOptions);
}

WebClientOptions ServerProperty::toWebClientOptions() const {
    return recordOfType<WebClientOptions>(*this, ServerPropertyType::WebClientOptions);
}

QString ServerProperty::toString() const {
    auto text = ToStringHelper::forMethod(Q_FUNC_INFO).append("m_isNull", m_isNull).append("m_type", m_type);
    if (const Setting* setting = settingOfType(m_type))
        text.append(setting->name, setting->describe(*this));
    else if (m_type == ServerPropertyType::ServerId)
        text.append("toServerId()", m_data);
    else
        text.append("m_type.name()", m_type).append("m_data.size()", m_data.size());
    return text.toString();
}
