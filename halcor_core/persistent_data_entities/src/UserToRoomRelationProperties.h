#pragma once

#include "RoomPermissions.h"

// A member's own settings for a room.
class UserToRoomRelationProperties {
public:
    bool isModerator() const { return m_isModerator; }
    bool isArchived() const { return m_isArchived; }
    bool isPinned() const { return m_isPinned; }
    bool isNotificationsMuted() const { return m_isNotificationsMuted; }
    const RoomPermissions& personalRoomPermissions() const { return m_personalRoomPermissions; }

    void setModerator(bool on) { m_isModerator = on; }
    void setArchived(bool on) { m_isArchived = on; }
    void setPinned(bool on) { m_isPinned = on; }
    void setNotificationsMuted(bool on) { m_isNotificationsMuted = on; }
    void setPersonalRoomPermissions(const RoomPermissions& permissions) {
        m_personalRoomPermissions = permissions;
    }

    // Clients compare checksums over these bytes, so they hold every field, whatever its value.
    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static UserToRoomRelationProperties fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    static void visitFields(auto& properties, auto&& visit);
    void write(char* bytes) const;
    bool readUsualForm(const QByteArray& bytes);

    bool m_isModerator = false;
    bool m_isArchived = false;
    bool m_isPinned = false;
    bool m_isNotificationsMuted = false;
    RoomPermissions m_personalRoomPermissions;
};
