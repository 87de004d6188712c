/*
 * Copies one directory entry into a local user and that user's picture. sync() checks the name
 * before anything is written, then stores the user and after that the picture, which needs the id
 * that a new user gets only on creation. The field mapping decides what is touched: a property
 * without an attribute name keeps its local value, while a mapped one takes the directory's, even
 * when the entry has none. The static functions serve the search that delivers the entry.
 */
#include "DirectoryServerUserSynchronizerUtil.h"

#include "Engine.h"
#include "User.h"
#include "UserEngine.h"
#include "UserNameInputValidator.h"
#include "UserPicture.h"
#include "UserPictureEngine.h"
#include "core/MessageLimits.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {

// Directories answer in their own spelling, whatever was asked.
LdapAttributeValueList valuesOf(const QList<LdapAttribute>& attributes, const QString& name) {
    // The first attribute with the name wins. A missing attribute looks the same to callers as one
    // without values.
    for (const LdapAttribute& attribute : attributes) {
        if (attribute.name.compare(name, Qt::CaseInsensitive) == 0)
            return attribute.values;
    }
    return {};
}

QString firstText(const LdapAttributeValueList& values) {
    return values.isEmpty() ? QString() : values.constFirst().toString();
}

// Tries the ISO and RFC 2822 forms, then reads the first eight characters as yyyyMMdd. A timestamp
// such as "19800215000000Z" is cut to "19800215" and gives 15 February 1980. The minimum keeps
// first() within a shorter text, and text that fits no form gives an invalid date.
QDate toDate(const QString& text) {
    for (const Qt::DateFormat format : {Qt::ISODate, Qt::RFC2822Date}) {
        if (const QDate date = QDate::fromString(text, format); date.isValid())
            return date;
    }
    return QDate::fromString(text.first(std::min<qsizetype>(8, text.size())), u"yyyyMMdd"_s);
}

// Phone numbers, profile URLs and postal addresses take all values of the attribute; the other
// properties, the e-mail address among them, take the first. Without values the setter gets an
// empty text, an invalid date or an empty list, so the old value does not survive.
void setProperty(UserProperties* properties, const UserPropertyKey& key,
                 const LdapAttributeValueList& values) {
    switch (key.value()) {
    case UserPropertyKey::Title:
        return properties->setTitle(firstText(values));
    case UserPropertyKey::FirstName:
        return properties->setFirstName(firstText(values));
    case UserPropertyKey::MiddleName:
        return properties->setMiddleName(firstText(values));
    case UserPropertyKey::LastName:
        return properties->setLastName(firstText(values));
    case UserPropertyKey::Nickname:
        return properties->setNickname(firstText(values));
    case UserPropertyKey::DateOfBirth:
        return properties->setDateOfBirth(toDate(firstText(values)));
    case UserPropertyKey::JobTitle:
        return properties->setJobTitle(firstText(values));
    case UserPropertyKey::JobDepartment:
        return properties->setJobDepartment(firstText(values));
    case UserPropertyKey::JobDescription:
        return properties->setJobDescription(firstText(values));
    case UserPropertyKey::PhoneNumbers:
        return properties->setPhoneNumbers(values.toStringList());
    case UserPropertyKey::EmailAddresses:
        return properties->setEmailAddress(firstText(values));
    case UserPropertyKey::SocialProfileUrls:
        return properties->setSocialProfileUrls(values.toStringList());
    case UserPropertyKey::PostalAddresses:
        return properties->setPostalAddresses(values.toStringList());
    default:
        return; // not the directory's business, or not a property
    }
}

} // namespace

bool DirectoryServerUserSynchronizerUtil::sync() {
    if (!UserNameInputValidator(nullptr).validate(m_userName).isValid()) {
        qWarning() << "Can't synchronize User from Directory Server due to unsupported Halcor user name "
                      "(validation failure), userName:"
                   << m_userName;
        return false;
    }
    createOrUpdateUser();
    createOrUpdateUserAvatar();
    return true;
}

// Lower case makes "JSmith" and "jsmith" the same user here, and is the form that the constructor
// expects.
QString DirectoryServerUserSynchronizerUtil::userName(const DirectoryServerOptions& options,
                                                      const QList<LdapAttribute>& attributes) {
    return firstText(valuesOf(attributes, options.attrNameForUserAuth())).toLower();
}

QStringList DirectoryServerUserSynchronizerUtil::directoryAttributeNamesToSynchronize(
    const DirectoryServerOptions& options) {
    // The user name's attribute is asked for whatever the mapping says, because userName() can't
    // name the entry's user without it.
    QStringList names{options.attrNameForUserAuth()};
    for (const UserPropertyKey& key : UserPropertyKey::all()) {
        if (const QString name = options.fieldMapping().value(key); !name.isEmpty())
            names.append(name);
    }
    return names;
}

void DirectoryServerUserSynchronizerUtil::createOrUpdateUser() {
    UserEngine* userEngine = m_engine->userEngine();
    User user = userEngine->findUserByUserName(m_userName);
    // For an unknown name this starts from the properties of the null user.
    UserProperties properties = fetchUserProperties(user);
    if (user.isNull()) {
        qInfo() << "Creating User from Directory Server, userName:" << m_userName;
        // Set on creation only: an existing user of that name keeps the flag as it was.
        properties.setUserFromDirectoryServer(true);
        userEngine->createUser(m_userName, m_passwordHash, UserStatus::Active, false, properties);
        return;
    }
    // An unchanged user is not written, so repeated synchronisation leaves the modification time
    // alone.
    if (user.passwordHash() == m_passwordHash && user.properties() == properties)
        return;
    user.setPasswordHash(m_passwordHash);
    user.setProperties(properties);
    user.setLastModifiedUtcMillis(QDateTime::currentMSecsSinceEpoch());
    userEngine->updateUser(user);
}

void DirectoryServerUserSynchronizerUtil::createOrUpdateUserAvatar() {
    // Without a mapped attribute the stored picture stays; with one that has no value in the
    // entry, it is deleted below.
    const QString attributeName = m_options.fieldMapping().value(UserPropertyKey::UserAvatar);
    if (attributeName.isEmpty())
        return;
    UserPictureEngine* pictureEngine = m_engine->userPictureEngine();
    // Looked up again because createOrUpdateUser() may have created the user just before.
    const qint64 userId = m_engine->userEngine()->findUserByUserName(m_userName).userId();
    const UserPicture stored = pictureEngine->findUserPictureByUserId(userId);
    const LdapAttributeValueList values = valuesOf(m_attributes, attributeName);
    QByteArray imageData = values.isEmpty() ? QByteArray() : values.constFirst().toByteArray();
    // No message would carry it to the clients.
    if (imageData.size() > client_server_protocol::MessageLimits::MaxFileDataSize) {
        qWarning() << "The directory's picture is too large, userName:" << m_userName;
        // From here on an oversized picture counts as none, so one stored earlier is deleted too.
        // A picture of exactly the maximum size is still accepted.
        imageData.clear();
    }
    // Two empty arrays are equal as well, so nothing is deleted when there is no picture on either
    // side.
    if (stored.imageData() == imageData)
        return;
    if (imageData.isEmpty())
        return pictureEngine->deleteUserPictureByUserId(userId);
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    pictureEngine->createOrUpdateUserPicture(
        UserPicture(userId, imageData, UserPictureProperties(), now, now));
}

// Starts from the stored properties and overwrites only mapped ones, so that the caller can
// compare the result as a whole with what the user has. A mapped avatar has no effect here, as
// setProperty() ignores that key.
UserProperties DirectoryServerUserSynchronizerUtil::fetchUserProperties(const User& user) const {
    UserProperties properties = user.properties();
    for (const UserPropertyKey& key : UserPropertyKey::all()) {
        if (const QString name = m_options.fieldMapping().value(key); !name.isEmpty())
            setProperty(&properties, key, valuesOf(m_attributes, name));
    }
    return properties;
}
