/*
 * Lists the outcomes of a self-registration with their numbers and names, for NamedEnum to reach
 * through the derived type.
 */
#pragma once

#include "NamedEnum.h"

namespace client_server_protocol {

class UserSelfRegistrationError : public NamedEnum<UserSelfRegistrationError> {
public:
    // Numbered separately from SendEmailAddressVerificationCodeError: 6 is UnspecifiedError here
    // but EmailSendingError there, so raw numbers must not pass between the two.
    enum Value : qint8 {
        NoError = 0,
        UserSelfRegistrationDisabled = 1,
        InvalidUserName = 2,
        InvalidPassword = 3,
        EmailAddressVerificationFailed = 4,
        CannotCreateUserInDatabase = 5,
        UnspecifiedError = 6,
    };

    // Not explicit, so a function can return a plain Value as this type.
    constexpr UserSelfRegistrationError(Value value = NoError) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {NoError, "NoError"},
        {UserSelfRegistrationDisabled, "UserSelfRegistrationDisabled"},
        {InvalidUserName, "InvalidUserName"},
        {InvalidPassword, "InvalidPassword"},
        {EmailAddressVerificationFailed, "EmailAddressVerificationFailed"},
        {CannotCreateUserInDatabase, "CannotCreateUserInDatabase"},
        {UnspecifiedError, "UnspecifiedError"},
    };
    static constexpr Value fallback = UnspecifiedError;
    static constexpr const char* unknownNumberText = "Unhandled case:";
};

} // namespace client_server_protocol
