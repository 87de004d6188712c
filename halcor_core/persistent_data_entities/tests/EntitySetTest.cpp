/*
 * Checks the sets that hold entities sorted by key with one record per key, and the bundle that
 * also finds memberships by user and by room. Small helpers build records in which only the fields
 * under test vary, and results are mostly compared as plain id lists. Many cases aim at the edges
 * of an ordered search: before the first key, after the last, between two keys and on a duplicate.
 */
#include "AttachmentSet.h"
#include "RoomSet.h"
#include "TextMessageSet.h"
#include "UserSet.h"
#include "UserToRoomRelationBundle.h"

#include "TestRegistry.h"

using namespace Qt::StringLiterals;

namespace {

using Ids = QList<qint64>;

User user(qint64 userId, const QString& userName = QString(), bool isAdmin = false) {
    return User(userId, userName, QString(), UserStatus::Active, isAdmin, UserProperties(), 0, 0);
}

UserSet users(const Ids& userIds) {
    QList<User> list;
    for (const qint64 userId : userIds)
        list.append(user(userId));
    return UserSet(list);
}

UserToRoomRelation membership(qint64 userId, qint64 roomId, bool isModerator = false) {
    UserToRoomRelationProperties properties;
    properties.setModerator(isModerator);
    return UserToRoomRelation(userId, roomId, properties);
}

// Lays the pairs out flat in set order, so 1:4 and 1:9 become 1, 4, 1, 9.
Ids userAndRoomIds(const UserToRoomRelationSet& relations) {
    Ids ids;
    for (const UserToRoomRelation& relation : relations)
        ids << relation.userId() << relation.roomId();
    return ids;
}

} // namespace

class EntitySetTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsOneRecordForEachKey() {
        // The repeated 5 collapses into one record, and the order given does not matter.
        UserSet set = users({5, 1, 5, 3});
        QCOMPARE(set.userIds().list(), Ids({1, 3, 5}));

        // This copy must not see the changes made below.
        const UserSet before = set;
        // The inserts replace the last and the first record, then add one in the middle, at the
        // front and at the end.
        set.insert(user(5, u"last"_s));
        set.insert(user(1, u"first"_s));
        set.insert(user(4));
        set.insert(user(0));
        set.insert(user(9));
        QCOMPARE(set.userIds().list(), Ids({0, 1, 3, 4, 5, 9}));
        QCOMPARE(set.findByUserId(5).userName(), u"last"_s);
        QCOMPARE(set.findByUserId(1).userName(), u"first"_s);
        // 2 falls into a gap and 10 lies past the end; both give a null user.
        QVERIFY(set.findByUserId(2).isNull() && set.findByUserId(10).isNull());

        // Removing an absent key changes nothing.
        set.removeByUserId(2);
        set.removeByUserId(3);
        QCOMPARE(set.userIds().list(), Ids({0, 1, 4, 5, 9}));
        QCOMPARE(before.userIds().list(), Ids({1, 3, 5}));
        QVERIFY(RoomSet().findByRoomId(1).isNull());
    }

    void selectsByKeys_data() {
        QTest::addColumn<Ids>("wanted");
        QTest::addColumn<Ids>("found");
        QTest::newRow("none") << Ids() << Ids();
        QTest::newRow("all") << Ids{2, 4, 6, 8} << Ids{2, 4, 6, 8};
        QTest::newRow("absent ones") << Ids{1, 3, 7, 9} << Ids();
        // 0 lies below the keys, 5 and 7 between them and 10 above, so absent ids have to be
        // passed over at each place.
        QTest::newRow("ends and middle") << Ids{0, 2, 5, 6, 7, 8, 10} << Ids{2, 6, 8};
        QTest::newRow("last") << Ids{8} << Ids{8};
    }

    void selectsByKeys() {
        QFETCH(Ids, wanted);
        // QTEST compares with the found column of the current row.
        QTEST(users({2, 4, 6, 8}).usersByUserIds(FlatSet<qint64>(wanted)).userIds().list(), "found");
    }

    void selectsAdministrators() {
        const UserSet set({user(1), user(2, QString(), true), user(3)});
        QCOMPARE(set.usersByAdminRole(true).userIds().list(), Ids({2}));
        QCOMPARE(set.usersByAdminRole(false).userIds().list(), Ids({1, 3}));
    }

    void membershipsGoByUserAndRoom() {
        const UserToRoomRelationSet set({membership(1, 9), membership(2, 3), membership(1, 4)});
        // Ordered by user first, then by room; user 1 appears once in userIds although it has two
        // rooms.
        QCOMPARE(userAndRoomIds(set), Ids({1, 4, 1, 9, 2, 3}));
        QCOMPARE(set.userIds().list(), Ids({1, 2}));
        QCOMPARE(set.roomIds().list(), Ids({3, 4, 9}));
        const QMap<qint64, FlatSet<qint64>> expected{{3, {2}}, {4, {1}}, {9, {1}}};
        QCOMPARE(set.roomIdToUserIdsMap(), expected);
        QVERIFY(set.findByUserIdAndRoomId(1, 3).isNull());
        QCOMPARE(set.findByUserIdAndRoomId(1, 9).roomId(), 9);
    }

    void attachmentSetsUnite() {
        const auto attachment = [](qint64 id, const QString& fileName) {
            return Attachment(id, 0, 0, AttachmentState::Initial, fileName, 0, QByteArray(), {}, 0, 0);
        };
        AttachmentSet set({attachment(2, u"old"_s), attachment(3, u"three"_s)});
        set.insert(AttachmentSet({attachment(1, u"one"_s), attachment(2, u"new"_s)}));
        QCOMPARE(set.attachmentIds().list(), Ids({1, 2, 3}));
        // On equal ids the record from the inserted set wins; index 1 holds id 2.
        QCOMPARE(set.at(1).fileName(), u"new"_s);
    }

    void bundleIndexesFollowChanges() {
        UserToRoomRelationBundle bundle(UserToRoomRelationSet({membership(2, 10), membership(1, 10)}));
        bundle.insert(membership(1, 20));
        // This replaces the plain membership 1:10, and the lookup by room below must give the
        // moderator.
        bundle.insert(membership(1, 10, true));
        QCOMPARE(userAndRoomIds(bundle.all()), Ids({1, 10, 1, 20, 2, 10}));
        QCOMPARE(userAndRoomIds(bundle.selectByUserId(1)), Ids({1, 10, 1, 20}));
        QVERIFY(bundle.selectByRoomId(10).findByUserIdAndRoomId(1, 10).properties().isModerator());
        // Room 30 has no members and adds nothing.
        QCOMPARE(userAndRoomIds(bundle.selectByRoomIds({10, 20, 30})), Ids({1, 10, 1, 20, 2, 10}));

        bundle.removeByUserIdAndRoomId(1, 10);
        bundle.removeByUserIdAndRoomId(1, 20);
        bundle.removeByUserIdAndRoomId(7, 7);
        // With their last memberships gone, user 1 and room 20 select empty sets.
        QVERIFY(bundle.selectByUserId(1).isEmpty() && bundle.selectByRoomId(20).isEmpty());
        QCOMPARE(userAndRoomIds(bundle.selectByRoomId(10)), Ids({2, 10}));
        QCOMPARE(bundle.toString(), u"QString UserToRoomRelationBundle[m_all.size()=1]"_s);
    }

    void debugTexts() {
        QCOMPARE(users({1, 2}).toString(), u"QString UserSet[1, 2]"_s);
        // A null record is kept in the set and printed as such.
        QCOMPARE(RoomSet({Room()}).toString(), u"QString RoomSet[QString Room[Null]]"_s);
        QCOMPARE(TextMessageSet(TextMessage()).toString(),
                 u"QString TextMessageSet[QString TextMessage[Null]]"_s);
        QCOMPARE(UserToRoomRelationSet({membership(1, 9)}).toString(),
                 QString("QString UserToRoomRelationSet[1:9:"_L1 + UserToRoomRelationProperties().toString() +
                         u']'));
    }
};

REGISTER_TEST(EntitySetTest)

#include "EntitySetTest.moc"
