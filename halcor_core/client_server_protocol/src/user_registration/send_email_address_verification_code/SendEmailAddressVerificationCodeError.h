/*
 * Lists the outcomes of sending a verification code, each with its number and name. The class
 * passes itself to NamedEnum, so the base can reach the entries and the fallback through the
 * derived type.
 */
#pragma once

#include "NamedEnum.h"

namespace client_server_protocol {

class SendEmailAddressVerificationCodeError : public NamedEnum<SendEmailAddressVerificationCodeError> {
public:
    // The response carries this enum, so existing numbers must stay. A new outcome needs a free
    // number, at most 127 in a qint8, and a line in entries.
    enum Value : qint8 {
        NoError = 0,
        UserSelfRegistrationDisabled = 1,
        EmailAddressVerificationDisabled = 2,
        UsernameIsAlreadyInUse = 3,
        EmailAddressIsAlreadyInUse = 4,
        InvalidSmtpServerOptions = 5,
        EmailSendingError = 6,
        TimedOut = 7,
        UnspecifiedError = 8,
    };

    // Not explicit, so a plain Value converts; without an argument it means NoError.
    constexpr SendEmailAddressVerificationCodeError(Value value = NoError) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {NoError, "NoError"},
        {UserSelfRegistrationDisabled, "UserSelfRegistrationDisabled"},
        {EmailAddressVerificationDisabled, "EmailAddressVerificationDisabled"},
        {UsernameIsAlreadyInUse, "UsernameIsAlreadyInUse"},
        {EmailAddressIsAlreadyInUse, "EmailAddressIsAlreadyInUse"},
        {InvalidSmtpServerOptions, "InvalidSmtpServerOptions"},
        {EmailSendingError, "EmailSendingError"},
        {TimedOut, "TimedOut"},
        {UnspecifiedError, "UnspecifiedError"},
    };
    static constexpr Value fallback = UnspecifiedError;
    static constexpr const char* unknownNumberText = "Unhandled case:";
};

} // namespace client_server_protocol
