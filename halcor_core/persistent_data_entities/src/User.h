#pragma once

#include "UserProperties.h"
#include "UserStatus.h"

#include <QSharedDataPointer>

class User {
public:
    User();
    User(qint64 userId, const QString& userName, const QString& passwordHash, const UserStatus& status,
         bool isAdmin, const UserProperties& properties, qint64 createdUtcMillis,
         qint64 lastModifiedUtcMillis);

    bool isNull() const { return d->isNull; }
    qint64 userId() const { return d->userId; }
    const QString& userName() const { return d->userName; }
    const QString& passwordHash() const { return d->passwordHash; }
    const UserStatus& status() const { return d->status; }
    bool isAdmin() const { return d->isAdmin; }
    const UserProperties& properties() const { return d->properties; }
    qint64 createdUtcMillis() const { return d->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return d->lastModifiedUtcMillis; }

    void setUserName(const QString& userName) { d->userName = userName; }
    void setPasswordHash(const QString& passwordHash) { d->passwordHash = passwordHash; }
    void setStatus(const UserStatus& status) { d->status = status; }
    void setAdmin(bool isAdmin) { d->isAdmin = isAdmin; }
    void setProperties(const UserProperties& properties) { d->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { d->lastModifiedUtcMillis = utcMillis; }

    // The nickname, else the first and last name, else the user name.
    QString displayName() const;

    // What databases hold in place of the password.
    static QString passwordHash(const QString& password);

    QString toString() const;

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 userId = 0;
        QString userName;
        QString passwordHash;
        UserStatus status;
        bool isAdmin = false;
        UserProperties properties;
        qint64 createdUtcMillis = 0;
        qint64 lastModifiedUtcMillis = 0;
    };

    QSharedDataPointer<Data> d;
};

Q_DECLARE_TYPEINFO(User, Q_RELOCATABLE_TYPE);
