/*
 * Checks memberships of users in rooms: who is told when one ends, and that creating and updating
 * do not stand in for each other. The tests use literal ids, which rely on the fixture numbering
 * users and rooms from 1, and they compare the events as text, recipients included.
 */
#include "UserToRoomRelationEngine.h"
#include "EngineFixture.h"
#include "LogCapture.h"
#include "RoomType.h"
#include "TestRegistry.h"
#include "UserToRoomRelationSet.h"

using namespace Qt::StringLiterals;

class UserToRoomRelationEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void whoeverCouldSeeAMemberLearnsThatItLeft() {
        EngineFixture engine;
        for (const QString& name : {u"a"_s, u"b"_s, u"c"_s, u"d"_s})
            engine.addUser(name);
        const qint64 room = engine.addRoom(RoomType::Public, {1, 2, 3});
        engine.addRoom(RoomType::Public, {1, 4});
        // Discards the events of the set-up, so that the list below starts with the first
        // deletion.
        engine.takeEvents();
        UserToRoomRelationEngine* relations = engine->userToRoomRelationEngine();

        // User 4 is notified too, though not a member of this room, because it shares the second
        // room with user 1. The recipients are those who could see the user before the membership
        // ended, the user included.
        relations->deleteUserToRoomRelationByUserIdAndRoomId(1, room);
        // Users 2 and 3 are left in the room. Both events go to 2 and 3, so the recipients must be
        // gathered before the first of the two memberships is removed; otherwise 2 would miss that
        // 3 has left.
        relations->deleteUserToRoomRelationsByRoomId(room);
        relations->deleteUserToRoomRelationsByUserId(1);
        // Repeating the call finds no membership and causes no event.
        relations->deleteUserToRoomRelationsByUserId(1);
        QCOMPARE(
            engine.takeEvents(),
            QStringList({
                u"UserToRoomRelationDeletedEngineEvent[m_userId=1, m_roomId=1, m_usersToNotify={1,2,3,4}]"_s,
                u"UserToRoomRelationDeletedEngineEvent[m_userId=2, m_roomId=1, m_usersToNotify={2,3}]"_s,
                u"UserToRoomRelationDeletedEngineEvent[m_userId=3, m_roomId=1, m_usersToNotify={2,3}]"_s,
                u"UserToRoomRelationDeletedEngineEvent[m_userId=1, m_roomId=2, m_usersToNotify={1,4}]"_s,
            }));
        // The second room keeps user 4, whose membership no call has touched.
        QCOMPARE(relations->allUserToRoomRelations().userIds(), FlatSet<qint64>({4}));
    }

    void onlyAnExistingMembershipIsChanged() {
        EngineFixture engine;
        engine.addUser(u"a"_s);
        engine.addUser(u"b"_s);
        engine.addRoom(RoomType::Public, {1});
        engine.takeEvents();
        UserToRoomRelationEngine* relations = engine->userToRoomRelationEngine();
        UserToRoomRelationProperties moderator;
        moderator.setModerator(true);

        LogCapture log;
        // User 2 is not in the room yet. The update is refused and must not create the membership.
        relations->updateUserToRoomRelation(UserToRoomRelation(2, 1, moderator));
        // User 1 is a member already. The refused call must not hand over its properties either,
        // which the empty list of moderators confirms.
        relations->createUserToRoomRelation(UserToRoomRelation(1, 1, moderator));
        QCOMPARE(log.take(), QStringList({u"\"UserToRoomRelation not found by userId=2 and roomId=1.\""_s,
                                          u"UserToRoomRelation already exists"_s}));
        QVERIFY(relations->moderatorUserIdsByRoomId(1).isEmpty());

        relations->createUserToRoomRelation(UserToRoomRelation(2, 1, UserToRoomRelationProperties()));
        relations->updateUserToRoomRelation(UserToRoomRelation(2, 1, moderator));
        QCOMPARE(relations->moderatorUserIdsByRoomId(1), FlatSet<qint64>({2}));
        // Two events for the two calls that succeeded; the refused ones have left none.
        QCOMPARE(engine.takeEvents(), QStringList({
                                          u"UserToRoomRelationCreatedEngineEvent[m_userId=2, m_roomId=1]"_s,
                                          u"UserToRoomRelationUpdatedEngineEvent[m_userId=2, m_roomId=1]"_s,
                                      }));
    }
};

REGISTER_TEST(UserToRoomRelationEngineTest)
#include "UserToRoomRelationEngineTest.moc"
