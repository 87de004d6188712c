/*
 * Reads and writes server-wide settings, each kept as one ServerProperty under its type. A getter
 * fetches the property through storedProperty and converts it to its own class; a setter converts
 * the other way and hands over to setServerProperty, which alone writes and announces. Permissions
 * are decoded through DecodedProperty members, while several options fall back to a default when
 * nothing is stored. The server id differs in that asking for it may create it.
 */
#include "ServerPropertyEngineImpl.h"

#include "DirectoryServerOptions.h"
#include "RandomUtil.h"
#include "SelfSignedSslCertificateOptions.h"
#include "ServerPropertyEngineEvents.h"
#include "ServerPushNotificationOptions.h"
#include "SmtpServerOptions.h"
#include "Storage.h"
#include "UserSelfRegistrationOptions.h"
#include "WebApiAccessTokens.h"
#include "WebClientOptions.h"

namespace engine_impl {

namespace {

// Options is deduced from the member function pointer, so a getter only has to name its
// conversion. The conversion runs only on a property that exists; for a null one the default is
// returned and nothing is written to storage.
template <class Options>
Options readOrDefault(const ServerProperty& property, Options (ServerProperty::*read)() const) {
    return property.isNull() ? Options::defaultValue() : (property.*read)();
}

} // namespace

// The property is read from storage on each call and handed to the DecodedProperty member, so no
// setter has to tell that member of a change.
GlobalPermissions ServerPropertyEngineImpl::basicGlobalPermissions() const {
    return m_basicGlobalPermissions.of(storedProperty(ServerPropertyType::BasicGlobalPermissions));
}

void ServerPropertyEngineImpl::setBasicGlobalPermissions(const GlobalPermissions& permissions) {
    setServerProperty(ServerProperty::fromBasicGlobalPermissions(permissions));
}

RoomPermissions ServerPropertyEngineImpl::basicPublicRoomPermissions() const {
    return m_basicPublicRoomPermissions.of(storedProperty(ServerPropertyType::BasicPublicRoomPermissions));
}

void ServerPropertyEngineImpl::setBasicPublicRoomPermissions(const RoomPermissions& permissions) {
    setServerProperty(ServerProperty::fromBasicPublicRoomPermissions(permissions));
}

RoomPermissions ServerPropertyEngineImpl::basicPrivateRoomPermissions() const {
    return m_basicPrivateRoomPermissions.of(storedProperty(ServerPropertyType::BasicPrivateRoomPermissions));
}

void ServerPropertyEngineImpl::setBasicPrivateRoomPermissions(const RoomPermissions& permissions) {
    setServerProperty(ServerProperty::fromBasicPrivateRoomPermissions(permissions));
}

// No default is put in here: for a missing property the result is whatever the conversion makes of
// a null ServerProperty.
WebApiAccessTokens ServerPropertyEngineImpl::webApiAccessTokens() const {
    return storedProperty(ServerPropertyType::WebApiAccessTokens).toWebApiAccessTokens();
}

void ServerPropertyEngineImpl::setWebApiAccessTokens(const WebApiAccessTokens& tokens) {
    setServerProperty(ServerProperty::fromWebApiAccessTokens(tokens));
}

ServerPushNotificationOptions ServerPropertyEngineImpl::serverPushNotificationOptions() const {
    return readOrDefault(storedProperty(ServerPropertyType::ServerPushNotificationOptions),
                         &ServerProperty::toServerPushNotificationOptions);
}

void ServerPropertyEngineImpl::setServerPushNotificationOptions(
    const ServerPushNotificationOptions& options) {
    setServerProperty(ServerProperty::fromServerPushNotificationOptions(options));
}

DirectoryServerOptions ServerPropertyEngineImpl::directoryServerOptions() const {
    return readOrDefault(storedProperty(ServerPropertyType::DirectoryServerOptions),
                         &ServerProperty::toDirectoryServerOptions);
}

void ServerPropertyEngineImpl::setDirectoryServerOptions(const DirectoryServerOptions& options) {
    setServerProperty(ServerProperty::fromDirectoryServerOptions(options));
}

SmtpServerOptions ServerPropertyEngineImpl::smtpServerOptions() const {
    return readOrDefault(storedProperty(ServerPropertyType::SmtpServerOptions),
                         &ServerProperty::toSmtpServerOptions);
}

void ServerPropertyEngineImpl::setSmtpServerOptions(const SmtpServerOptions& options) {
    setServerProperty(ServerProperty::fromSmtpServerOptions(options));
}

UserSelfRegistrationOptions ServerPropertyEngineImpl::userSelfRegistrationOptions() const {
    return readOrDefault(storedProperty(ServerPropertyType::UserSelfRegistrationOptions),
                         &ServerProperty::toUserSelfRegistrationOptions);
}

void ServerPropertyEngineImpl::setUserSelfRegistrationOptions(const UserSelfRegistrationOptions& options) {
    setServerProperty(ServerProperty::fromUserSelfRegistrationOptions(options));
}

// Converted without readOrDefault, like the access tokens, even when nothing is stored.
SelfSignedSslCertificateOptions ServerPropertyEngineImpl::selfSignedSslCertificateOptions() const {
    return storedProperty(ServerPropertyType::SelfSignedSslCertificateOptions)
        .toSelfSignedSslCertificateOptions();
}

void ServerPropertyEngineImpl::setSelfSignedSslCertificateOptions(
    const SelfSignedSslCertificateOptions& options) {
    setServerProperty(ServerProperty::fromSelfSignedSslCertificateOptions(options));
}

WebClientOptions ServerPropertyEngineImpl::webClientOptions() const {
    return readOrDefault(storedProperty(ServerPropertyType::WebClientOptions),
                         &ServerProperty::toWebClientOptions);
}

void ServerPropertyEngineImpl::setWebClientOptions(const WebClientOptions& options) {
    setServerProperty(ServerProperty::fromWebClientOptions(options));
}

// Returns the stored id, and on the server side creates one when none is stored yet.
QByteArray ServerPropertyEngineImpl::serverId() {
    const QByteArray stored = storedProperty(ServerPropertyType::ServerId).toServerId();
    // A client never makes up an id here: with none stored it returns the empty array.
    if (!stored.isEmpty() || Engine::isClientSide())
        return stored;
    resetServerId();
    // Read back rather than remembered, so the caller gets what storage holds.
    return storedProperty(ServerPropertyType::ServerId).toServerId();
}

void ServerPropertyEngineImpl::setServerId(const QByteArray& serverId) {
    setServerProperty(ServerProperty::fromServerId(serverId));
}

// Replaces the id with 16 random bytes, that is 128 bits, by way of setServerId, so the change is
// announced like that of other properties.
void ServerPropertyEngineImpl::resetServerId() {
    setServerId(RandomUtil::randomByteArray(16));
}

ServerProperty ServerPropertyEngineImpl::storedProperty(const ServerPropertyType& type) const {
    return m_storage->serverPropertyDao()->findServerPropertyByServerPropertyType(type);
}

// The setters end here. The type carried by the new property decides which entry is compared and
// replaced, so no separate key is passed.
void ServerPropertyEngineImpl::setServerProperty(const ServerProperty& newProperty) {
    // Has to be read before the write, as the event carries both values; on a first write the old
    // one is a null property.
    const ServerProperty oldProperty = storedProperty(newProperty.type());
    // Setting the same value again causes neither a write nor an event.
    if (newProperty == oldProperty)
        return;
    m_storage->serverPropertyDao()->insertOrReplaceServerProperty(newProperty);
    announce(ServerPropertyChangedEngineEvent(newProperty, oldProperty));
}

} // namespace engine_impl
