#include "UserProperties.h"

#include "PropertyVisitors.h"
#include "UserPropertyKey.h"

void UserProperties::visitFields(auto& properties, auto&& visit) {
    using Key = UserPropertyKey;
    visit(Key::Title, "m_title", properties.m_title);
    visit(Key::FirstName, "m_firstName", properties.m_firstName);
    visit(Key::MiddleName, "m_middleName", properties.m_middleName);
    visit(Key::LastName, "m_lastName", properties.m_lastName);
    visit(Key::Nickname, "m_nickname", properties.m_nickname);
    visit(Key::DateOfBirth, "m_dateOfBirth", properties.m_dateOfBirth);
    visit(Key::JobTitle, "m_jobTitle", properties.m_jobTitle);
    visit(Key::JobDepartment, "m_jobDepartment", properties.m_jobDepartment);
    visit(Key::JobDescription, "m_jobDescription", properties.m_jobDescription);
    visit(Key::PhoneNumbers, "m_phoneNumbers", properties.m_phoneNumbers);
    visit(Key::EmailAddresses, "m_emailAddresses", properties.m_emailAddresses);
    visit(Key::SocialProfileUrls, "m_socialProfileUrls", properties.m_socialProfileUrls);
    visit(Key::PostalAddresses, "m_postalAddresses", properties.m_postalAddresses);
    visit(Key::PersonalGlobalPermissions, "m_personalGlobalPermissions",
          properties.m_personalGlobalPermissions);
    visit(Key::IsUserForcedToChangeItsPassword, "m_isUserForcedToChangeItsPassword",
          properties.m_isUserForcedToChangeItsPassword);
    visit(Key::IsUserFromDirectoryServer, "m_isUserFromDirectoryServer",
          properties.m_isUserFromDirectoryServer);
}

const QString& UserProperties::emailAddress() const {
    static const QString none;
    return m_emailAddresses.isEmpty() ? none : m_emailAddresses.constFirst();
}

void UserProperties::clearPersonalDetails() {
    UserProperties rest;
    rest.setEmailAddress(QString());
    rest.m_personalGlobalPermissions = m_personalGlobalPermissions;
    rest.m_isUserForcedToChangeItsPassword = m_isUserForcedToChangeItsPassword;
    rest.m_isUserFromDirectoryServer = m_isUserFromDirectoryServer;
    *this = rest;
}

QByteArray UserProperties::toByteArray() const {
    PropertyWriter writer;
    visitFields(*this, writer);
    return writer.toByteArray();
}

UserProperties UserProperties::fromByteArray(const QByteArray& bytes) {
    UserProperties properties;
    if (const PropertyReader reader(bytes); reader.isValid())
        visitFields(properties, reader);
    return properties;
}

QString UserProperties::toString() const {
    PropertyPrinter printer(Q_FUNC_INFO);
    visitFields(*this, printer);
    return printer.toString();
}
