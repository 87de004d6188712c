/*
 * Encodes LDAP requests in BER. Each function builds the fields of one operation in the order that
 * the protocol fixes and wraps them in the operation's application tag. The result is not yet a
 * message: toMessage() adds the number and the outer envelope, and the client sends that. Nothing
 * is checked here; LdapClient refuses empty attribute values before it calls add() or modify().
 */
#include "LdapRequests.h"

#include "Asn1ArgList.h"

namespace ldap_impl::requests {

namespace {

constexpr int ProtocolVersion = 3;

// For operations made of several fields. Number 3, a search, gives the tag byte 0x63.
QByteArray operation(int number, const Asn1ArgList& args) {
    Asn1ArgList message;
    message.append(Asn1Tag(Asn1Tag::Application, Asn1Tag::Constructed, number), args.toByteArray());
    return message.toByteArray();
}

// For operations whose content is a bare value without inner fields: 2 gives the tag byte 0x42, 10
// gives 0x4A.
QByteArray primitiveOperation(int number, const QByteArray& content) {
    Asn1ArgList message;
    message.append(Asn1Tag(Asn1Tag::Application, Asn1Tag::Primitive, number), content);
    return message.toByteArray();
}

// A name and the set of its values. Callers put them into a sequence of their own.
Asn1ArgList toArgs(const LdapAttribute& attribute) {
    Asn1ArgList values;
    for (const LdapAttributeValue& value : attribute.values)
        values.appendOctetString(value.toByteArray());
    Asn1ArgList args;
    args.appendOctetString(attribute.name);
    args.appendSet(values);
    return args;
}

Asn1ArgList toArgs(const QString& attributeName, const LdapAttributeValue& value) {
    Asn1ArgList args;
    args.appendOctetString(attributeName);
    args.appendOctetString(value.toByteArray());
    return args;
}

} // namespace

QByteArray bind(const QString& dn, const QString& password) {
    Asn1ArgList args;
    args.appendInteger(ProtocolVersion);
    args.appendOctetString(dn);
    // Choice 0 is the simple log-in, which carries the password itself as UTF-8 text.
    args.appendSimpleChoice(0, password);
    return operation(0, args);
}

QByteArray unbind() {
    return primitiveOperation(2, QByteArray());
}

QByteArray search(const LdapSearchConfig& config) {
    if (config.filter.type == LdapSearchFilter::None)
        return operation(3, Asn1ArgList());

    Asn1ArgList args;
    args.appendOctetString(config.baseDn);
    args.appendEnumerated(config.scope);
    args.appendEnumerated(config.derefAliases);
    // A negative limit becomes 0 and so means no limit.
    args.appendInteger(std::max(0, config.sizeLimit));
    args.appendInteger(std::max(0, config.timeLimit));
    args.appendBool(config.isTypesOnly);
    // A presence filter is just the attribute name under tag 7. Equality needs a name and a value,
    // hence a sequence under tag 3.
    if (config.filter.type == LdapSearchFilter::Present)
        args.appendSimpleChoice(config.filter.type, config.filter.attributeName);
    else
        args.appendSequenceChoice(config.filter.type,
                                  toArgs(config.filter.attributeName, config.filter.value));
    // Sent even when empty, because the field isn't optional; an empty list asks for all
    // attributes.
    Asn1ArgList attributeNames;
    for (const QString& name : config.attributeNames)
        attributeNames.appendOctetString(name);
    args.appendSequence(attributeNames);
    return operation(3, args);
}

QByteArray modify(const QString& dn, const QList<LdapModifyOption>& changes) {
    Asn1ArgList changeList;
    for (const LdapModifyOption& change : changes) {
        Asn1ArgList changeArgs;
        changeArgs.appendEnumerated(change.operation);
        changeArgs.appendSequence(toArgs(change.attribute));
        changeList.appendSequence(changeArgs);
    }
    Asn1ArgList args;
    args.appendOctetString(dn);
    args.appendSequence(changeList);
    return operation(6, args);
}

QByteArray add(const QString& dn, const QList<LdapAttribute>& attributes) {
    Asn1ArgList attributeList;
    for (const LdapAttribute& attribute : attributes)
        attributeList.appendSequence(toArgs(attribute));
    Asn1ArgList args;
    args.appendOctetString(dn);
    args.appendSequence(attributeList);
    return operation(8, args);
}

QByteArray remove(const QString& dn) {
    // The name is the whole content, with no string tag of its own around it.
    return primitiveOperation(10, dn.toUtf8());
}

QByteArray modifyDn(const QString& dn, const QString& newRdn, bool deleteOldRdn, const QString& newSuperior) {
    Asn1ArgList args;
    args.appendOctetString(dn);
    args.appendOctetString(newRdn);
    args.appendBool(deleteOldRdn);
    // This field is optional. An empty one would name the root as the new parent, so it is left
    // out when the entry is to stay.
    if (!newSuperior.isEmpty())
        args.appendSimpleChoice(0, newSuperior);
    return operation(12, args);
}

QByteArray compare(const QString& dn, const QString& attributeName, const LdapAttributeValue& value) {
    Asn1ArgList args;
    args.appendOctetString(dn);
    args.appendSequence(toArgs(attributeName, value));
    return operation(14, args);
}

QByteArray toMessage(qint32 messageId, const QByteArray& operation) {
    Asn1ArgList content;
    content.appendInteger(messageId);
    Asn1ArgList message;
    // The operation is already encoded, so it is joined to the number as bytes. An unbind with
    // number 1 becomes 30 05 02 01 01 42 00: the envelope with 5 bytes, the integer 1 and the
    // empty operation. The leading 0x30 is what LdapFrameReader looks for in the other direction.
    message.append(Asn1Tag(Asn1Tag::Universal, Asn1Tag::Constructed, 16), content.toByteArray() + operation);
    return message.toByteArray();
}

} // namespace ldap_impl::requests
