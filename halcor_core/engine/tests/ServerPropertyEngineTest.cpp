/*
 * Checks how server-wide settings are read, stored and announced. Reading a setting gives its
 * default without storing it, while the server id is made and stored on first reading. Setting a
 * value sends an event if it differs from what is stored.
 */
#include "ServerPropertyEngine.h"
#include "DirectoryServerOptions.h"
#include "EngineFixture.h"
#include "GlobalPermissions.h"
#include "ServerPropertyWatcher.h"
#include "SmtpServerOptions.h"
#include "TestRegistry.h"
#include "WebClientOptions.h"

class ServerPropertyEngineTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void readingDefaultsStoresNothing() {
        EngineFixture engine;
        ServerPropertyEngine* properties = engine->serverPropertyEngine();
        QCOMPARE(properties->basicGlobalPermissions(), GlobalPermissions::allGranted());
        QCOMPARE(properties->directoryServerOptions().hostPort().port(), 636);
        QCOMPARE(properties->smtpServerOptions().smtpServerPort(), 587);
        QVERIFY(engine.takeEvents().isEmpty());
    }

    void onlyRealChangesAreAnnouncedToTheirWatchers() {
        EngineFixture engine;
        ServerPropertyWatcher watcher(ServerPropertyType::SmtpServerOptions, engine.get(), nullptr);
        QList<ServerPropertyChangedEngineEvent> changes;
        connect(&watcher, &ServerPropertyWatcher::serverPropertyChanged, this,
                [&changes](const ServerPropertyChangedEngineEvent& event) { changes << event; });
        ServerPropertyEngine* properties = engine->serverPropertyEngine();

        // The first call stores the default and is announced, since nothing was stored before. The
        // second brings no change and is silent. The third has another type: it makes the second
        // event, but does not reach the watcher.
        properties->setSmtpServerOptions(SmtpServerOptions::defaultValue());
        properties->setSmtpServerOptions(SmtpServerOptions::defaultValue());
        properties->setWebClientOptions(WebClientOptions::defaultValue());
        QCOMPARE(engine.takeEvents().size(), 2);
        QCOMPARE(changes.size(), 1);
        // The old value is null rather than the default, as none had been stored.
        QVERIFY(changes.first().oldServerProperty.isNull());
        QCOMPARE(changes.first().serverProperty.toSmtpServerOptions().smtpServerPort(), 587);
    }

    void serverIdIsMadeOnceAndChangesOnReset() {
        EngineFixture engine;
        ServerPropertyEngine* properties = engine->serverPropertyEngine();
        const QByteArray first = properties->serverId();
        QCOMPARE(first.size(), 16);
        QCOMPARE(properties->serverId(), first);
        // The first reading made and stored the id, the second just returned it: one event.
        QCOMPARE(engine.takeEvents().size(), 1);

        properties->resetServerId();
        const QByteArray second = properties->serverId();
        QCOMPARE(second.size(), 16);
        QVERIFY(second != first);

        // An empty id counts as none, so the next reading makes a new one of 16 bytes.
        properties->setServerId(QByteArray());
        QCOMPARE(properties->serverId().size(), 16);
    }
};

REGISTER_TEST(ServerPropertyEngineTest)
#include "ServerPropertyEngineTest.moc"
