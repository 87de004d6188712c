#pragma once

#include "TcpSocketWorkerStats.h"

#include "core/NetworkMessage.h"

#include <QObject>

#include <functional>

class GreenTimer;
class QSslSocket;

namespace tcp_connection_impl {

// Reads and writes one client's socket on a worker thread. Made on the main thread; from
// init() on everything runs on the worker thread.
class TcpSocketWorker : public QObject {
    Q_OBJECT

public:
    using NetworkMessage = client_server_protocol::NetworkMessage;

    explicit TcpSocketWorker(QSslSocket* socket);
    ~TcpSocketWorker() override;

    void init();

    // A message may wait for the next flush(), so that several go out together.
    void send(const NetworkMessage& message);
    void flush();

    void resumeReading();

Q_SIGNALS:
    void networkMessageCreated(const QSharedPointer<client_server_protocol::NetworkMessage>& message);
    // The client has sent a lot. Nothing more is read until the receiver has dealt with it and calls
    // resumeReading().
    void readingPaused();
    // Once, when nothing more will be read.
    void disconnectedFromHost();

private:
    void onSocketReadyRead();
    void onSocketDisconnectedFromHost();
    void onPingTimeout();

    void readFrames();
    bool mayHoldFrame() const;
    void takeFrames();
    void pauseReading();
    void onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message);
    void runGuarded(const std::function<void()>& turn);

    QSslSocket* m_socket;
    TcpSocketWorkerStats m_stats;
    GreenTimer* m_pingTimer = nullptr;
    bool m_isCompressionEnabled = false;
    bool m_isDisconnectReported = false;
    bool m_isOverflowReported = false;
    QByteArray m_inBuffer;
    bool m_isPaused = false;
    qint64 m_waitingSize = 0;     // handed over since the last pause
    qsizetype m_searchedSize = 0; // so many bytes of it hold no whole frame
    qint64 m_lastReadyReadUtcMillis = 0;
};

} // namespace tcp_connection_impl
