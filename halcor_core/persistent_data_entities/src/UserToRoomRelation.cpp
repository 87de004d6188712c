#include "UserToRoomRelation.h"

#include "SharedNull.h"

UserToRoomRelation::UserToRoomRelation() : d(sharedNull<Data>()) {}

UserToRoomRelation::UserToRoomRelation(qint64 userId, qint64 roomId,
                                       const UserToRoomRelationProperties& properties)
    : d(new Data{{}, false, userId, roomId, properties}) {}
