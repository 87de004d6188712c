/*
 * Checks how a chart of one room's discussions follows inserted and deleted messages, and how it
 * is stored. The chart keeps three things side by side: the top-level ids, the children of
 * top-level messages and the creation times. They need not cover the same ids, since a parent may
 * be known only through its child, so the tests compare them separately. A message from another
 * room, or one given to a null chart, has to change nothing and leave a line in the log.
 */
#include "DiscussionChart.h"

#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"
#include "TextMessage.h"

using namespace Qt::StringLiterals;

namespace {

using IdSetMap = QMap<qint64, FlatSet<qint64>>;
using TimeMap = QMap<qint64, qint64>;

// A parent id of 0 makes the message a top-level one.
TextMessage message(qint64 textMessageId, qint64 parentTextMessageId, qint64 createdUtcMillis,
                    qint64 roomId = 1) {
    return TextMessage(textMessageId, 5, roomId, parentTextMessageId, {}, {}, QString(), {}, createdUtcMillis,
                       createdUtcMillis);
}

} // namespace

class DiscussionChartTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void followsTheMessagesOfItsRoom() {
        DiscussionChart chart(1, {}, {}, {});
        chart.onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message(10, 0, 100));
        chart.onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message(11, 10, 110));
        // Parent 7 was never inserted: it becomes a top-level id through its child 12 but gets no
        // creation time.
        chart.onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message(12, 7, 120));
        QCOMPARE(chart.topLevelTextMessageIds().list(), QList<qint64>({7, 10}));
        QCOMPARE(chart.topLevelToChildrenMap(), IdSetMap({{7, {12}}, {10, {11}}}));
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap(), TimeMap({{10, 100}, {11, 110}, {12, 120}}));
        QVERIFY(chart.hasChildren(10) && !chart.hasChildren(11));
        QVERIFY(chart.childrenTextMessageIds(11).isEmpty());

        // Deleting the only child of 10 drops the whole entry of 10, not just the id in its set.
        chart.onTextMessageDeleted_usedByDiscussionChartCacheOnly(message(11, 10, 110));
        // Deleting 7 takes it off the top level, while its child 12 stays in the map under 7.
        chart.onTextMessageDeleted_usedByDiscussionChartCacheOnly(message(7, 0, 0));
        QCOMPARE(chart.topLevelTextMessageIds().list(), QList<qint64>({10}));
        QCOMPARE(chart.topLevelToChildrenMap(), IdSetMap({{7, {12}}}));
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap(), TimeMap({{10, 100}, {12, 120}}));
    }

    void refusesMessagesThatAreNotItsOwn() {
        LogCapture log;
        DiscussionChart null;
        null.onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message(10, 0, 100, 0));
        DiscussionChart chart(1, {10}, {}, {{10, 100}});
        chart.onTextMessageInsertedOrUpdated_usedByDiscussionChartCacheOnly(message(20, 0, 100, 2));
        // Message 10 is in the chart, but here it comes with room 2, so its time must stay.
        chart.onTextMessageDeleted_usedByDiscussionChartCacheOnly(message(10, 0, 100, 2));
        QCOMPARE(log.take(),
                 QStringList({u"The modifier method cannot be called on a null DiscussionChart."_s,
                              u"Wrong roomId"_s, u"Wrong roomId"_s}));
        QVERIFY(null.isNull() && null.topLevelTextMessageIds().isEmpty());
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap(), TimeMap({{10, 100}}));
    }

    void bytes() {
        ArgList children;
        children.appendInt64(10);
        children.appendInt64List(QList<qint64>{11, 12});
        ArgList created;
        // Ids and times alternate in one flat list.
        for (const qint64 number : {10, 100, 11, 110, 12, 120})
            created.appendInt64(number);
        ArgList args;
        args.appendInt64(1);
        args.appendInt64List(QList<qint64>{10});
        args.appendByteArray(children.data());
        args.appendByteArray(created.data());

        const IdSetMap childrenMap{{10, {11, 12}}};
        const TimeMap createdMap{{10, 100}, {11, 110}, {12, 120}};
        QCOMPARE(DiscussionChart(1, {10}, childrenMap, createdMap).toByteArray(), args.data());
        const DiscussionChart chart = DiscussionChart::fromByteArray(args.data());
        QVERIFY(!chart.isNull());
        QCOMPARE(chart.roomId(), 1);
        QCOMPARE(chart.topLevelTextMessageIds().list(), QList<qint64>({10}));
        QCOMPARE(chart.topLevelToChildrenMap(), childrenMap);
        QCOMPARE(chart.textMessageIdToCreatedUtcMillisMap(), createdMap);

        LogCapture log;
        QVERIFY(DiscussionChart().toByteArray().isEmpty());
        QVERIFY(DiscussionChart::fromByteArray({}).isNull());
        // A room without messages is still a chart, not null, after the round trip.
        QVERIFY(!DiscussionChart::fromByteArray(DiscussionChart(1, {}, {}, {}).toByteArray()).isNull());
        QVERIFY(log.take().isEmpty());

        // First the creation times are missing altogether; then they return without the last
        // number, so id 12 has no time. Either way the whole chart is refused.
        args.removeLast();
        QVERIFY(DiscussionChart::fromByteArray(args.data()).isNull());
        created.removeLast();
        args.appendByteArray(created.data());
        QVERIFY(DiscussionChart::fromByteArray(args.data()).isNull());
        QCOMPARE(log.take().size(), 2);
    }
};

REGISTER_TEST(DiscussionChartTest)

#include "DiscussionChartTest.moc"
