/*
 * Checks how read timestamps are packed into a data item and unpacked again. The bytes hold two
 * parallel lists, message ids and times, matched by position. Reading gives an empty map and logs
 * one line when the data type is wrong or the lists are malformed; an empty map that was stored
 * properly logs nothing.
 */
#include "LocalDataItem.h"
#include "ArgList.h"
#include "LogCapture.h"
#include "TestRegistry.h"

using namespace Qt::StringLiterals;

using ReadTimestamps = QMap<qint64, qint64>;

namespace {

LocalDataItem readTimestampsItem(const QByteArray& data) {
    return LocalDataItem(7, LocalDataItemDataType::TextMessagesReadTimestamps, data);
}

QByteArray twoLists(const QList<qint64>& ids, const QList<qint64>& times) {
    ArgList args;
    args.appendInt64List(ids);
    args.appendInt64List(times);
    return args.data();
}

} // namespace

class LocalDataItemTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void keepsReadTimestamps() {
        LogCapture log;
        LocalDataItem item;
        item.setDataAsTextMessagesReadTimestamps({{5, 1000}, {2, 900}});
        // Setting the data does not make a default item non-null.
        QVERIFY(item.isNull());
        // The map is sorted by id, so the lists start with 2 and its time 900 although 5 was given
        // first.
        QCOMPARE(item.data(), twoLists({2, 5}, {900, 1000}));
        QCOMPARE(item.dataAsTextMessagesReadTimestamps(), ReadTimestamps({{2, 900}, {5, 1000}}));
        QCOMPARE(item.toString(), u"QString LocalDataItem[m_dataType.name()=TextMessagesReadTimestamps, "
                                  "textMessageIds={2,5}, readTimestamps={900,1000}]"_s);

        item.setDataAsTextMessagesReadTimestamps({});
        QVERIFY(item.dataAsTextMessagesReadTimestamps().isEmpty());
        QCOMPARE(log.take(), QStringList());
    }

    void firstTimeOfARepeatedMessageStays() {
        // Id 4 comes with 100 and again with 300; the first time is kept.
        const LocalDataItem item = readTimestampsItem(twoLists({4, 3, 4}, {100, 200, 300}));
        QCOMPARE(item.dataAsTextMessagesReadTimestamps(), ReadTimestamps({{3, 200}, {4, 100}}));
    }

    void unreadableDataGivesNoTimes_data() {
        QTest::addColumn<LocalDataItem>("item");
        QTest::addColumn<QString>("logStart");
        // The bytes are empty here too, but the data type is what gets reported.
        QTest::newRow("other type") << LocalDataItem(1, LocalDataItemDataType::StorageCache, {})
                                    << u"Wrong data type: \"StorageCache\""_s;
        QTest::newRow("no list") << readTimestampsItem("?"_ba) << u"Wrong args: "_s;
        QTest::newRow("empty") << readTimestampsItem({}) << u"Wrong args: "_s;
        // Two ids with one time cannot be paired.
        QTest::newRow("uneven") << readTimestampsItem(twoLists({1, 2}, {3})) << u"Wrong args: "_s;
    }

    void unreadableDataGivesNoTimes() {
        QFETCH(LocalDataItem, item);
        QFETCH(QString, logStart);
        LogCapture log;
        QVERIFY(item.dataAsTextMessagesReadTimestamps().isEmpty());
        const QStringList lines = log.take();
        QCOMPARE(lines.size(), 1);
        // Only the start of the line is compared, so the details after it may vary.
        QVERIFY2(lines.first().startsWith(logStart), qPrintable(lines.first()));
    }
};

REGISTER_TEST(LocalDataItemTest)

#include "LocalDataItemTest.moc"
