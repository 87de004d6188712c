#pragma once

#include <QThread>

#include <memory>

class HandshakeWorker;

// Runs a worker. While it computes nobody who is connected already has to wait.
class HandshakeThread : public QThread {
public:
    explicit HandshakeThread(std::unique_ptr<HandshakeWorker> worker);
    // Closes the sockets that the worker still has.
    ~HandshakeThread() override;

    void accept(qintptr socketDescriptor);

protected:
    void run() override;

private:
    HandshakeWorker* const m_worker;
};
