/*
 * Creates the parts of the server, wires them together and takes them down in a fixed order. The
 * listener hands data frame connections to the connection pool, whose messages are passed on
 * through the server's own signal, while HTTP and WebSocket sockets leave as signals at once. A
 * changed certificate restarts the listeners, and a changed UDP key is sent to the client of its
 * session.
 */
#include "HalcorServer.h"

#include "CanUsersChangePasswordChangeWatcher.h"
#include "ClientMemoryGuard.h"
#include "DirectoryServerSynchronizer.h"
#include "Engine.h"
#include "EngineEventHandler.h"
#include "HalcorServerHealthProbe.h"
#include "IntercomSummaryManager.h"
#include "PresenceStatusManager.h"
#include "PushNotificationSender.h"
#include "SslCertificateManager.h"
#include "TcpConnectionPool.h"
#include "TcpListener.h"
#include "UdpCryptKeyChangedEvent.h"
#include "UdpDatagramProcessor.h"
#include "UdpDatagramProcessorHandler.h"
#include "UserSession.h"
#include "UserSessionInfoWatcher.h"
#include "UserSessionPool.h"
#include "UserSessionPreserver.h"
#include "UsersIntercomPermissionsChangeWatcher.h"

#include <QDateTime>
#include <QSslSocket>

using client_server_protocol::UdpCryptKeyChangedEvent;
using namespace halcor_server_core_impl;

// Whoever connects to a signal first hears it first, so the order of creation counts.
HalcorServer::HalcorServer(const HalcorServerConfig& config, Engine* engine, QObject* parent)
    : QObject(parent),
      m_config(config),
      m_startUtcMillis(QDateTime::currentMSecsSinceEpoch()),
      m_engine(engine) {
    // These members have no value until they are assigned here, and a part that is given only the
    // server reaches the others through its getters. A part whose constructor uses another must
    // therefore be created after it.
    m_tcpConnectionPool = new TcpConnectionPool(this);
    m_userSessionPool = new UserSessionPool(this);
    m_presenceStatusManager = new PresenceStatusManager(this);
    m_intercomSummaryManager = new IntercomSummaryManager(this);
    m_pushNotificationSender = new PushNotificationSender(m_config.pushServices, engine, this);
    m_healthProbe =
        new HalcorServerHealthProbe(engine->databaseFilePathName(), m_config.attachmentsDirPath, this);
    m_sslCertificateManager = new SslCertificateManager(m_config.sslArgs, engine, this);
    // No member points to the parts made without an assignment; as children of the server they
    // live until its destructor deletes them.
    new UserSessionInfoWatcher(this);
    new UserSessionPreserver(this);
    new EngineEventHandler(this);
    new UsersIntercomPermissionsChangeWatcher(this);
    new CanUsersChangePasswordChangeWatcher(this);
    m_udpDatagramProcessor = new UdpDatagramProcessor(this);
    new UdpDatagramProcessorHandler(m_udpDatagramProcessor, this);
    new DirectoryServerSynchronizer(engine, this);
    new ClientMemoryGuard(this, ClientMemoryGuard::quarterOfTheMachine());

    // Connected after the parts were made, so a part that connects to the same signal in its
    // constructor is called before the server passes it on.
    connect(m_tcpConnectionPool, &TcpConnectionPool::networkMessage, this, &HalcorServer::networkMessage);
    connect(m_userSessionPool, &UserSessionPool::userSessionUdpCryptKeyChanged, this,
            &HalcorServer::onUserSessionUdpCryptKeyChanged);
    connect(m_sslCertificateManager, &SslCertificateManager::changed, this,
            &HalcorServer::restartTcpUdpListeners);
}

HalcorServer::~HalcorServer() {
    // The sessions go first, and nobody hears of it: stored log-ins stay for the next start.
    delete std::exchange(m_userSessionPool, nullptr);
    // exchange() sets the member to null before the deletion begins, so whoever asks for the pool
    // meanwhile gets null and not an object half destroyed.
    delete std::exchange(m_tcpConnectionPool, nullptr);
    // The others may still ask for the configuration and the engine while they go.
    while (!children().isEmpty())
        delete children().constFirst();
}

HostPort HalcorServer::currentlyListeningHostPort() const {
    return m_tcpListener ? HostPort(m_tcpListener->serverAddress().toString(), m_tcpListener->serverPort())
                         : HostPort();
}

bool HalcorServer::restartTcpUdpListeners() {
    // Read before the old listener is deleted, which must happen before the new one can take the
    // same port. If port 0 was configured and the system chose 40123, a restart listens on 40123
    // again, so clients find the server where it was.
    const HostPort hostPort = m_tcpListener ? currentlyListeningHostPort() : m_config.listenHostPort;
    delete std::exchange(m_tcpListener, nullptr);

    const SslCertificate& sslCertificate = m_sslCertificateManager->sslCertificate();
    m_tcpListener = new TcpListener(hostPort, sslCertificate.certificate, sslCertificate.privateKey, this);
    // Connections to the old listener's signals ended with it, so each new listener is wired
    // again.
    connect(m_tcpListener, &TcpListener::newDataFrameConnection, m_tcpConnectionPool,
            &TcpConnectionPool::createConnection);
    connect(m_tcpListener, &TcpListener::newHttpConnection, this, &HalcorServer::newHttpConnection);
    connect(m_tcpListener, &TcpListener::newWebSocketConnection, this, &HalcorServer::newWebSocketConnection);
    // Takes the port from the listener, since hostPort may still say 0 on the first start; TCP and
    // UDP thus share one number. The result tells of the UDP side only.
    return m_udpDatagramProcessor->restartUdpListener(HostPort(hostPort.host(), m_tcpListener->serverPort()));
}

void HalcorServer::onUserSessionUdpCryptKeyChanged(UserSession* userSession) {
    TcpConnection* connection =
        m_tcpConnectionPool->findConnectionByUserSessionId(userSession->userSessionId());
    // While the session's client is not connected, no event is sent or kept for later.
    if (connection)
        connection->sendToClient(UdpCryptKeyChangedEvent(userSession->udpCryptKey()));
}
