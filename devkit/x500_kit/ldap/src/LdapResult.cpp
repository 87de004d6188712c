/*
 * Supplies the names of the result codes, turns received numbers into codes and writes results as
 * text for the log. Numbers are checked against the known codes before they become a Value, so a
 * code made by fromInt() has a name.
 */
#include "LdapResult.h"

// Must have as many lines as the header declares, or it doesn't compile. A new code needs its
// Value, its line here and a higher count there.
const LdapResultCode::Entry LdapResultCode::entries[] = {
    {Success, "Success"},
    {OperationsError, "OperationsError"},
    {ProtocolError, "ProtocolError"},
    {TimeLimitExceeded, "TimeLimitExceeded"},
    {SizeLimitExceeded, "SizeLimitExceeded"},
    {CompareFalse, "CompareFalse"},
    {CompareTrue, "CompareTrue"},
    {AuthMethodNotSupported, "AuthMethodNotSupported"},
    {StrongerAuthRequired, "StrongerAuthRequired"},
    {Referral, "Referral"},
    {AdminLimitExceeded, "AdminLimitExceeded"},
    {UnavailableCriticalExtension, "UnavailableCriticalExtension"},
    {ConfidentialityRequired, "ConfidentialityRequired"},
    {SaslBindInProgress, "SaslBindInProgress"},
    {NoSuchAttribute, "NoSuchAttribute"},
    {UndefinedAttributeType, "UndefinedAttributeType"},
    {InappropriateMatching, "InappropriateMatching"},
    {ConstraintViolation, "ConstraintViolation"},
    {AttributeOrValueExists, "AttributeOrValueExists"},
    {InvalidAttributeSyntax, "InvalidAttributeSyntax"},
    {NoSuchObject, "NoSuchObject"},
    {AliasProblem, "AliasProblem"},
    {InvalidDNSyntax, "InvalidDNSyntax"},
    {AliasDereferencingProblem, "AliasDereferencingProblem"},
    {InappropriateAuthentication, "InappropriateAuthentication"},
    {InvalidCredentials, "InvalidCredentials"},
    {InsufficientAccessRights, "InsufficientAccessRights"},
    {Busy, "Busy"},
    {Unavailable, "Unavailable"},
    {UnwillingToPerform, "UnwillingToPerform"},
    {LoopDetect, "LoopDetect"},
    {NamingViolation, "NamingViolation"},
    {ObjectClassViolation, "ObjectClassViolation"},
    {NotAllowedOnNonLeaf, "NotAllowedOnNonLeaf"},
    {NotAllowedOnRDN, "NotAllowedOnRDN"},
    {EntryAlreadyExists, "EntryAlreadyExists"},
    {ObjectClassModsProhibited, "ObjectClassModsProhibited"},
    {AffectsMultipleDSAs, "AffectsMultipleDSAs"},
    {Other, "Other"},
};

bool LdapResultCode::fromInt(int number, LdapResultCode* code) {
    // Checked while still an int: cast to the 8-bit Value first, 256 would turn into 0 and pass
    // for Success. On failure *code keeps what it had.
    if (!isKnown(number)) {
        qCritical() << "Unexpected value:" << number;
        return false;
    }
    *code = LdapResultCode(Value(number));
    return true;
}

QString LdapResult::toString() const {
    // One arg() call with three texts fills all places in one pass, so a "%1" inside the
    // directory's message stays as it is.
    return QStringLiteral("m_code=%1, m_dn=%2, m_diagnosticMessage=%3")
        .arg(code.displayName(), matchedDn, diagnosticMessage);
}
