/*
 * Builds a real engine over a database in memory or in a temporary folder and fills it with small
 * records. Users and rooms go through the sub-engines, while text messages and attachments are
 * written straight to the storage. Each add method takes the next id, stores the record under it
 * and returns it for the following call: a user for a room, a room for a message, a message for an
 * attachment. Meanwhile the events that the engine sends are collected as text until takeEvents()
 * fetches them.
 */
#include "EngineFixture.h"

#include "Attachment.h"
#include "EngineEvent.h"
#include "Room.h"
#include "RoomEngine.h"
#include "StorageCache.h"
#include "StorageImpl.h"
#include "TextMessage.h"
#include "User.h"
#include "UserEngine.h"
#include "UserToRoomRelationSet.h"

using namespace Qt::StringLiterals;

EngineFixture::EngineFixture(Database database) {
    // The folder is declared before the engine and so is removed after it, when the engine no
    // longer uses the file.
    const QString path = database == InFile ? m_folder.filePath(u"test.db"_s) : u":memory:"_s;
    m_storage = StorageCache::createImpl(new StorageImpl(path, nullptr), nullptr);
    // The engine owns the storage from here on; m_storage is a borrowed pointer and must not be
    // deleted here.
    m_engine = std::make_unique<engine_impl::EngineImpl>(m_storage, nullptr);
    // An event lives no longer than the emit, so its text is kept instead. m_events is declared
    // before m_engine and is thus still there while the engine is being destroyed.
    QObject::connect(m_engine.get(), &Engine::engineEvent, m_engine.get(),
                     [this](const EngineEvent& event) { m_events << event.toString(); });
}

qint64 EngineFixture::addUser(const QString& userName, bool isAdmin) {
    const qint64 userId = m_engine->userEngine()->nextUserId();
    m_engine->userEngine()->createUser(
        User(userId, userName, QString(), UserStatus::Active, isAdmin, UserProperties(), 1000, 1000));
    return userId;
}

qint64 EngineFixture::addRoom(const RoomType& roomType, const FlatSet<qint64>& userIds,
                              const QString& roomName) {
    const qint64 roomId = m_engine->roomEngine()->nextRoomId();
    UserToRoomRelationSet relations;
    // An empty set gives a room without members.
    for (const qint64 userId : userIds)
        relations.insert(UserToRoomRelation(userId, roomId, UserToRoomRelationProperties()));
    m_engine->roomEngine()->createRoom(Room(roomId, roomType, roomName, RoomProperties(), 1000, 1000),
                                       relations);
    return roomId;
}

qint64 EngineFixture::addTextMessage(qint64 userId, qint64 roomId, qint64 parentTextMessageId,
                                     qint64 createdUtcMillis) {
    const qint64 textMessageId = m_storage->textMessageDao()->nextTextMessageId();
    m_storage->textMessageDao()->insertTextMessage(TextMessage(
        textMessageId, userId, roomId, parentTextMessageId, TextMessageType::Regular,
        TextMarkupType::TextPlain, u"text"_s, TextMessageProperties(), createdUtcMillis, createdUtcMillis));
    return textMessageId;
}

qint64 EngineFixture::addAttachment(qint64 textMessageId) {
    const qint64 attachmentId = m_storage->attachmentDao()->nextAttachmentId();
    // The room is read from the message, so the message has to be stored first, and the two
    // records can't disagree about the room.
    const qint64 roomId = m_storage->textMessageDao()->findTextMessageByTextMessageId(textMessageId).roomId();
    m_storage->attachmentDao()->insertAttachment(
        Attachment(attachmentId, textMessageId, roomId, AttachmentState::ReadyForDownloadFromServerToClient,
                   u"file"_s, 5, QByteArray(), AttachmentProperties(), 1000, 1000));
    return attachmentId;
}

QStringList EngineFixture::takeEvents() {
    // Leaves an empty list behind: a second call right after the first returns nothing.
    return std::exchange(m_events, {});
}
