#include "EngineFixture.h"
#include "Storage.h"
#include "TestRegistry.h"
#include "UserEngine.h"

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

    void aServerWithoutWindows() {
        QVERIFY(Engine::isServerSide());
        QVERIFY(!Engine::isClientSide());
    }
};

REGISTER_TEST(EngineImplTest)
#include "EngineImplTest.moc"
