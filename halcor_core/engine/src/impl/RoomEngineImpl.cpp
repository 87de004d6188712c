/*
 * Creates, updates, finds and deletes rooms, with their members and content. A room with few
 * messages is deleted in one go. A large one loses its members, picture and attachment tasks at
 * once and leaves a marked record, the remains, which a timer then empties in turns until the
 * record itself can go. findRoomByRoomId() hides remains, so such a room counts as deleted from
 * the first moment. At start the remains of an earlier run are announced again and the turns
 * resume.
 */
#include "RoomEngineImpl.h"

#include "EngineError.h"
#include "EntityIdToLastModifiedMap.h"
#include "ExecutionMonitor.h"
#include "RoomEngineEvents.h"
#include "RoomPictureEngine.h"
#include "RoomSet.h"
#include "Storage.h"
#include "User.h"
#include "UserToRoomRelationEngine.h"
#include "UserToRoomRelationSet.h"

#include <QDateTime>

using namespace std::chrono_literals;

namespace engine_impl {

namespace {

// What stands for a deleted room until its messages are gone, also after a restart. Nobody gets there: it has
// no members, and takes none.
Room remainsOf(qint64 roomId) {
    // The -1 timestamps are the mark that isRemains() looks for, together with the private type,
    // the empty name and the lack of members. Change both functions together.
    return Room(roomId, RoomType::Private, QString(), RoomProperties(), -1, -1);
}

} // namespace

RoomEngineImpl::RoomEngineImpl(Storage* storage, EngineImpl* engine) : SubEngine(storage, engine) {
    m_remainsTimer.setSingleShot(true);
    m_remainsTimer.setInterval(EngineImpl::PauseBetweenTurns);
    connect(&m_remainsTimer, &QTimer::timeout, this, &RoomEngineImpl::deleteRemainsInTurns);
    // Put off until the event loop runs: the engine is still being constructed, and
    // announceRemains() needs the other sub-engines.
    QTimer::singleShot(0ms, this, &RoomEngineImpl::announceRemains);
}

qint64 RoomEngineImpl::nextRoomId() {
    return m_storage->roomDao()->nextRoomId();
}

// Nothing is written unless the room and all relations pass the checks, so a refused call leaves
// no half-made room.
void RoomEngineImpl::createRoom(const Room& room, const UserToRoomRelationSet& userToRoomRelations) {
    if (!canCreateRoom(room, userToRoomRelations))
        return;
    // The room comes before the relations, which refer to it.
    m_storage->roomDao()->insertOrReplaceRoom(room);
    for (const UserToRoomRelation& relation : userToRoomRelations)
        m_storage->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation(relation);
    announce(RoomCreatedEngineEvent(room.roomId()));
}

// Logs the first thing that is wrong and returns false. A room must have at least one member, and
// each relation must name an existing user and this very room.
bool RoomEngineImpl::canCreateRoom(const Room& room, const UserToRoomRelationSet& userToRoomRelations) const {
    if (room.isNull()) {
        qCritical() << "Wrong room argument:" << room.toString();
        return false;
    }
    if (userToRoomRelations.isEmpty()) {
        qCritical() << "Wrong userToRoomRelations argument: is empty";
        return false;
    }
    if (!findRoomByRoomId(room.roomId()).isNull()) {
        qCritical() << "Room already exists with roomId=" << room.roomId();
        return false;
    }
    for (const UserToRoomRelation& relation : userToRoomRelations) {
        if (m_storage->userDao()->findUserByUserId(relation.userId()).isNull()) {
            qCritical() << "Wrong UserToRoomRelation: user not found by userId:" << relation.userId();
            return false;
        }
        if (relation.roomId() != room.roomId()) {
            qCritical() << "Wrong UserToRoomRelation: userToRoomRelation.roomId() != room.roomId()";
            return false;
        }
    }
    return true;
}

void RoomEngineImpl::createPrivateRoom(qint64 userId1, qint64 userId2) {
    // The first user is not checked here but in canCreateRoom(), through the relations.
    if (m_storage->userDao()->findUserByUserId(userId2).isNull()) {
        qCritical() << "User not found by user-id=" << userId2;
        return;
    }
    if (!findPrivateRoomByUserIds(userId1, userId2).isNull()) {
        qCritical() << "Private room already exists";
        return;
    }
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    // The current time in both timestamps also keeps a new private room, which has no name either,
    // apart from remains.
    const Room room(nextRoomId(), RoomType::Private, QString(), RoomProperties(), now, now);
    createRoom(room, UserToRoomRelationSet({
                         UserToRoomRelation(userId1, room.roomId(), UserToRoomRelationProperties()),
                         UserToRoomRelation(userId2, room.roomId(), UserToRoomRelationProperties()),
                     }));
}

// Replaces the whole record. The lookup keeps the write from creating a room, or from bringing
// remains back to life.
void RoomEngineImpl::updateRoom(const Room& room) {
    if (findRoomByRoomId(room.roomId()).isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(room.roomId());
        return;
    }
    m_storage->roomDao()->insertOrReplaceRoom(room);
    announce(RoomUpdatedEngineEvent(room.roomId()));
}

void RoomEngineImpl::deleteRoomByRoomId(qint64 roomId) {
    const Room room = findRoomByRoomId(roomId);
    if (room.isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
        return;
    }
    qDebug() << "Start deleting the room:" << room.toString();
    // Members and attachments are collected before the deletion, as the event needs them and they
    // can't be found afterwards.
    const FlatSet<qint64> usersToNotify = m_engine->userToRoomRelationEngine()->userIdsByRoomId(roomId);
    const FlatSet<qint64> attachmentIds = attachmentIdsByRoomId(roomId);
    // Counts messages, not attachments. Exactly DeletedAtOnce messages still go in one go; one
    // more makes the room large.
    const bool isLarge = m_storage->textMessageDao()->textMessageIdToLastModifiedMap(roomId).size() >
                         EngineImpl::DeletedAtOnce;
    m_engine->storeTogether([&] {
        if (isLarge)
            reduceToRemains(roomId, attachmentIds);
        else
            deleteRoomWithContent(roomId, attachmentIds);
    });
    // Holds for both ways: a deleted room is not found, and remains are reported as null.
    if (!findRoomByRoomId(roomId).isNull()) {
        qCritical() << "Cannot delete room:" << room.toString();
        return;
    }
    qDebug() << "Room deleted successfully:" << room.toString();
    announce(RoomDeletedEngineEvent(roomId, attachmentIds, usersToNotify));
}

FlatSet<qint64> RoomEngineImpl::attachmentIdsByRoomId(qint64 roomId) const {
    return FlatSet<qint64>(m_storage->attachmentDao()->attachmentIdToLastModifiedMap(roomId).entityIds());
}

// The database refuses to delete what something else still refers to, hence the order.
void RoomEngineImpl::deleteRoomWithContent(qint64 roomId, const FlatSet<qint64>& attachmentIds) {
    m_engine->roomPictureEngine()->deleteRoomPictureByRoomId(roomId);
    m_engine->deleteAttachmentTasks(attachmentIds);
    m_storage->attachmentDao()->deleteAttachmentsByRoomId(roomId);
    m_storage->textMessageDao()->deleteTextMessagesByRoomId(roomId);
    // Members and messages go before the room record, the last thing they all refer to.
    m_engine->userToRoomRelationEngine()->deleteUserToRoomRelationsByRoomId(roomId);
    m_storage->roomDao()->deleteRoomByRoomId(roomId);
}

// To delete hundreds of thousands of messages at once takes seconds, in which everybody waits.
void RoomEngineImpl::reduceToRemains(qint64 roomId, const FlatSet<qint64>& attachmentIds) {
    m_engine->roomPictureEngine()->deleteRoomPictureByRoomId(roomId);
    m_engine->deleteAttachmentTasks(attachmentIds);
    // Without this the record would not count as remains, and members would still see the room.
    m_engine->userToRoomRelationEngine()->deleteUserToRoomRelationsByRoomId(roomId);
    // Overwrites the record under the same id, so the messages and attachments that stay for now
    // keep a room to refer to.
    m_storage->roomDao()->insertOrReplaceRoom(remainsOf(roomId));
    m_remainsTimer.start();
}

// The program may have ended before all their files were deleted.
void RoomEngineImpl::announceRemains() {
    ExecutionMonitor::insistOn(this, [this] {
        const RoomSet rooms = m_storage->roomDao()->selectAllRooms();
        for (const Room& room : rooms) {
            // Sent with no users to notify, since the members are gone; what matters are the
            // attachment ids still on record.
            if (isRemains(room))
                announce(RoomDeletedEngineEvent(room.roomId(), attachmentIdsByRoomId(room.roomId()), {}));
        }
        // Started even without remains; the first turn then finds none and stops.
        m_remainsTimer.start();
    });
}

void RoomEngineImpl::deleteRemainsInTurns() {
    ExecutionMonitor::insistOn(this, [this] {
        const RoomSet rooms = m_storage->roomDao()->selectAllRooms();
        const auto remains =
            std::ranges::find_if(rooms, [this](const Room& room) { return isRemains(room); });
        // The timer is single-shot, so the turns end here until reduceToRemains() starts it again.
        if (remains == rooms.end())
            return;
        // One room is worked on until it is gone, then the next turn finds another.
        deleteOldestRemains(remains->roomId());
        m_remainsTimer.start();
    });
}

// In the order in which their files go, which are faster: nobody would find a file without its record.
void RoomEngineImpl::deleteOldestRemains(qint64 roomId) {
    // Once the messages have run out, one more turn gets an empty set and deletes the room record
    // with whatever is left. Nothing is announced for the room here, as that was done when it
    // became remains or at the start.
    const FlatSet<qint64> textMessageIds = oldestTextMessageIds(roomId);
    m_engine->storeTogether([&] {
        if (textMessageIds.isEmpty())
            deleteRoomWithContent(roomId, attachmentIdsByRoomId(roomId));
        else
            m_engine->deleteTextMessages(textMessageIds);
    });
}

FlatSet<qint64> RoomEngineImpl::oldestTextMessageIds(qint64 roomId) const {
    const EntityIdToLastModifiedMap stored =
        m_storage->textMessageDao()->textMessageIdToLastModifiedMap(roomId);
    FlatSet<qint64> textMessageIds;
    // Stops at DeletedInOneTurn ids or at the end of the map, whichever comes first, which bounds
    // the length of a turn.
    for (auto it = stored.cbegin();
         it != stored.cend() && textMessageIds.size() < EngineImpl::DeletedInOneTurn; ++it)
        textMessageIds.insert(it.key());
    return textMessageIds;
}

// All of its marks, as what is taken for remains is deleted at the next start.
bool RoomEngineImpl::isRemains(const Room& room) const {
    // The members are asked for last, so the query is spared for ordinary rooms, which fail on the
    // timestamps.
    return room.createdUtcMillis() == -1 && room.lastModifiedUtcMillis() == -1 &&
           room.roomType() == RoomType::Private && room.roomName().isEmpty() &&
           m_engine->userToRoomRelationEngine()->userIdsByRoomId(room.roomId()).isEmpty();
}

void RoomEngineImpl::clearChatHistory(qint64 roomId, const TimeRange& timeRange) {
    const Room room = findRoomByRoomId(roomId);
    if (room.isNull()) {
        qCritical() << EngineError::msgRoomNotFoundByRoomId(roomId);
        return;
    }
    qDebug() << "Start clearing chat history in:" << room.toString();
    // Returns possibly before all messages are gone: a long history is cleared in turns, and the
    // cleaner announces them itself.
    m_chatHistoryCleaner.clear(roomId, timeRange);
}

// Remains are returned as a null room, so callers treat them like a room that does not exist. Code
// that has to see them asks the DAO directly.
Room RoomEngineImpl::findRoomByRoomId(qint64 roomId) const {
    const Room room = m_storage->roomDao()->findRoomByRoomId(roomId);
    return isRemains(room) ? Room() : room;
}

// Looks among the rooms both users share. If one is in rooms 1, 2 and 3 and the other in 2, 3 and
// 4, rooms 2 and 3 are examined and the first private one is returned; a null room means there is
// none.
Room RoomEngineImpl::findPrivateRoomByUserIds(qint64 userId1, qint64 userId2) const {
    // With one user twice, the intersection would be all of their rooms, and some private room
    // with another person would be taken for the match.
    if (userId1 == userId2)
        return Room();
    UserToRoomRelationEngine* relationEngine = m_engine->userToRoomRelationEngine();
    const FlatSet<qint64> commonRoomIds =
        relationEngine->roomIdsByUserId(userId1).intersected(relationEngine->roomIdsByUserId(userId2));
    for (const qint64 roomId : commonRoomIds) {
        const Room room = findRoomByRoomId(roomId);
        if (room.isNull()) {
            qCritical() << "Foreign key violation. Must never happen.";
            return Room();
        }
        if (room.roomType() == RoomType::Private)
            return room;
    }
    return Room();
}

// Loads all rooms and picks from them, so the cost grows with the number of stored rooms rather
// than with the ids asked for.
RoomSet RoomEngineImpl::roomsByRoomIds(const FlatSet<qint64>& roomIds) const {
    return allRooms().roomsByRoomIds(roomIds);
}

RoomSet RoomEngineImpl::roomsByUserId(qint64 userId) const {
    // Goes by membership, so remains, which have no members, don't turn up here.
    return roomsByRoomIds(m_engine->userToRoomRelationEngine()->roomIdsByUserId(userId));
}

RoomSet RoomEngineImpl::roomsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const {
    RoomSet rooms;
    const RoomSet usersRooms = roomsByUserId(userId);
    for (const Room& room : usersRooms) {
        if (room.roomType() == roomType)
            rooms.insert(room);
    }
    return rooms;
}

FlatSet<qint64> RoomEngineImpl::roomIdsByUserIdAndRoomType(qint64 userId, const RoomType& roomType) const {
    return roomsByUserIdAndRoomType(userId, roomType).roomIds();
}

// Unlike findRoomByRoomId(), this does not filter out remains.
RoomSet RoomEngineImpl::allRooms() const {
    return m_storage->roomDao()->selectAllRooms();
}

// Asks for the single relation instead of loading all members. A missing user or room simply gives
// false.
bool RoomEngineImpl::isUserInRoom(qint64 userId, qint64 roomId) const {
    return !m_storage->userToRoomRelationDao()
                ->findUserToRoomRelationByUserIdAndRoomId(userId, roomId)
                .isNull();
}

} // namespace engine_impl
