#pragma once

#include "UserToRoomRelationProperties.h"

#include <QSharedDataPointer>

// A user's membership in a room.
class UserToRoomRelation {
public:
    UserToRoomRelation();
    UserToRoomRelation(qint64 userId, qint64 roomId, const UserToRoomRelationProperties& properties);

    bool isNull() const { return m_data->isNull; }
    qint64 userId() const { return m_data->userId; }
    qint64 roomId() const { return m_data->roomId; }
    const UserToRoomRelationProperties& properties() const { return m_data->properties; }

    void setProperties(const UserToRoomRelationProperties& properties) { m_data->properties = properties; }

private:
    struct Data : QSharedData {
        bool isNull = true;
        qint64 userId = 0;
        qint64 roomId = 0;
        UserToRoomRelationProperties properties;
    };

    QSharedDataPointer<Data> m_data;
};

Q_DECLARE_TYPEINFO(UserToRoomRelation, Q_RELOCATABLE_TYPE);
