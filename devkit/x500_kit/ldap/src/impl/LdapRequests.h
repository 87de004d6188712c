#pragma once

#include "LdapSearch.h"

// The operations that the client sends, without message id and envelope.
namespace ldap_impl::requests {

QByteArray bind(const QString& dn, const QString& password);
QByteArray unbind();
QByteArray search(const LdapSearchConfig& config);
QByteArray modify(const QString& dn, const QList<LdapModifyOption>& changes);
QByteArray add(const QString& dn, const QList<LdapAttribute>& attributes);
QByteArray remove(const QString& dn);
QByteArray modifyDn(const QString& dn, const QString& newRdn, bool deleteOldRdn, const QString& newSuperior);
QByteArray compare(const QString& dn, const QString& attributeName, const LdapAttributeValue& value);

// What goes over the wire.
QByteArray toMessage(qint32 messageId, const QByteArray& operation);

} // namespace ldap_impl::requests
