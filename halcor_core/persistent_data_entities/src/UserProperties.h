#pragma once

#include "GlobalPermissions.h"

#include <QDate>
#include <QStringList>

// A user's profile.
class UserProperties {
public:
    const QString& title() const { return m_title; }
    const QString& firstName() const { return m_firstName; }
    const QString& middleName() const { return m_middleName; }
    const QString& lastName() const { return m_lastName; }
    const QString& nickname() const { return m_nickname; }
    const QDate& dateOfBirth() const { return m_dateOfBirth; }
    const QString& jobTitle() const { return m_jobTitle; }
    const QString& jobDepartment() const { return m_jobDepartment; }
    const QString& jobDescription() const { return m_jobDescription; }
    const QStringList& phoneNumbers() const { return m_phoneNumbers; }
    const QStringList& emailAddresses() const { return m_emailAddresses; }
    const QStringList& socialProfileUrls() const { return m_socialProfileUrls; }
    const QStringList& postalAddresses() const { return m_postalAddresses; }
    const GlobalPermissions& personalGlobalPermissions() const { return m_personalGlobalPermissions; }
    bool isUserForcedToChangeItsPassword() const { return m_isUserForcedToChangeItsPassword; }
    // Such a user's password is the directory server's business.
    bool isUserFromDirectoryServer() const { return m_isUserFromDirectoryServer; }

    void setTitle(const QString& title) { m_title = title; }
    void setFirstName(const QString& firstName) { m_firstName = firstName; }
    void setMiddleName(const QString& middleName) { m_middleName = middleName; }
    void setLastName(const QString& lastName) { m_lastName = lastName; }
    void setNickname(const QString& nickname) { m_nickname = nickname; }
    void setDateOfBirth(const QDate& dateOfBirth) { m_dateOfBirth = dateOfBirth; }
    void setJobTitle(const QString& jobTitle) { m_jobTitle = jobTitle; }
    void setJobDepartment(const QString& jobDepartment) { m_jobDepartment = jobDepartment; }
    void setJobDescription(const QString& jobDescription) { m_jobDescription = jobDescription; }
    void setPhoneNumbers(const QStringList& phoneNumbers) { m_phoneNumbers = phoneNumbers; }
    void setEmailAddresses(const QStringList& emailAddresses) { m_emailAddresses = emailAddresses; }
    void setSocialProfileUrls(const QStringList& urls) { m_socialProfileUrls = urls; }
    void setPostalAddresses(const QStringList& postalAddresses) { m_postalAddresses = postalAddresses; }
    void setPersonalGlobalPermissions(const GlobalPermissions& permissions) {
        m_personalGlobalPermissions = permissions;
    }
    void setUserForcedToChangeItsPassword(bool on) { m_isUserForcedToChangeItsPassword = on; }
    void setUserFromDirectoryServer(bool on) { m_isUserFromDirectoryServer = on; }

    // The first address is the one that counts.
    const QString& emailAddress() const;
    void setEmailAddress(const QString& emailAddress) { m_emailAddresses = {emailAddress}; }

    // Leaves only what other users may see of somebody whose details are none of their business.
    void clearPersonalDetails();

    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static UserProperties fromByteArray(const QByteArray& bytes);

    bool operator==(const UserProperties&) const = default;
    QString toString() const;

private:
    static void visitFields(auto& properties, auto&& visit);

    QString m_title;
    QString m_firstName;
    QString m_middleName;
    QString m_lastName;
    QString m_nickname;
    QDate m_dateOfBirth;
    QString m_jobTitle;
    QString m_jobDepartment;
    QString m_jobDescription;
    QStringList m_phoneNumbers;
    QStringList m_emailAddresses;
    QStringList m_socialProfileUrls;
    QStringList m_postalAddresses;
    GlobalPermissions m_personalGlobalPermissions;
    bool m_isUserForcedToChangeItsPassword = false;
    bool m_isUserFromDirectoryServer = false;
};
