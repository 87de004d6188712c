#pragma once

#include "EngineEvent.h"

// The fields that several events share.
struct UserIdField {
    using Type = qint64;
    Type userId;
    void print(ToStringHelper* text) const { text->append("m_userId", userId); }
};

struct RoomIdField {
    using Type = qint64;
    Type roomId;
    void print(ToStringHelper* text) const { text->append("m_roomId", roomId); }
};

// The files of these attachments can go.
struct DeletedAttachmentIdsField {
    using Type = FlatSet<qint64>;
    Type deletedAttachmentIds;
    void print(ToStringHelper* text) const {
        text->append("m_deletedAttachmentIds.size()", deletedAttachmentIds.size());
    }
};

// Those who could see what was deleted and must learn of it.
struct UsersToNotifyField {
    using Type = FlatSet<qint64>;
    Type usersToNotify;
    void print(ToStringHelper* text) const { text->append("m_usersToNotify", usersToNotify); }
};

// False for a record that was taken over whole, with an id and times of its own.
struct IsNewlyCreatedField {
    using Type = bool;
    Type isNewlyCreated;
    void print(ToStringHelper* text) const { text->append("m_isNewlyCreated", isNewlyCreated); }
};
