#pragma once

#include "ClientTasks.h"
#include "TaskRounds.h"
#include "TcpSocketWorkerStats.h"
#include "TcpSocketWriter.h"

#include "DataFrameReceiver.h"

#include <QElapsedTimer>
#include <QObject>
#include <QQueue>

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

    // What the workers of a thread share, made on that thread.
    struct Shared {
        Shared();

        TaskRounds taskRounds;
        QTimer heldBackTimer; // of the messages that their writers hold back
    };

    explicit TcpSocketWorker(QSslSocket* socket);
    ~TcpSocketWorker() override;

    void init(Shared* shared);

    // A message may wait for the next flush(), so that several go out together.
    void send(const NetworkMessage& message, const Ticket& ticket);
    void flush();

    // For any thread.
    bool isCompressionEnabled() const { return m_writer.isCompressionEnabled(); }

    void onPortionHandled();
    // From now on the client may send and receive large messages.
    void onUserSessionBound();

    void abort();

    // May be called on any thread.
    qint64 memorySize() const { return m_memory.size(); }

Q_SIGNALS:
    void networkMessageCreated(const QSharedPointer<client_server_protocol::NetworkMessage>& message);
    // Comes behind some hundred messages. The receiver calls onPortionHandled() when it gets there: a client
    // that sends faster than that has to wait.
    void portionHandedOver();
    // At once, though messages may still follow: nothing reaches the client any more.
    void clientLeft();
    // Once, when nothing more will be read.
    void disconnectedFromHost();

private:
    void catchUp();
    void onSocketReadyRead();
    void onSocketDisconnectedFromHost();
    void onEncryptedBytesWritten();
    void onHeldBackTimeout();
    void onPingTimeout();

    void takeFrames();
    bool takeFrame();
    bool isTooLarge(qsizetype size) const;
    bool hasToWait();
    void waitForTurn();
    void onTurn();
    void readFrame();
    bool isPaused() const;
    void endPortion();
    void onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& message);
    void noteMemory();
    void runGuarded(const std::function<void()>& turn);

    QSslSocket* m_socket;
    TcpSocketWorkerStats m_stats;
    ClientMemory m_memory;
    TcpSocketWriter m_writer;
    Shared* m_shared = nullptr;
    ClientTasks* m_tasks = nullptr;
    GreenTimer* m_pingTimer = nullptr;
    bool m_hasUserSession = false;
    bool m_isDisconnectReported = false;
    DataFrameReceiver m_receiver;
    DataFrame m_frame; // the next one, when it has to wait
    bool m_isWaitingForUserSession = false;
    bool m_isWaitingForTurn = false;
    qint64 m_portionSize = 0;
    QQueue<qint64> m_waitingPortions; // their sizes
    QElapsedTimer m_sinceLastReadyRead;
};

} // namespace tcp_connection_impl
