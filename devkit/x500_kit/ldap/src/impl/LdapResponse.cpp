/*
 * Turns the content of a received envelope into an LdapResponse. fromByteArray splits it into
 * message number and operation, accepts the operation only under a known application tag, and
 * passes its arguments to readEntry or readResult, which fill the response in place. A failure at
 * any depth discards the whole message, so no half filled response gets out.
 */
#include "LdapResponse.h"

#include "Asn1ArgList.h"

namespace ldap_impl {

namespace {

bool readResult(const Asn1ArgList& args, LdapResult* result) {
    int code = 0;
    // The elements are taken by position: result code, matched name, diagnostic text. Whatever
    // follows them is not looked at.
    if (!args.getEnumerated(0, &code) || !args.getOctetString(1, &result->matchedDn) ||
        !args.getOctetString(2, &result->diagnosticMessage) ||
        !LdapResultCode::fromInt(code, &result->code)) {
        qCritical("Wrong args.");
        return false;
    }
    // Cleared last, after all three fields have been read and the code was accepted.
    result->isNull = false;
    return true;
}

bool readAttribute(const Asn1ArgList& args, LdapAttribute* attribute) {
    Asn1ArgList values;
    if (!args.getOctetString(0, &attribute->name) || !args.getSet(1, &values))
        return false;
    for (qsizetype i = 0; i < values.size(); ++i) {
        QByteArray value;
        if (!values.getOctetString(i, &value))
            return false;
        attribute->values.append(value);
    }
    return true;
}

bool readEntry(const Asn1ArgList& args, LdapSearchResultEntry* entry) {
    Asn1ArgList attributes;
    if (!args.getOctetString(0, &entry->objectName) || !args.getSequence(1, &attributes))
        return false;
    for (qsizetype i = 0; i < attributes.size(); ++i) {
        Asn1ArgList attribute;
        // The new attribute joins the list before it is read. If reading fails, it stays there
        // half filled, until fromByteArray drops the response.
        if (!attributes.getSequence(i, &attribute) ||
            !readAttribute(attribute, &entry->attributes.emplaceBack()))
            return false;
    }
    return true;
}

} // namespace

std::optional<LdapResponse> LdapResponse::fromByteArray(const QByteArray& content) {
    // What follows the operation are controls, such as the warning of an expiring password.
    Asn1ArgList message;
    Asn1Tag tag;
    QByteArray operation;
    int messageId = 0;
    if (!Asn1ArgList::fromByteArray(content, &message) || !message.getInteger(0, &messageId) ||
        !message.getElement(1, &tag, &operation))
        return std::nullopt;

    // No case below matches -1, so a tag of another class isn't mistaken for an operation: only
    // the application tag 4, not a plain 4, is a search entry.
    const int type = tag.tagClass() == Asn1Tag::Application ? int(tag.number()) : -1;
    LdapResponse response{Type(type), messageId};
    switch (type) {
    case SearchResultEntry:
    case BindResponse:
    case SearchResultDone:
    case ModifyResponse:
    case AddResponse:
    case DelResponse:
    case ModifyDNResponse:
    case CompareResponse:
        break;
    default:
        qCritical() << "Unhandled LDAPMessage:" << tag.toByteArray() + operation;
        return std::nullopt;
    }

    Asn1ArgList args;
    if (!Asn1ArgList::fromByteArray(operation, &args))
        return std::nullopt;
    const bool isRead =
        type == SearchResultEntry ? readEntry(args, &response.entry) : readResult(args, &response.result);
    return isRead ? std::optional(response) : std::nullopt;
}

} // namespace ldap_impl
