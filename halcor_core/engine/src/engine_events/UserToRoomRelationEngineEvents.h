#pragma once

#include "EngineEventFields.h"

using UserToRoomRelationCreatedEngineEvent =
    DetailedEngineEvent<EngineEventType::UserToRoomRelationCreatedEngineEvent, UserIdField, RoomIdField>;

using UserToRoomRelationUpdatedEngineEvent =
    DetailedEngineEvent<EngineEventType::UserToRoomRelationUpdatedEngineEvent, UserIdField, RoomIdField>;

using UserToRoomRelationDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::UserToRoomRelationDeletedEngineEvent, UserIdField, RoomIdField,
                        UsersToNotifyField>;
