/*
 * Describes the outcome of an operation: a code with a name, and the result that carries it with
 * the directory's own texts. Both start out as "no answer yet", with the code Other and isNull
 * set, so a default result can't be mistaken for a success.
 */
#pragma once

#include "NamedEnum.h"

class LdapResultCode : public NamedEnum<LdapResultCode> {
public:
    // The numbers are those of the protocol, so the gaps must stay: 9 and 15 have no name, and
    // fromInt() refuses them.
    enum Value : qint8 {
        Success = 0,
        OperationsError = 1,
        ProtocolError = 2,
        TimeLimitExceeded = 3,
        SizeLimitExceeded = 4,
        // A compare that worked ends with one of these two, not with Success.
        CompareFalse = 5,
        CompareTrue = 6,
        AuthMethodNotSupported = 7,
        StrongerAuthRequired = 8,
        Referral = 10,
        AdminLimitExceeded = 11,
        UnavailableCriticalExtension = 12,
        ConfidentialityRequired = 13,
        SaslBindInProgress = 14,
        NoSuchAttribute = 16,
        UndefinedAttributeType = 17,
        InappropriateMatching = 18,
        ConstraintViolation = 19,
        AttributeOrValueExists = 20,
        InvalidAttributeSyntax = 21,
        NoSuchObject = 32,
        AliasProblem = 33,
        InvalidDNSyntax = 34,
        AliasDereferencingProblem = 36,
        InappropriateAuthentication = 48,
        InvalidCredentials = 49,
        InsufficientAccessRights = 50,
        Busy = 51,
        Unavailable = 52,
        UnwillingToPerform = 53,
        LoopDetect = 54,
        NamingViolation = 64,
        ObjectClassViolation = 65,
        NotAllowedOnNonLeaf = 66,
        NotAllowedOnRDN = 67,
        EntryAlreadyExists = 68,
        ObjectClassModsProhibited = 69,
        AffectsMultipleDSAs = 71,
        Other = 80,
    };

    // Not explicit, so that a plain Value can stand where a code is expected.
    constexpr LdapResultCode(Value value = Other) : NamedEnum(value) {}

    // False, after a log line, for a number without a name.
    static bool fromInt(int number, LdapResultCode* code);

    // "InvalidCredentials (49)"
    QString displayName() const { return name() + QStringLiteral(" (%1)").arg(value()); }

    static const Entry entries[39];
};

// How the directory says that an operation ended.
struct LdapResult {
    bool isNull = true;
    LdapResultCode code = LdapResultCode::Other;
    QString matchedDn = {};
    QString diagnosticMessage = {};

    QString toString() const;
};
