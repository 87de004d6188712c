#pragma once

#include "HostPort.h"

#include <QThread>

#include <atomic>

// A client that asks again and again, and notes how long it has to wait.
class Bystander : public QThread {
public:
    explicit Bystander(const HostPort& server);
    ~Bystander() override;

    // Since the last call, the answer that is due now included.
    qint64 takeLongestWaitInMillis();

private:
    void run() override;

    const HostPort m_server;
    std::atomic<qint64> m_longestWait = 0;
    std::atomic<int> m_answerCount = 0;
};
