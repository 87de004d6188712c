#pragma once

#include "TcpSocketWorker.h"

#include <QThread>

#include <vector>

namespace tcp_connection_impl {

// Runs the workers placed on it, and carries the messages that the main thread sends to
// their clients: all of one turn of the main event loop travel together.
class TcpSocketWorkerThread : public QThread {
public:
    using Message = QSharedPointer<const client_server_protocol::NetworkMessage>;

    TcpSocketWorkerThread();
    ~TcpSocketWorkerThread() override;

    // These three are for the main thread.
    void startInThisThread(TcpSocketWorker* worker);
    void send(TcpSocketWorker* worker, const Message& message, const Ticket& ticket);
    // Hands over what was sent up to now, without waiting for the turn's end.
    void flush();

protected:
    void run() override;

private:
    struct Delivery {
        TcpSocketWorker* worker;
        size_t messageIndex;
    };
    struct Sent {
        Message message;
        Ticket ticket;
    };
    // A message to many clients stands in it once: counting its references for each client
    // would cost more than the rest of the delivery.
    struct Batch {
        std::vector<Sent> messages;
        std::vector<Delivery> deliveries;
    };
    static void deliver(const Batch& batch);

    Batch m_batch;
    TcpSocketWorker::Shared* m_shared = nullptr; // for this thread
};

} // namespace tcp_connection_impl
