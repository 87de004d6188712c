#include "UserToRoomRelation.h"

#include "SharedNull.h"

UserToRoomRelation::UserToRoomRelation() : m_data(sharedNull<Data>()) {}

UserToRoomRelation::UserToRoomRelation(qint64 userId, qint64 roomId,
                                       const UserToRoomRelationProperties& properties)
    : m_data(new Data{{}, false, userId, roomId, properties}) {}
