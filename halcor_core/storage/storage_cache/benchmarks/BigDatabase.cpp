/*
 * Fills a new SQL database in a temporary folder with users, rooms, memberships and messages, and
 * puts a cache in front of it. The fill writes to the storage directly, past the cache, with users
 * and rooms before the messages that refer to them.
 */
#include "BigDatabase.h"

#include "Room.h"
#include "StorageImpl.h"
#include "User.h"
#include "UserToRoomRelation.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

const BigDatabase& BigDatabase::instance() {
    static const BigDatabase database;
    return database;
}

// The order of the members matters: the folder must exist before the database file is opened in
// it, and the cache, which owns the storage, is destroyed before the folder is removed.
BigDatabase::BigDatabase()
    : m_database(new StorageImpl(m_folder.filePath(u"big.db"_s), nullptr)),
      m_cache(StorageCache::createImpl(m_database, nullptr)) {
    addUsersAndRooms();
    addMessages();
    // Keeps the commit of the fill out of the first benchmark's time.
    endTurn();
}

TextMessage BigDatabase::makeMessage(qint64 textMessageId, qint64 roomId, qint64 parentTextMessageId) {
    constexpr qint64 someTime = 1'700'000'000'000;
    TextMessageProperties properties;
    // Readers are users 1 to 10, but user 1 is left out when the id divides by 100: message 200
    // has readers 2 to 10, message 201 has 1 to 10.
    const qint64 firstReaderId = textMessageId % 100 == 0 ? userId + 1 : userId;
    for (qint64 readerId = firstReaderId; readerId < userId + 10; ++readerId)
        properties.mutableTextMessageReadTimestamps().insert(readerId, someTime + textMessageId);
    return TextMessage(textMessageId, textMessageId % userCount + 1, roomId, parentTextMessageId,
                       TextMessageType::Regular, TextMarkupType::TextPlain,
                       u"A message of the usual length, as people write them to each other."_s, properties,
                       someTime + textMessageId, someTime + textMessageId);
}

void BigDatabase::endTurn() {
    QCoreApplication::processEvents();
}

void BigDatabase::addUsersAndRooms() const {
    for (int id = 1; id <= userCount; ++id)
        m_database->userDao()->insertOrReplaceUser(
            User(id, QString::number(id), QString(), UserStatus::Active, false, UserProperties(), 1, 1));
    for (int roomId = 1; roomId <= roomCount; ++roomId) {
        m_database->roomDao()->insertOrReplaceRoom(
            Room(roomId, RoomType::Public, QString::number(roomId), RoomProperties(), 1, 1));
        for (int id = 1; id <= userCount; ++id)
            m_database->userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({id, roomId, {}});
    }
}

void BigDatabase::addMessages() const {
    TextMessageDao* messages = m_database->textMessageDao();
    for (qint64 id = 1; id <= messageCount; ++id) {
        // Three hundred messages at a time: the first one has the comments.
        const qint64 place = id % 300;
        // Id 500,000 has place 200, so its parent is 500,000 - 200 + 1 = 499,801, the first of its
        // block and already inserted.
        const bool isComment = place >= 200 && place < 210;
        // Every third message goes round rooms 2 to 50: id 144 gives 2 + 48 % 49 = 50, id 147
        // gives 2 + 49 % 49 = 2.
        if (id % 3 == 0)
            messages->insertTextMessage(makeMessage(id, bigRoomId + 1 + id / 3 % (roomCount - 1)));
        else
            messages->insertTextMessage(makeMessage(id, bigRoomId, isComment ? id - place + 1 : 0));
    }
}
