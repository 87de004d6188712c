/*
 * Lists the possible outcomes of a log-in, each with a fixed number and a name for text output.
 * Directory server failures have values of their own, apart from a wrong user name or password.
 */
#pragma once

#include "NamedEnum.h"

class LoginResponseStatus : public NamedEnum<LoginResponseStatus> {
public:
    /* One byte on the wire, so existing numbers must not change; 7 is not in use. */
    enum Value : qint8 {
        Success = 0,
        NoSuchUserError = 1,
        InvalidPasswordError = 2,
        UnknownError = 3,
        AccountIsNotActiveError = 4,
        DirectoryServerInvalidCredentialsError = 5,
        DirectoryServerUnavailableError = 6,
        DirectoryServerMisconfigurationError = 8,
        DirectoryServerDuplicateUsersError = 9,
        DirectoryServerUserSearchError = 10,
        DirectoryServerUnsupportedUserNameError = 11,
    };

    /* Without a value the status is an error, so a forgotten one never looks like a successful
       log-in. */
    constexpr LoginResponseStatus(Value value = UnknownError) : NamedEnum(value) {}

    /* Every value above has its entry here; a new one needs both. */
    static constexpr Entry entries[] = {
        {Success, "Success"},
        {NoSuchUserError, "NoSuchUserError"},
        {InvalidPasswordError, "InvalidPasswordError"},
        {UnknownError, "UnknownError"},
        {AccountIsNotActiveError, "AccountIsNotActiveError"},
        {DirectoryServerInvalidCredentialsError, "DirectoryServerInvalidCredentialsError"},
        {DirectoryServerUnavailableError, "DirectoryServerUnavailableError"},
        {DirectoryServerMisconfigurationError, "DirectoryServerMisconfigurationError"},
        {DirectoryServerDuplicateUsersError, "DirectoryServerDuplicateUsersError"},
        {DirectoryServerUserSearchError, "DirectoryServerUserSearchError"},
        {DirectoryServerUnsupportedUserNameError, "DirectoryServerUnsupportedUserNameError"},
    };
    /* Used for a number without an entry, such as 7. */
    static constexpr Value fallback = UnknownError;
};
