/*
 * Checks events on their own, without an engine: their debug texts, how as<>() tells one class
 * from another, and the names that belong to type numbers. An error text is compared as well.
 */
#include "EngineError.h"
#include "LogCapture.h"
#include "RoomEngineEvents.h"
#include "TestRegistry.h"
#include "UserToRoomRelationEngineEvents.h"

using namespace Qt::StringLiterals;

class EngineEventsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void debugTexts() {
        // Attachments appear as a count only, while users are listed in ascending order: {9, 4}
        // becomes {4,9}.
        QCOMPARE(
            RoomDeletedEngineEvent(12, {3, 1, 2}, {9, 4}).toString(),
            u"RoomDeletedEngineEvent[m_roomId=12, m_deletedAttachmentIds.size()=3, m_usersToNotify={4,9}]"_s);
        QCOMPARE(
            ChatHistoryClearedEngineEvent(12, {}, {}).toString(),
            u"ChatHistoryClearedEngineEvent[m_roomId=12, m_deletedAttachmentIds.size()=0, m_usersToNotify={}]"_s);
        const BriefEngineEvent<EngineEventType::UserCreatedEngineEvent, UserIdField> created(7);
        // A brief event shows its type but not its fields, so the 7 is absent.
        QCOMPARE(created.toString(), u"UserCreatedEngineEvent[]"_s);
    }

    void readsAsItsOwnClassOnly() {
        const UserToRoomRelationCreatedEngineEvent created(3, 8);
        const EngineEvent& event = created;
        QCOMPARE(event.as<UserToRoomRelationCreatedEngineEvent>(), &created);
        QCOMPARE(created.userId, 3);
        QCOMPARE(created.roomId, 8);
        // Both classes are built from a user id and a room id, yet one isn't read as the other.
        QVERIFY(!event.as<UserToRoomRelationUpdatedEngineEvent>());
    }

    void typeNames() {
        QCOMPARE(EngineEventType(EngineEventType::Value(0)).name(), u"UserCreatedEngineEvent"_s);
        QCOMPARE(EngineEventType(EngineEventType::Value(31)).name(), u"ServerPropertyChangedEngineEvent"_s);
        LogCapture log;
        // No type has this number, so the number itself serves as the name, and one line is
        // logged.
        QCOMPARE(EngineEventType(EngineEventType::Value(40)).name(), u"40"_s);
        QCOMPARE(log.take().size(), 1);
    }

    void errorTexts() {
        QCOMPARE(EngineError::msgUserToRoomRelationNotFound(5, -7),
                 u"UserToRoomRelation not found by userId=5 and roomId=-7."_s);
    }
};

REGISTER_TEST(EngineEventsTest)
#include "EngineEventsTest.moc"
