#pragma once

#include "RoomPermissions.h"

class RoomProperties {
public:
    // They can only take away from what the server grants to the members of every room.
    const RoomPermissions& specificRoomPermissions() const { return m_specificRoomPermissions; }
    bool autoAddNewUsersToThisRoom() const { return m_autoAddNewUsersToThisRoom; }
    bool canUserSelfAddToThisRoom() const { return m_canUserSelfAddToThisRoom; }
    bool canUserSelfRemoveFromThisRoom() const { return m_canUserSelfRemoveFromThisRoom; }

    void setSpecificRoomPermissions(const RoomPermissions& permissions) {
        m_specificRoomPermissions = permissions;
    }
    void setAutoAddNewUsersToThisRoom(bool on) { m_autoAddNewUsersToThisRoom = on; }
    void setCanUserSelfAddToThisRoom(bool on) { m_canUserSelfAddToThisRoom = on; }
    void setCanUserSelfRemoveFromThisRoom(bool on) { m_canUserSelfRemoveFromThisRoom = on; }

    QByteArray toByteArray() const;
    // Bytes that cannot be read give the defaults.
    static RoomProperties fromByteArray(const QByteArray& bytes);

    QString toString() const;

private:
    static void visitFields(auto& properties, auto&& visit);

    RoomPermissions m_specificRoomPermissions;
    bool m_autoAddNewUsersToThisRoom = false;
    bool m_canUserSelfAddToThisRoom = false;
    bool m_canUserSelfRemoveFromThisRoom = true;
};
