#include "DirectoryFieldMapping.h"

#include "ArgReader.h"
#include "ReadErrorLog.h"
#include "ToStringHelper.h"

using namespace Qt::StringLiterals;

DirectoryFieldMapping::DirectoryFieldMapping() {
    for (const UserPropertyKey& key : userPropertyKeys())
        m_attributeNames.insert(key, QString());
}

DirectoryFieldMapping DirectoryFieldMapping::defaultValue() {
    DirectoryFieldMapping mapping;
    mapping.m_attributeNames.insert(UserPropertyKey::FirstName, u"givenName"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::MiddleName, u"initials"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::LastName, u"sn"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::Nickname, u"displayName"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::JobTitle, u"title"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::JobDepartment, u"department"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::PhoneNumbers, u"telephoneNumber"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::EmailAddresses, u"mail"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::PostalAddresses, u"streetAddress"_s);
    mapping.m_attributeNames.insert(UserPropertyKey::UserAvatar, u"thumbnailPhoto"_s);
    return mapping;
}

const QList<UserPropertyKey>& DirectoryFieldMapping::userPropertyKeys() {
    static const QList<UserPropertyKey> keys{
        UserPropertyKey::FirstName,         UserPropertyKey::MiddleName,
        UserPropertyKey::LastName,          UserPropertyKey::Title,
        UserPropertyKey::UserAvatar,        UserPropertyKey::Nickname,
        UserPropertyKey::DateOfBirth,       UserPropertyKey::JobTitle,
        UserPropertyKey::JobDepartment,     UserPropertyKey::JobDescription,
        UserPropertyKey::PhoneNumbers,      UserPropertyKey::EmailAddresses,
        UserPropertyKey::SocialProfileUrls, UserPropertyKey::PostalAddresses};
    return keys;
}

QByteArray DirectoryFieldMapping::toByteArray() const {
    ArgList args;
    for (auto entry = m_attributeNames.cbegin(); entry != m_attributeNames.cend(); ++entry) {
        args.appendInt16(qint16(entry.key().value()));
        args.appendString(entry.value());
    }
    return args.data();
}

DirectoryFieldMapping DirectoryFieldMapping::fromByteArray(const QByteArray& bytes) {
    DirectoryFieldMapping mapping;
    ArgReader reader(bytes);
    while (reader.hasNext()) {
        const auto key = UserPropertyKey::fromInt(reader.nextInt16());
        mapping.m_attributeNames.insert(key, reader.nextString());
    }
    if (reader.hasError()) {
        ReadErrorLog::critical<DirectoryFieldMapping>(reader.errorText());
        return {};
    }
    return mapping;
}

QString DirectoryFieldMapping::toString() const {
    auto text = ToStringHelper::forMethod(Q_FUNC_INFO);
    for (auto entry = m_attributeNames.cbegin(); entry != m_attributeNames.cend(); ++entry)
        text.append(entry.key().name(), entry.value());
    return text.toString();
}
