#pragma once

#include "FlatSet.h"

#include <QObject>

class User;
class UserProperties;
class UserSet;
class UserStatus;

// User accounts.
class UserEngine : public QObject {
public:
    using QObject::QObject;

    virtual qint64 nextUserId() = 0;
    virtual void createUser(const User& user) = 0;
    // Gives the new user, or a null one when it was not stored.
    virtual User createUser(const QString& userName, const QString& passwordHash, const UserStatus& status,
                            bool isAdmin, const UserProperties& properties) = 0;
    // A user stored as DeletionInProgress is deleted a second later.
    virtual void updateUser(const User& user) = 0;
    virtual void deleteUserByUserId(qint64 userId) = 0;

    virtual UserSet allUsers() const = 0;
    virtual User findUserByUserId(qint64 userId) const = 0;
    virtual User findUserByUserName(const QString& userName) const = 0;
    virtual User findUserByEmailAddress(const QString& emailAddress) const = 0;
    virtual UserSet usersByUserIds(const FlatSet<qint64>& userIds) const = 0;
    virtual UserSet usersByRoomId(qint64 roomId) const = 0;
    virtual FlatSet<qint64> userIdsByRoomId(qint64 roomId) const = 0;
    // The administrators and everybody who shares a room with the user.
    virtual FlatSet<qint64> usersToNotifyAboutUserEvent(qint64 userId) const = 0;
};
