#include "UsersToRoomsChartBuilder.h"

#include "Engine.h"
#include "EngineError.h"
#include "EntityIdToLastModifiedMap.h"
#include "RoomEngine.h"
#include "RoomSet.h"
#include "TextMessageEngine.h"
#include "UserEngine.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"
#include "UsersToRoomsChart.h"

UsersToRoomsChart UsersToRoomsChartBuilder::buildMasterChart() const {
    return build(true);
}

UsersToRoomsChart UsersToRoomsChartBuilder::build(bool isRestricted) const {
    RoomEngine* roomEngine = m_engine->roomEngine();
    const RoomSet rooms = isRestricted ? roomEngine->roomsByUserId(m_userId) : roomEngine->allRooms();
    EntityIdToLastModifiedMap roomMap;
    for (const Room& room : rooms)
        roomMap.insert(roomMap.cend(), room.roomId(), room.lastModifiedUtcMillis());

    EntityIdToLastModifiedMap userMap;
    const UserSet chartUsers = users(isRestricted);
    for (const User& user : chartUsers)
        userMap.insert(userMap.cend(), user.userId(), user.lastModifiedUtcMillis());

    return UsersToRoomsChart(
        m_userId, userMap, roomMap,
        m_engine->userToRoomRelationEngine()->userToRoomRelationsByRoomIds(rooms.roomIds()));
}

UserSet UsersToRoomsChartBuilder::users(bool isRestricted) const {
    const User user = m_engine->userEngine()->findUserByUserId(m_userId);
    UserSet users = isRestricted && !user.isAdmin() ? visibleUsers() : m_engine->userEngine()->allUsers();
    if (user.isNull())
        qCritical() << EngineError::msgUserNotFoundByUserId(m_userId);
    else
        users.insert(user);
    return users;
}

// The members of the user's rooms, and those who left one but wrote in it.
UserSet UsersToRoomsChartBuilder::visibleUsers() const {
    QList<qint64> userIds;
    for (const qint64 roomId : m_engine->userToRoomRelationEngine()->roomIdsByUserId(m_userId)) {
        userIds += m_engine->userToRoomRelationEngine()->userIdsByRoomId(roomId).list();
        userIds += m_engine->textMessageEngine()->userIdsWhoCreatedTextMessagesInRoom(roomId).list();
    }
    return m_engine->userEngine()->usersByUserIds(FlatSet<qint64>(userIds));
}
