/*
 * Runs a real server inside the test process, on the loopback address. The constructor adjusts the
 * configuration once, and restart() builds each server from it. The engine belongs to the fixture
 * and not to the server, so its data outlives a restart.
 */
#include "ServerFixture.h"

#include "SelfSignedSslCertificateOptions.h"
#include "ServerPropertyEngine.h"
#include "SslCertificateFactory.h"
#include "UserSessionPool.h"
#include "UserSessionUtil.h"

#include <QCoreApplication>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

// One for all servers of the program: making it takes a second.
const SelfSignedSslCertificateOptions& certificateOptions() {
    static const SelfSignedSslCertificateOptions options = [] {
        const SslCertificate pair = SslCertificateFactory::createSelfSignedCertificate();
        return SelfSignedSslCertificateOptions(pair.certificate.toPem(), pair.privateKey.toPem());
    }();
    return options;
}

} // namespace

ServerFixture::ServerFixture(HalcorServerConfig config, EngineFixture::Database database)
    : engine(database), m_config(std::move(config)) {
    // Must come before restart(), because the server creates its certificate manager over this
    // engine in its constructor.
    engine->serverPropertyEngine()->setSelfSignedSslCertificateOptions(certificateOptions());
    // With port 0 the operating system chooses, so after restart() the port may be another one.
    m_config.listenHostPort = HostPort(u"127.0.0.1"_s, 0);
    restart();
}

void ServerFixture::restart() {
    // The old server goes first; the assignment alone would build the new one while the old still
    // works on the same engine.
    m_server.reset();
    m_server = std::make_unique<HalcorServer>(m_config, engine.get(), nullptr);
    m_server->restartTcpUdpListeners();
    QCoreApplication::processEvents(); // brings the stored sessions back
}

void ServerFixture::settle() const {
    // Longer than the 100 ms pause of DataSyncRequiredEventSender; qWait() keeps the event loop
    // running, so that its timer can fire.
    QTest::qWait(200);
}

UserSession* ServerFixture::addSession(qint64 userId, const ClientType& clientType,
                                       const QString& clientDeviceToken) {
    return m_server->userSessionPool()->createUserSession(userId, UserSessionUtil::generateUserSessionId(),
                                                          clientType, clientDeviceToken, QString(),
                                                          QByteArray(), false);
}
