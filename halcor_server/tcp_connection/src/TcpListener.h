#pragma once

#include "HostPort.h"

#include <QQueue>
#include <QSslCertificate>
#include <QSslKey>
#include <QTcpServer>
#include <QTimer>

class QSslSocket;

// Accepts every client on the one port, finds out what it speaks, starts TLS where it
// asks for that, and hands the socket on. The receiver of a signal owns its socket.
class TcpListener : public QTcpServer {
    Q_OBJECT

public:
    // Listens at once; ends the process with exit code -1 when that fails.
    TcpListener(const HostPort& hostPort, const QSslCertificate& certificate, const QSslKey& privateKey,
                QObject* parent);

Q_SIGNALS:
    void newDataFrameConnection(QSslSocket* socket);
    void newHttpConnection(QTcpSocket* socket);
    void newWebSocketConnection(QTcpSocket* socket);

protected:
    void incomingConnection(qintptr socketDescriptor) override;

private:
    void onAcceptError();
    void onIncomingConnection(QSslSocket* socket);
    void onIncomingConnectionProtocolResolved();
    void encryptNextSocket();
    void startEncryption(QSslSocket* socket);

    QSslCertificate m_certificate;
    QSslKey m_privateKey;
    QQueue<QSslSocket*> m_socketsToEncrypt;
    QTimer m_encryptionTimer;
};
