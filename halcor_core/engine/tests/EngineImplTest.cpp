/*
 * Checks the engine as a whole: silence while its signals are blocked, the order in which its
 * parts are destroyed, and what becomes of announced changes when a write fails. The test of the
 * full disk works on a file and goes turn by turn through the event loop, because the loss is
 * looked for after a turn has ended.
 */
#include "DataLayerException.h"
#include "EngineFixture.h"
#include "FullDiskFixture.h"
#include "LogCapture.h"
#include "RoomEngine.h"
#include "RoomType.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "User.h"
#include "UserEngine.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

class EngineImplTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void blockingTheEngineSilencesEverything() {
        EngineFixture engine;
        engine.get()->blockSignals(true);
        engine.addUser(u"ann"_s);
        engine.get()->blockSignals(false);
        engine.addUser(u"ben"_s);
        // The event for ann is dropped for good, not delivered once the signals are unblocked.
        QCOMPARE(engine.takeEvents(), QStringList(u"UserCreatedEngineEvent[]"_s));
    }

    void theStorageGoesBeforeTheSubEngines() {
        auto engine = std::make_unique<EngineFixture>();
        QStringList gone;
        connect(engine->storage(), &QObject::destroyed, this, [&gone] { gone << u"storage"_s; });
        connect((*engine)->userEngine(), &QObject::destroyed, this, [&gone] { gone << u"users"_s; });
        engine.reset();
        QCOMPARE(gone, QStringList({u"storage"_s, u"users"_s}));
    }

    void tellsWhenAFullDiskHasTakenWhatWasAnnounced() {
        EngineFixture engine(EngineFixture::InFile);
        const auto isStored = [&engine](qint64 userId) {
            return !engine->userEngine()->findUserByUserId(userId).isNull();
        };
        const auto endTurn = [] { QCoreApplication::processEvents(); };
        const qint64 ann = engine.addUser(u"ann"_s);
        const qint64 roomId = engine.addRoom(RoomType::Public, {ann});
        const QSignalSpy lost(engine.get(), &Engine::announcedChangesLost);
        LogCapture log;
        // From here on adding or deleting a room throws, while adding a user still works.
        const FullDiskFixture disk(engine, {u"ROOM"_s});

        // Bob is added in the same turn as the room that fails, so he is lost with it although he
        // was announced.
        const qint64 bob = engine.addUser(u"bob"_s);
        QVERIFY_THROWS_EXCEPTION(DataLayerException, engine.addRoom(RoomType::Public, {ann}));
        endTurn();
        QCOMPARE(lost.size(), 1);
        QVERIFY(!isStored(bob));

        // The disk may still be full, so whatever is told now is committed already.
        const qint64 eve = engine.addUser(u"eve"_s);
        QVERIFY_THROWS_EXCEPTION(DataLayerException, engine.addRoom(RoomType::Public, {ann}));
        endTurn();
        // The second failure takes nothing announced with it: eve is stored, and the count stays
        // at 1.
        QCOMPARE(lost.size(), 1);
        QVERIFY(isStored(eve));

        // A room goes as a whole or not at all, though its members were told first.
        QVERIFY_THROWS_EXCEPTION(DataLayerException, engine->roomEngine()->deleteRoomByRoomId(roomId));
        endTurn();
        QCOMPARE(lost.size(), 2);
        // Ann is a member still, so the removal of her relation was undone along with the failed
        // deletion.
        QCOMPARE(engine->userEngine()->userIdsByRoomId(roomId), FlatSet<qint64>{ann});
    }

    void aServerWithoutWindows() {
        QVERIFY(Engine::isServerSide());
        QVERIFY(!Engine::isClientSide());
    }
};

REGISTER_TEST(EngineImplTest)
#include "EngineImplTest.moc"
