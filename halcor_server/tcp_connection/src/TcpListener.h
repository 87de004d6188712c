#pragma once

#include "HostPort.h"

#include <QTcpServer>

#include <memory>
#include <vector>

class QSslCertificate;
class QSslConfiguration;
class QSslKey;
class QSslSocket;
class WorkerThread;

namespace tcp_connection_impl {
class HandshakeWorker;
}

// Accepts every client on the one port, finds out what it speaks, starts TLS where it asks for that, and
// hands the socket on. The receiver of a signal owns its socket. What comes before runs in threads of its
// own, for a handshake takes as long as hundreds of messages, and after a restart all clients come at once.
class TcpListener : public QTcpServer {
    Q_OBJECT

public:
    // Listens at once; ends the process with exit code -1 when that fails.
    TcpListener(const HostPort& hostPort, const QSslCertificate& certificate, const QSslKey& privateKey,
                QObject* parent);
    // Closes the sockets that it has not handed on.
    ~TcpListener() override;

Q_SIGNALS:
    void newDataFrameConnection(QSslSocket* socket);
    void newHttpConnection(QTcpSocket* socket);
    void newWebSocketConnection(QTcpSocket* socket);

protected:
    void incomingConnection(qintptr socketDescriptor) override;

private:
    void onAcceptError();
    void startHandshakeThreads(const QSslConfiguration& configuration);

    std::vector<tcp_connection_impl::HandshakeWorker*> m_handshakeWorkers;
    size_t m_nextWorker = 0;
    std::vector<std::unique_ptr<WorkerThread>> m_handshakeThreads;
};
