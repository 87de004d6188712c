#include "User.h"

#include "SharedNull.h"
#include "ToStringHelper.h"

#include <QCryptographicHash>

User::User() : d(sharedNull<Data>()) {}

User::User(qint64 userId, const QString& userName, const QString& passwordHash, const UserStatus& status,
           bool isAdmin, const UserProperties& properties, qint64 createdUtcMillis,
           qint64 lastModifiedUtcMillis)
    : d(new Data{{},
                 false,
                 userId,
                 userName,
                 passwordHash,
                 status,
                 isAdmin,
                 properties,
                 createdUtcMillis,
                 lastModifiedUtcMillis}) {}

QString User::displayName() const {
    if (QString nickname = properties().nickname().trimmed(); !nickname.isEmpty())
        return nickname;
    const QString fullName =
        QString(properties().firstName().trimmed() + u' ' + properties().lastName().trimmed()).trimmed();
    return fullName.isEmpty() ? userName() : fullName;
}

QString User::passwordHash(const QString& password) {
    return QString::fromLatin1(QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Sha1).toHex());
}

QString User::toString() const {
    return ToStringHelper::forMethod(Q_FUNC_INFO)
        .append("m_isNull", isNull())
        .append("m_userId", userId())
        .append("m_userName", userName())
        .append("m_status.name()", status())
        .append("m_isAdmin", isAdmin())
        .append("m_properties", properties())
        .append("m_createdUtcMillis", createdUtcMillis())
        .append("m_lastModifiedUtcMillis", lastModifiedUtcMillis())
        .toString();
}
