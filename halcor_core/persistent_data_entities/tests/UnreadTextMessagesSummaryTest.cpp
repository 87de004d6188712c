/*
 * Checks the byte form of one user's unread message ids per room: the user id, then for each room
 * its id and a list, with no room count in between. Empty bytes stand for a null summary and are
 * read without logging.
 */
#include "UnreadTextMessagesSummary.h"

#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

class UnreadTextMessagesSummaryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void bytes() {
        ArgList args;
        args.appendInt64(4);
        args.appendInt64(2);
        args.appendInt64List(QList<qint64>{7, 9});
        args.appendInt64(5);
        args.appendInt64List(QList<qint64>());

        // Rooms and ids are given out of order, yet the bytes hold room 2 with 7, 9 before room 5.
        const UnreadTextMessagesSummary summary(4, {{5, {}}, {2, {9, 7}}});
        QCOMPARE(summary.toByteArray(), args.data());
        const auto copy = UnreadTextMessagesSummary::fromByteArray(args.data());
        QVERIFY(!copy.isNull());
        QCOMPARE(copy.userId(), 4);
        QCOMPARE(copy.roomIdToUnreadTextMessageIdsMap(), summary.roomIdToUnreadTextMessageIdsMap());
        QCOMPARE(copy.unreadTextMessagesByRoomCount(2), 2);
        QCOMPARE(copy.unreadTextMessagesByRoomCount(6), 0);

        LogCapture log;
        QVERIFY(UnreadTextMessagesSummary().toByteArray().isEmpty());
        QVERIFY(UnreadTextMessagesSummary::fromByteArray({}).isNull());
        QVERIFY(log.take().isEmpty());
        // Room 5 now lacks its list, which makes the whole summary null and logs once.
        args.removeLast();
        QVERIFY(UnreadTextMessagesSummary::fromByteArray(args.data()).isNull());
        QCOMPARE(log.take().size(), 1);
    }
};

REGISTER_TEST(UnreadTextMessagesSummaryTest)

#include "UnreadTextMessagesSummaryTest.moc"
