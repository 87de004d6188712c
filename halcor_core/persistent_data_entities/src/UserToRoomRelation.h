#pragma once

#include "UserToRoomRelationProperties.h"

#include <QSharedDataPointer>

// A user's membership in a room.
class UserToRoomRelation {
public:
    UserToRoomRelation();
    UserToRoomRelation(qint64 userId, qint64 roomId, const UserToRoomRelationProperties& properties);

    bool isNull() const { return d->isNull; }
    qint64 userId() const { return d->userId; }
    qint64 roomId() const { return d->roomId; }
    const UserToRoomRelationProperties& properties() const { return d->properties; }

    void setProperties(const UserToRoomRelationProperties& properties) { d->properties = properties; }

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 userId = 0;
        qint64 roomId = 0;
        UserToRoomRelationProperties properties;
    };

    QSharedDataPointer<Data> d;
};

Q_DECLARE_TYPEINFO(UserToRoomRelation, Q_RELOCATABLE_TYPE);
