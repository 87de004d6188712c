/*
 * Gathers what one user may know of and turns it into a chart of ids with their modification
 * times. The constructor takes all data from the engine and keeps it in members;
 * buildMasterChart() then works on these alone, so changes made in the engine after construction
 * do not show.
 */
#include "UsersToRoomsChartBuilder.h"

#include "Engine.h"
#include "EngineError.h"
#include "RoomEngine.h"
#include "TextMessageEngine.h"
#include "UserEngine.h"
#include "UserToRoomRelationEngine.h"
#include "UsersToRoomsChart.h"

namespace {

// The id argument is a pointer to a member function such as &User::userId, which lets one template
// serve both users and rooms.
template <class Records>
EntityIdToLastModifiedMap lastModifiedMap(const Records& records, auto id) {
    EntityIdToLastModifiedMap map;
    for (const auto& record : records)
        map.insert(map.cend(), std::invoke(id, record), record.lastModifiedUtcMillis());
    return map;
}

} // namespace

UsersToRoomsChartBuilder::UsersToRoomsChartBuilder(qint64 userId, const Engine* engine)
    : m_userId(userId),
      m_user(engine->userEngine()->findUserByUserId(userId)),
      m_allUsers(engine->userEngine()->allUsers()),
      m_rooms(engine->roomEngine()->roomsByUserId(userId)) {
    // Only logged: construction goes on, and a chart can still be built.
    if (m_user.isNull())
        qCritical() << EngineError::msgUserNotFoundByUserId(userId);
    for (const Room& room : m_rooms) {
        m_membersOfRooms.append(
            engine->userToRoomRelationEngine()->userToRoomRelationsByRoomId(room.roomId()));
        m_authorsInRooms.append(
            engine->textMessageEngine()->userIdsWhoCreatedTextMessagesInRoom(room.roomId()));
    }
}

UsersToRoomsChart UsersToRoomsChartBuilder::buildMasterChart() const {
    QList<UserToRoomRelation> relations;
    for (const UserToRoomRelationSet& members : m_membersOfRooms)
        relations += members.list();
    return UsersToRoomsChart(m_userId, lastModifiedMap(visibleUsers(), &User::userId),
                             lastModifiedMap(m_rooms, &Room::roomId), UserToRoomRelationSet(relations));
}

UserSet UsersToRoomsChartBuilder::visibleUsers() const {
    if (m_user.isAdmin())
        return m_allUsers;
    // The user's own id is put in first, so that it is there even without any rooms.
    QList<qint64> userIds{m_userId};
    for (const UserToRoomRelationSet& members : m_membersOfRooms)
        userIds += members.userIds().list();
    for (const FlatSet<qint64>& authors : m_authorsInRooms)
        userIds += authors.list();
    // The set drops repeated ids: for user 1, members 1 and 2 and authors 2 and 3 give 1, 2 and 3.
    return m_allUsers.usersByUserIds(FlatSet<qint64>(userIds));
}
