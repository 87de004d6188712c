/*
 * Measures on a thread of its own how long the server keeps an otherwise uninvolved client
 * waiting.
 */
#include "Bystander.h"

#include "ProtocolClient.h"

#include <QElapsedTimer>

Bystander::Bystander(const HostPort& server) : m_server(server) {
    start();
}

Bystander::~Bystander() {
    requestInterruption();
    wait();
}

qint64 Bystander::takeLongestWaitInMillis() {
    // The first new answer may belong to a question asked before this call; the second was
    // certainly asked after it.
    for (const int count = m_answerCount; m_answerCount - count < 2;)
        msleep(1);
    return m_longestWait.exchange(0);
}

void Bystander::run() {
    ProtocolClient client(m_server);
    while (!isInterruptionRequested()) {
        QElapsedTimer timer;
        timer.start();
        client.takeMessages(); // asks and waits
        m_longestWait = qMax(m_longestWait.load(), timer.elapsed());
        ++m_answerCount;
        msleep(2);
    }
}
