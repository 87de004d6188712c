#pragma once

#include "RoomSet.h"
#include "UserSet.h"
#include "UserToRoomRelationSet.h"

class Engine;
class UsersToRoomsChart;

// Decides which users and rooms a user gets to know of: the rooms with the user in them, their
// members, and those who left one but wrote in it; an administrator knows all users.
//
// Only the constructor asks the engine, for what the engine has ready. The work is done by
// buildMasterChart(), on any thread.
class UsersToRoomsChartBuilder {
public:
    UsersToRoomsChartBuilder(qint64 userId, const Engine* engine);

    UsersToRoomsChart buildMasterChart() const;

private:
    UserSet visibleUsers() const;

    qint64 m_userId;
    User m_user;
    UserSet m_allUsers;
    RoomSet m_rooms;
    QList<UserToRoomRelationSet> m_membersOfRooms;
    QList<FlatSet<qint64>> m_authorsInRooms;
};
