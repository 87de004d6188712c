#pragma once

#include "HalcorServerConfig.h"

#include <QObject>

class Engine;
class HalcorServerHealthProbe;
class IntercomSummaryManager;
class PresenceStatusManager;
class PushNotificationSender;
class QTcpSocket;
class SslCertificateManager;
class TcpConnection;
class TcpConnectionPool;
class TcpListener;
class UdpDatagramProcessor;
class UserSession;
class UserSessionPool;

namespace client_server_protocol {
class NetworkMessage;
}

// Holds the running server together: everything long-lived is its child and reaches the
// rest through it. It listens from the first restartTcpUdpListeners() on.
class HalcorServer : public QObject {
    Q_OBJECT

public:
    HalcorServer(const HalcorServerConfig& config, Engine* engine, QObject* parent);
    ~HalcorServer() override;

    const HalcorServerConfig& config() const { return m_config; }
    qint64 startUtcMillis() const { return m_startUtcMillis; }
    Engine* engine() const { return m_engine; }
    // Both pools are null while the server ends and its other parts go.
    TcpConnectionPool* tcpConnectionPool() const { return m_tcpConnectionPool; }
    UserSessionPool* userSessionPool() const { return m_userSessionPool; }
    PresenceStatusManager* presenceStatusManager() const { return m_presenceStatusManager; }
    IntercomSummaryManager* intercomSummaryManager() const { return m_intercomSummaryManager; }
    PushNotificationSender* pushNotificationSender() const { return m_pushNotificationSender; }
    HalcorServerHealthProbe* healthProbe() const { return m_healthProbe; }
    SslCertificateManager* sslCertificateManager() const { return m_sslCertificateManager; }
    UdpDatagramProcessor* udpDatagramProcessor() const { return m_udpDatagramProcessor; }

    // Null while there is no listener.
    HostPort currentlyListeningHostPort() const;
    // Keeps the port that the server listens on, also one that the operating system chose. False when the
    // application is about to end, because datagrams cannot come in there.
    bool restartTcpUdpListeners();

Q_SIGNALS:
    // The message lives as long as the call.
    void networkMessage(const client_server_protocol::NetworkMessage& networkMessage,
                        TcpConnection* connection);
    // The receiver takes the socket over.
    void newHttpConnection(QTcpSocket* tcpSocket);
    void newWebSocketConnection(QTcpSocket* tcpSocket);

private:
    void onUserSessionUdpCryptKeyChanged(UserSession* userSession);

    const HalcorServerConfig m_config;
    const qint64 m_startUtcMillis;
    Engine* const m_engine;
    TcpConnectionPool* m_tcpConnectionPool;
    UserSessionPool* m_userSessionPool;
    PresenceStatusManager* m_presenceStatusManager;
    IntercomSummaryManager* m_intercomSummaryManager;
    PushNotificationSender* m_pushNotificationSender;
    HalcorServerHealthProbe* m_healthProbe;
    SslCertificateManager* m_sslCertificateManager;
    UdpDatagramProcessor* m_udpDatagramProcessor;
    TcpListener* m_tcpListener = nullptr;
};
