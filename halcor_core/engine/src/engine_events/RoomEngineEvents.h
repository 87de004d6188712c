#pragma once

#include "EngineEventFields.h"

using RoomCreatedEngineEvent = DetailedEngineEvent<EngineEventType::RoomCreatedEngineEvent, RoomIdField>;

using RoomUpdatedEngineEvent = DetailedEngineEvent<EngineEventType::RoomUpdatedEngineEvent, RoomIdField>;

// The attachments of a large room are still stored. After a restart it comes again, without users to notify.
using RoomDeletedEngineEvent = DetailedEngineEvent<EngineEventType::RoomDeletedEngineEvent, RoomIdField,
                                                   DeletedAttachmentIdsField, UsersToNotifyField>;

// For a large room there are several, and only the last one has users to notify.
using ChatHistoryClearedEngineEvent =
    DetailedEngineEvent<EngineEventType::ChatHistoryClearedEngineEvent, RoomIdField,
                        DeletedAttachmentIdsField, UsersToNotifyField>;

// Also announces a room's first picture.
using RoomPictureUpdatedEngineEvent =
    DetailedEngineEvent<EngineEventType::RoomPictureUpdatedEngineEvent, RoomIdField>;

using RoomPictureDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::RoomPictureDeletedEngineEvent, RoomIdField>;
