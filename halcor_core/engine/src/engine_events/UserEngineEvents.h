#pragma once

#include "EngineEventFields.h"
#include "User.h"

struct UserField {
    using Type = User;
    Type user;
};

struct OldUserField {
    using Type = User;
    Type oldUser;
};

using UserCreatedEngineEvent = BriefEngineEvent<EngineEventType::UserCreatedEngineEvent, UserIdField>;

using UserUpdatedEngineEvent =
    BriefEngineEvent<EngineEventType::UserUpdatedEngineEvent, UserField, OldUserField>;

// For somebody who wrote much there are several, and only the last one has users to notify.
using UserDeletedEngineEvent = DetailedEngineEvent<EngineEventType::UserDeletedEngineEvent, UserIdField,
                                                   DeletedAttachmentIdsField, UsersToNotifyField>;

// Also announces a user's first picture.
using UserPictureChangedEngineEvent =
    DetailedEngineEvent<EngineEventType::UserPictureChangedEngineEvent, UserIdField>;

using UserPictureDeletedEngineEvent =
    DetailedEngineEvent<EngineEventType::UserPictureDeletedEngineEvent, UserIdField>;
