/*
 * Checks that read times for many messages are split into queued items of at most a hundred, and
 * that these can be listed by type and deleted.
 */
#include "LocalDataItemEngine.h"
#include "EngineFixture.h"
#include "LocalDataItem.h"
#include "TestRegistry.h"

class LocalDataItemEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void queuesReadTimesInItemsOfAHundred() {
        EngineFixture engine;
        LocalDataItemEngine* items = engine->localDataItemEngine();
        FlatSet<qint64> textMessageIds;
        // 201 ids make two full items and a rest: 100 + 100 + 1, so the third item holds just id
        // 201 with its time 5000.
        for (qint64 id = 1; id <= 201; ++id)
            textMessageIds.insert(id);
        items->scheduleSendingTextMessagesReadTimestampsToServer(textMessageIds, 5000);
        // An empty set queues no item, so there are still three events below.
        items->scheduleSendingTextMessagesReadTimestampsToServer({}, 5000);
        QCOMPARE(engine.takeEvents().size(), 3);

        const auto type = LocalDataItemDataType::TextMessagesReadTimestamps;
        const QList<LocalDataItem> queued = items->localDataItemsByDataType(type, -1);
        QCOMPARE(queued.size(), 3);
        QCOMPARE(queued.at(0).dataAsTextMessagesReadTimestamps().size(), 100);
        QCOMPARE(queued.at(2).dataAsTextMessagesReadTimestamps(), (QMap<qint64, qint64>{{201, 5000}}));

        // The second call meets an id that is already gone and passes without another event.
        items->deleteLocalDataItemByLocalDataItemId(queued.at(0).localDataItemId());
        items->deleteLocalDataItemByLocalDataItemId(queued.at(0).localDataItemId());
        QCOMPARE(engine.takeEvents().size(), 1);
        QCOMPARE(items->localDataItemsByDataType(type, 1).first().localDataItemId(),
                 queued.at(1).localDataItemId());
    }
};

REGISTER_TEST(LocalDataItemEngineTest)
#include "LocalDataItemEngineTest.moc"
