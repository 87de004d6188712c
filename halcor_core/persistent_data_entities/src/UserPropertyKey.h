#pragma once

#include "NamedEnum.h"

// The parts of a user's profile, as settings refer to them. All but UserAvatar, which
// stands for the user's picture, are the keys of UserProperties.
class UserPropertyKey : public NamedEnum<UserPropertyKey, qint16> {
public:
    enum Value : qint16 {
        Undefined = 0,
        Title = 1,
        FirstName = 2,
        MiddleName = 3,
        LastName = 4,
        Nickname = 5,
        DateOfBirth = 6,
        JobTitle = 7,
        JobDepartment = 8,
        JobDescription = 9,
        PhoneNumbers = 10,
        EmailAddresses = 11,
        SocialProfileUrls = 12,
        PostalAddresses = 13,
        PersonalGlobalPermissions = 14,
        IsUserForcedToChangeItsPassword = 15,
        IsUserFromDirectoryServer = 16,
        UserAvatar = 17
    };

    constexpr UserPropertyKey(Value value = Undefined) : NamedEnum(value) {}

    static constexpr Entry entries[] = {
        {Undefined, "Undefined"},
        {Title, "Title"},
        {FirstName, "FirstName"},
        {MiddleName, "MiddleName"},
        {LastName, "LastName"},
        {Nickname, "Nickname"},
        {DateOfBirth, "DateOfBirth"},
        {JobTitle, "JobTitle"},
        {JobDepartment, "JobDepartment"},
        {JobDescription, "JobDescription"},
        {PhoneNumbers, "PhoneNumbers"},
        {EmailAddresses, "EmailAddresses"},
        {SocialProfileUrls, "SocialProfileUrls"},
        {PostalAddresses, "PostalAddresses"},
        {PersonalGlobalPermissions, "PersonalGlobalPermissions"},
        {IsUserForcedToChangeItsPassword, "IsUserForcedToChangeItsPassword"},
        {IsUserFromDirectoryServer, "IsUserFromDirectoryServer"},
        {UserAvatar, "UserAvatar"},
    };
    static constexpr Value fallback = Undefined;
    static constexpr const char* unknownNumberText = "Unexpected intValue:";
};
