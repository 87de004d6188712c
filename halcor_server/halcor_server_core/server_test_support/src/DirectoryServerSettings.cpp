/*
 * Builds the options for a directory server on the given port, with the admin name passed through
 * dn() and the default field mapping extended by first name and picture.
 */
#include "DirectoryServerSettings.h"

#include "ArgList.h"
#include "DirectoryServerProcess.h"

using namespace Qt::StringLiterals;

DirectoryServerOptions DirectoryServerSettings::optionsFor(quint16 port) const {
    ArgList mapping;
    // Directories answer "givenName" to that.
    mapping.appendInt16(UserPropertyKey::FirstName);
    mapping.appendString(u"GIVENNAME"_s);
    mapping.appendInt16(UserPropertyKey::UserAvatar);
    mapping.appendString(u"jpegPhoto"_s);
    // The extra entries follow the serialised default mapping, and both are parsed together as
    // one.
    return DirectoryServerOptions(true, HostPort(host, port), false, DirectoryServerProcess::dn(adminName),
                                  adminPassword, baseDn, userNameAttribute, isUserSyncEnabled, 0,
                                  DirectoryFieldMapping::fromByteArray(
                                      DirectoryFieldMapping::defaultValue().toByteArray() + mapping.data()));
}
