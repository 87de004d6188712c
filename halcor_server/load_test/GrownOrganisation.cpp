#include "GrownOrganisation.h"

#include "LocalDataItemDataType.h"
#include "ProtocolClient.h"
#include "Room.h"
#include "RoomPicture.h"
#include "SQLiteDatabase.h"
#include "SQLiteStatementWrapper.h"
#include "StorageImpl.h"
#include "TextMessage.h"
#include "User.h"
#include "UserPicture.h"
#include "UserSessionSnapshot.h"
#include "UserToRoomRelation.h"

#include <QBuffer>
#include <QDateTime>
#include <QImage>
#include <QRandomGenerator>

#include <algorithm>

using namespace Qt::StringLiterals;

namespace {

constexpr int UserCount = 5000;
constexpr int LargeRoomUserCount = 300;
constexpr int LargeRoomMessageCount = 200'000;
constexpr int TeamCount = 800;
constexpr int TeamSize = 20;

// Noise, as nothing is left to compress in a photograph.
QByteArray photograph() {
    constexpr int side = 180;
    QImage image(side, side, QImage::Format_RGB32);
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32*>(image.bits()), side * side);
    QByteArray data;
    QBuffer buffer(&data);
    image.save(&buffer, "PNG");
    return data;
}

// Sorting each new message into them would take most of the time. The server makes them again when it starts.
void dropMessageIndexes(const QString& databasePath) {
    SQLiteDatabase database(databasePath);
    QStringList names;
    {
        SQLiteStatementWrapper indexes(
            u"SELECT name FROM sqlite_schema WHERE type = 'index' AND tbl_name = 'TEXT_MESSAGE'"_s,
            &database);
        while (indexes.nextRow())
            names.append(indexes.nextString());
    }
    for (const QString& name : names)
        database.exec("DROP INDEX "_L1 + name);
}

// Takes the form of each record from the storage itself.
class Writer {
public:
    explicit Writer(const QString& databasePath) : m_storage(databasePath, nullptr) {
        dropMessageIndexes(databasePath);
        // Each new row would look for the cache that the server has saved there.
        m_storage.localDataItemDao()->deleteLocalDataItemsByDataType(LocalDataItemDataType::StorageCache);
    }

    qint64 addUser(const QString& userName) {
        const qint64 userId = m_storage.userDao()->nextUserId();
        m_storage.userDao()->insertOrReplaceUser(User(userId, userName, m_passwordHash, UserStatus::Active,
                                                      false, UserProperties(), m_beginning, m_beginning));
        m_storage.userPictureDao()->insertOrReplaceUserPicture(
            UserPicture(userId, m_picture, UserPictureProperties(), m_beginning, m_beginning));
        const QByteArray phone = userName.toUtf8().rightJustified(32, '0');
        m_storage.userSessionSnapshotDao()->insertUserSessionSnapshot(
            UserSessionSnapshot(phone, userId,
                                UserSessionSnapshotProperties(ClientType::Android, QString::fromUtf8(phone),
                                                              QString(), phone, true, {}),
                                m_now));
        return userId;
    }

    qint64 addRoom(const RoomType& type, const QList<qint64>& userIds, int messageCount) {
        const qint64 roomId = m_storage.roomDao()->nextRoomId();
        m_storage.roomDao()->insertOrReplaceRoom(
            Room(roomId, type, type == RoomType::Public ? u"Team %1"_s.arg(roomId) : QString(),
                 RoomProperties(), m_beginning, m_beginning));
        if (type == RoomType::Public)
            m_storage.roomPictureDao()->insertOrReplaceRoomPicture(
                RoomPicture(roomId, m_picture, RoomPictureProperties(), m_beginning, m_beginning));
        for (const qint64 userId : userIds)
            m_storage.userToRoomRelationDao()->insertOrReplaceUserToRoomRelation({userId, roomId, {}});

        TextMessageProperties readByHalf;
        for (qsizetype i = 0; i < userIds.size(); i += 2)
            readByHalf.mutableTextMessageReadTimestamps().insert(userIds.at(i), m_now);
        m_rooms.append({roomId, userIds, readByHalf});
        m_roomsOfMessages.insert(m_roomsOfMessages.end(), size_t(messageCount), m_rooms.size() - 1);
        return roomId;
    }

    // Those of all rooms side by side, in the order in which people wrote them.
    void addMessages() {
        std::shuffle(m_roomsOfMessages.begin(), m_roomsOfMessages.end(), m_random);
        const qint64 interval = (m_now - m_beginning) / qint64(m_roomsOfMessages.size());
        qint64 time = m_beginning;
        for (const qsizetype place : m_roomsOfMessages)
            addMessage(&m_rooms[place], time += interval);
    }

private:
    struct StoredRoom {
        qint64 roomId;
        QList<qint64> userIds;
        TextMessageProperties messageProperties;
        qint64 topicId = 0;
    };

    void addMessage(StoredRoom* room, qint64 time) {
        const qint64 id = m_storage.textMessageDao()->nextTextMessageId();
        const bool isComment = room->topicId != 0 && m_random.bounded(7) == 0;
        m_storage.textMessageDao()->insertTextMessage(
            TextMessage(id, room->userIds.at(m_random.bounded(room->userIds.size())), room->roomId,
                        isComment ? room->topicId : 0, TextMessageType::Regular, TextMarkupType::TextPlain,
                        u"A message of the usual length, as people write them to each other."_s,
                        room->messageProperties, time, time));
        if (!isComment)
            room->topicId = id;
    }

    StorageImpl m_storage;
    const qint64 m_now = QDateTime::currentMSecsSinceEpoch();
    const qint64 m_beginning = m_now - GrownOrganisation::Age.count();
    const QString m_passwordHash = User::passwordHash(ProtocolClient::defaultPassword());
    const QByteArray m_picture = photograph();
    QRandomGenerator m_random{1};
    QList<StoredRoom> m_rooms;
    std::vector<qsizetype> m_roomsOfMessages;
};

} // namespace

GrownOrganisation::GrownOrganisation(const QString& databasePath) {
    Writer writer(databasePath);
    QList<qint64> userIds;
    for (int i = 1; i <= UserCount; ++i) {
        const QString userName = u"colleague%1"_s.arg(i);
        userIds.append(writer.addUser(userName));
        if (i <= LargeRoomUserCount)
            userNames.append(userName);
    }

    writer.addRoom(RoomType::Public, userIds, 2000);
    const QList<qint64> largeRoomUserIds = userIds.first(LargeRoomUserCount);
    emptyRoomId = writer.addRoom(RoomType::Public, largeRoomUserIds, 0);
    largeRoomId = writer.addRoom(RoomType::Public, largeRoomUserIds, LargeRoomMessageCount);
    writer.addRoom(RoomType::Public, largeRoomUserIds, LargeRoomMessageCount);

    for (int team = 0; team < TeamCount; ++team) {
        QList<qint64> memberIds;
        for (int i = 0; i < TeamSize; ++i)
            memberIds.append(userIds.at((7 * team + 251 * i) % UserCount)); // somebody from everywhere
        writer.addRoom(RoomType::Public, memberIds, 1000);
    }
    for (int i = 0; i < UserCount; ++i) {
        for (const int distance : {1, 2, 3})
            writer.addRoom(RoomType::Private, {userIds.at(i), userIds.at((i + distance) % UserCount)}, 20);
    }
    writer.addMessages();
}
