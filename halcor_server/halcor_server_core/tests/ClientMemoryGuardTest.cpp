/*
 * Piles up unsent data for three clients that don't read, then checks that the guard ends the
 * larger connection of the user who holds most in total and leaves the others alone.
 */
#include "ClientMemoryGuard.h"
#include "ServerErrorEvent.h"
#include "ServerFixture.h"
#include "TcpConnectionPool.h"
#include "TestRegistry.h"

using client_server_protocol::ServerErrorEvent;
using halcor_server_core_impl::ClientMemoryGuard;

class ClientMemoryGuardTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void endsTheLargestConnectionOfWhoeverHoldsMost() {
        ServerFixture server;
        const auto connectClient = [&server](qint64 userId, int megabytes) {
            auto client = std::make_unique<ClientFixture>(server.get(), server.addSession(userId));
            client->stopReading();
            for (int i = 0; i < megabytes; ++i)
                client->connection()->sendToClient(ServerErrorEvent(QString(1'000'000, u'x')));
            return client;
        };
        const qint64 greedyId = server.engine.addUser(QStringLiteral("greedy"));
        const qint64 slowId = server.engine.addUser(QStringLiteral("slow"));
        // The greedy user holds 26 + 34 = 60 million characters, the slow one 39. A guard that
        // compared single connections would wrongly pick the slow line.
        const auto smaller = connectClient(greedyId, 26);
        const auto larger = connectClient(greedyId, 34);
        const auto slow = connectClient(slowId, 39); // a slow line, more than each of the others
        const ClientFixture stranger(server.get());
        const auto memorySize = [&] {
            return slow->connection()->memorySize() + larger->connection()->memorySize() +
                   smaller->connection()->memorySize();
        };
        QTRY_VERIFY_WITH_TIMEOUT(memorySize() > 94'000'000, 60'000);
        QTest::qWait(300); // until the system's buffers are full, too

        // The limit lies 10 million bytes below the present use. Ending the larger connection
        // frees more than that, so no second one may follow, for which the test waits a little
        // longer.
        const ClientMemoryGuard guard(server.get(), TcpConnectionPool::memorySize() - 10'000'000);
        QTRY_VERIFY(!larger->connection());
        QTest::qWait(300);
        QVERIFY(smaller->connection() && slow->connection() && stranger.connection());
    }
};

REGISTER_TEST(ClientMemoryGuardTest)
#include "ClientMemoryGuardTest.moc"
