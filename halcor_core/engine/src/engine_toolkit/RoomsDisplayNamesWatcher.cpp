/*
 * Composes the names under which viewers see rooms and caches them per room and viewer. A name
 * enters the cache when roomDisplayName() is first asked for it. Engine events about updated users
 * and rooms then lead to a fresh comparison, and a signal goes out for each viewer whose cached
 * name has changed. A deleted room takes its cached names with it.
 */
#include "RoomsDisplayNamesWatcher.h"

#include "Engine.h"
#include "EngineError.h"
#include "Room.h"
#include "RoomEngine.h"
#include "RoomEngineEvents.h"
#include "UserEngine.h"
#include "UserEngineEvents.h"
#include "UserSet.h"
#include "UserToRoomRelationEngine.h"

using namespace Qt::StringLiterals;

RoomsDisplayNamesWatcher::RoomsDisplayNamesWatcher(Engine* engine) : QObject(engine), m_engine(engine) {
    connect(engine, &Engine::engineEvent, this, &RoomsDisplayNamesWatcher::onEngineEvent);
}

RoomsDisplayNamesWatcher* RoomsDisplayNamesWatcher::instance(Engine* engine) {
    // The constructor makes the watcher a child of the engine, so later calls find it here and it
    // is destroyed with the engine.
    auto* watcher = engine->findChild<RoomsDisplayNamesWatcher*>(QString(), Qt::FindDirectChildrenOnly);
    return watcher ? watcher : new RoomsDisplayNamesWatcher(engine);
}

QString RoomsDisplayNamesWatcher::roomDisplayName(qint64 roomId, qint64 userId) {
    QString& name = m_namesByRoomAndUserId[roomId][userId];
    // A null string marks an entry just made by the lookup above. Composed names are never null,
    // since the room id stands in for an empty one.
    if (name.isNull())
        name = composeRoomDisplayName(roomId, userId, m_engine);
    return name;
}

QString RoomsDisplayNamesWatcher::composeRoomDisplayName(qint64 roomId, qint64 userId, Engine* engine) {
    const Room room = engine->roomEngine()->findRoomByRoomId(roomId);
    if (room.isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
        return QString::number(roomId);
    }
    const bool isPrivate = room.roomType() == RoomType::Private;
    // A private room's own name is ignored. Other rooms use theirs unless it is blank.
    if (!isPrivate && !room.roomName().trimmed().isEmpty())
        return room.roomName();

    QString names;
    const UserSet members = engine->userEngine()->usersByRoomId(roomId);
    for (const User& member : members) {
        // With members Ann (1) and Bob (2), user 1 sees a private room as "Bob", while an unnamed
        // room of another type is "Ann, Bob" to everybody.
        if (isPrivate && member.userId() == userId)
            continue;
        if (!names.isEmpty())
            names += ", "_L1;
        names += member.displayName();
    }
    // In a private room whose only member is the viewer no name remains, so room 7 is shown as
    // "7".
    return names.isEmpty() ? QString::number(roomId) : names;
}

void RoomsDisplayNamesWatcher::onEngineEvent(const EngineEvent& event) {
    if (const auto* user = event.as<UserUpdatedEngineEvent>()) {
        // A changed user can alter the name of any room they are in, so all of these are checked.
        for (const qint64 roomId : m_engine->userToRoomRelationEngine()->roomIdsByUserId(user->user.userId()))
            checkRoomDisplayNameChanged(roomId);
    } else if (const auto* updated = event.as<RoomUpdatedEngineEvent>()) {
        checkRoomDisplayNameChanged(updated->roomId);
    } else if (const auto* deleted = event.as<RoomDeletedEngineEvent>()) {
        m_namesByRoomAndUserId.remove(deleted->roomId);
    }
}

void RoomsDisplayNamesWatcher::checkRoomDisplayNameChanged(qint64 roomId) {
    const auto names = m_namesByRoomAndUserId.find(roomId);
    // Nobody has asked for this room's name yet, so there is nothing to correct.
    if (names == m_namesByRoomAndUserId.end())
        return;
    QList<qint64> changedForUserIds;
    for (const qint64 userId : m_engine->userToRoomRelationEngine()->userIdsByRoomId(roomId)) {
        const auto name = names->find(userId);
        if (name == names->end())
            continue;
        const QString newName = composeRoomDisplayName(roomId, userId, m_engine);
        if (*name == newName)
            continue;
        *name = newName;
        changedForUserIds << userId;
    }
    // Signals wait until the loop is done: a receiver may call roomDisplayName(), which can insert
    // into the hash and invalidate the iterators used above.
    for (const qint64 userId : changedForUserIds)
        Q_EMIT roomDisplayNameChanged(roomId, userId);
}
