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

    bool isNull() const { return m_data->isNull; }
    qint64 userId() const { return m_data->userId; }
    const QString& userName() const { return m_data->userName; }
    const QString& passwordHash() const { return m_data->passwordHash; }
    const UserStatus& status() const { return m_data->status; }
    bool isAdmin() const { return m_data->isAdmin; }
    const UserProperties& properties() const { return m_data->properties; }
    qint64 createdUtcMillis() const { return m_data->createdUtcMillis; }
    qint64 lastModifiedUtcMillis() const { return m_data->lastModifiedUtcMillis; }

    void setUserName(const QString& userName) { m_data->userName = userName; }
    void setPasswordHash(const QString& passwordHash) { m_data->passwordHash = passwordHash; }
    void setStatus(const UserStatus& status) { m_data->status = status; }
    void setAdmin(bool isAdmin) { m_data->isAdmin = isAdmin; }
    void setProperties(const UserProperties& properties) { m_data->properties = properties; }
    void setLastModifiedUtcMillis(qint64 utcMillis) { m_data->lastModifiedUtcMillis = utcMillis; }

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

    QSharedDataPointer<Data> m_data;
};

Q_DECLARE_TYPEINFO(User, Q_RELOCATABLE_TYPE);
