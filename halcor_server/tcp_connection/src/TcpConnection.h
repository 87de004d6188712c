#pragma once

#include "Ticket.h"
#include "core/NetworkMessage.h"

#include <QHostAddress>
#include <QObject>
#include <QPointer>

#include <functional>

class QSslSocket;

namespace tcp_connection_impl {
class ClientTasks;
class TaskRounds;
class LargeAnswerQueue;
class TcpSocketWorker;
class TcpSocketWorkerThread;
} // namespace tcp_connection_impl

// One client on the main thread. Its socket lives with a worker on another thread.
class TcpConnection : public QObject {
    Q_OBJECT

public:
    using NetworkMessage = client_server_protocol::NetworkMessage;

    TcpConnection(QSslSocket* socket, tcp_connection_impl::TaskRounds* taskRounds, QObject* parent);
    ~TcpConnection() override;

    const QByteArray& connectionId() const { return m_connectionId; }
    const QHostAddress& peerAddress() const { return m_peerAddress; }

    // -1 before the handshake.
    int clientProtocolVersion() const { return m_clientProtocolVersion; }
    void setClientProtocolVersion(int version) { m_clientProtocolVersion = version; }

    // Who has started last to make an answer for this client on another thread. Null when that has ended.
    QObject* lastAnswerMaker() const { return m_lastAnswerMaker; }
    void setLastAnswerMaker(QObject* maker) { m_lastAnswerMaker = maker; }

    // Whether messages to this client are compressed, for who makes their frames ahead.
    bool isCompressionEnabled() const;

    // Empty until the connection is bound to a user session, which happens once.
    const QByteArray& userSessionId() const { return m_userSessionId; }
    void setUserSessionId(const QByteArray& userSessionId);

    // What one turn of the event loop sends is written together. The shared form is for
    // one message to many connections.
    void sendToClient(const QSharedPointer<const NetworkMessage>& message, const Ticket& ticket = {});
    void sendToClient(const NetworkMessage& message);
    void sendToClientWithDeletion(NetworkMessage* message);

    // The client's next messages are read when its last ones are handled. Who works on one of them after
    // networkMessage() has returned (writes an uploaded chunk, say) takes a ticket in that call, and lets it
    // go when the work is done. Once the client has left, nobody waits for it.
    Ticket delayNextMessages();

    // For requests whose answers take megabytes: at most two such answers of a connection are in memory.
    // Calls answer() when there is room, at once or later, in the order of these calls, and never once the
    // client has left. The ticket goes along with the answer to sendToClient(), or is let go when there is
    // none.
    void answerWhenThereIsRoom(const std::function<void(const Ticket& ticket)>& answer);

    // What the server keeps for this client: its messages until they are handled, also one that is still
    // coming in, and the answers that it has not taken yet. An answer that many clients wait for is in
    // memory once, and whoever is sent it later has a smaller part of it. Before log-in, the connection
    // itself counts, too.
    qint64 memorySize() const;
    // Ends it without sending what is left, nor handling it.
    void abort();

Q_SIGNALS:
    void userSessionIdSet(TcpConnection* signalSender);
    // The message lives as long as the call.
    void networkMessage(const client_server_protocol::NetworkMessage& networkMessage,
                        TcpConnection* signalSender);
    void disconnectedFromHost(TcpConnection* signalSender);
    void isAboutToBeDestroyed(TcpConnection* connection);

private:
    void onNetworkMessageCreated(const QSharedPointer<NetworkMessage>& networkMessage);
    void onPortionHandedOver();
    void onDelayEnded();
    void reportPortionHandled();
    void onClientLeft();
    void onDisconnectedFromHost();

    const QByteArray m_connectionId;
    const QHostAddress m_peerAddress;
    int m_clientProtocolVersion = -1;
    QPointer<QObject> m_lastAnswerMaker;
    QByteArray m_userSessionId;
    Ticket m_delayTicket; // of the messages since the last portion
    int m_delayedPortions = 0;
    bool m_hasClientLeft = false;
    bool m_isAborted = false;
    tcp_connection_impl::ClientTasks* m_tasks;
    tcp_connection_impl::LargeAnswerQueue* m_largeAnswerQueue;
    tcp_connection_impl::TcpSocketWorker* m_worker;
    tcp_connection_impl::TcpSocketWorkerThread* m_workerThread;
};
