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

    void onPortionHandled();

Q_SIGNALS:
    void networkMessageCreated(const QSharedPointer<client_server_protocol::NetworkMessage>& message);
    // Comes behind some hundred messages. The receiver calls onPortionHandled() when it gets there: a client
    // that sends faster than that has to wait.
    void portionHandedOver();
    // Once, when nothing more will be read.
    void disconnectedFromHost();

private:
    void onSocketReadyRead();
    void onSocketDisconnectedFromHost();
    void onPingTimeout();

    void readFrames();
    bool mayHoldFrame() const;
    void takeFrames();
    bool isPaused() const;
    void endPortion();
    void onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message);
    void runGuarded(const std::function<void()>& turn);

    QSslSocket* m_socket;
    TcpSocketWorkerStats m_stats;
    GreenTimer* m_pingTimer = nullptr;
    bool m_isCompressionEnabled = false;
    bool m_isDisconnectReported = false;
    bool m_isOverflowReported = false;
    QByteArray m_inBuffer;
    qint64 m_portionSize = 0;
    int m_waitingPortions = 0;
    qsizetype m_searchedSize = 0; // so many bytes of it hold no whole frame
    qint64 m_lastReadyReadUtcMillis = 0;
};

} // namespace tcp_connection_impl
